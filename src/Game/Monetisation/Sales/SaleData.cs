using System.Globalization;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Protocol.Monetisation;
using R3;

namespace HoardQuest.Game.Monetisation.Sales;

/// <summary>A pack of goods that the game offers, for money or as a gift.</summary>
public sealed class SaleData
{
    public required string Id { get; init; }

    public SaleType Type { get; init; }

    public IReadOnlyList<SaleItemData> Items { get; init; } = [];

    /// <summary>The price as the store writes it.</summary>
    public string Cost { get; set; } = "";

    public string ProductId { get; init; } = "";

    /// <summary>Milliseconds that were left when the server was asked.</summary>
    public long Duration { get; init; }

    /// <summary>Milliseconds that are left now.</summary>
    public ReactiveProperty<long> Timer { get; } = new AlwaysNotifying<long>(0);

    /// <summary>The pack can still be had.</summary>
    public ReactiveProperty<bool> Enabled { get; } = new AlwaysNotifying<bool>(false);

    public ReactiveProperty<bool> CanBeShowed { get; } = new AlwaysNotifying<bool>(false);

    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"\nSaleData: \n\tId: {Id}\n\tType: {Type}\n\tItems: {string.Join(", ", Items)}"
        + $"\n\tCost: {Cost}\n\tProductId: {ProductId}\n\tDuration: {Duration}");
}

/// <summary>The packs that are on offer.</summary>
public sealed record SalesModel(IReadOnlyList<SaleData> Sales);
