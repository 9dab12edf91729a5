using HoardQuest.Protocol.Monetisation;

namespace HoardQuest.Game.Monetisation.Sales;

/// <summary>Makes a pack of what the server says of it.</summary>
public static class SaleDataResponseToSalesModelAdapter
{
    public static SaleData Convert(SaleParameters sale, long duration = 0) => new()
    {
        Id = sale.id, Type = sale.type, Items = [.. sale.items], ProductId = sale.productId,
        Duration = duration, CanBeShowed = { Value = sale.enabled },
    };
}

/// <summary>Makes the list of packs that are on offer.</summary>
public static class SalesDataResponseToSalesModelAdapter
{
    public static SalesModel Convert(SalesDataResponse response) =>
        new([.. response.sales.Select(sale => SaleDataResponseToSalesModelAdapter.Convert(sale.model, sale.duration))]);
}
