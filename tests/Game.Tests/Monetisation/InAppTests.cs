/*
 * Checks how InApp writes prices and what it keeps between two starts. Billing plays the store
 * with a catalog and a differing answer on connecting, so a test can tell which of them a product
 * came from.
 */
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Monetisation.Store;

namespace HoardQuest.Game.Tests.Monetisation;

public sealed class InAppTests
{
    /// <summary>
    /// The text gives the currency and the amount gives the number. With two signs the dollar is
    /// taken here; a text without a known sign, as with CHF, stays as it is.
    /// </summary>
    [Theory]
    [InlineData("1 299,00 ₽", 1299, "1299.00 RUB")]
    [InlineData("4,99 €", 4.99, "4.99 EUR")]
    [InlineData("$5 / €4", 5, "5.00 USD")]
    [InlineData("CHF 4.00", 4, "CHF 4.00")]
    public void Prices_name_their_currency(string text, double amount, string expected) =>
        Assert.Equal(expected, InApp.ConvertToCorrectStringPrice(text, (decimal)amount));

    [Fact]
    public async Task What_the_store_said_is_remembered_and_so_is_what_is_owned_for_good()
    {
        Preferences preferences = new();
        Billing billing = new();
        Log log = new(TimeProvider.System);
        InApp first = new(billing, preferences, log);
        Assert.Equal(("Pack", "9.99 RUB"), (first.Products[0].Title, first.Products[0].Price));

        Assert.Equal(Result.Succes, await first.Inizialization());
        Assert.Equal(Result.Succes, await first.Buy("pack"));
        Assert.Equal(Result.Fail, await first.Buy("nothing"));

        // A new InApp that hasn't connected knows the store's answer and the ownership from the
        // shared preferences. The title loses its bracketed part but keeps the space before it.
        Assert.Equal(
            new Product("pack", PurchaseKind.NonConsumable, "Gold Pack ", "Shines", "4.99 EUR", IsBuy: true),
            Assert.Single(new InApp(billing, preferences, log).Products));
    }

    private sealed class Billing : IBilling
    {
        public IReadOnlyList<BilledProduct> Catalog { get; } = [new("pack", PurchaseKind.NonConsumable, "Pack", "", "$9.99", 9.99m)];

        public Task<IReadOnlyList<BilledProduct>?> Connect() =>
            Task.FromResult<IReadOnlyList<BilledProduct>?>(
                [new("pack", PurchaseKind.NonConsumable, "Gold Pack (Game)", "Shines", "4,99 €", 4.99m)]);

        public Task<Result> Purchase(string productId) => Task.FromResult(Result.Succes);
    }
}
