using System.Text.Json;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Monetisation;

namespace HoardQuest.Game.Monetisation.Store;

/// <summary>
/// A store that takes play money: its till writes a receipt and charges nothing. Like any store it remembers what was paid for until it is
/// handed over, whatever happens to the game meanwhile.
/// </summary>
public sealed class PlayMoneyStore(
    IRESTService restService, CloudAuth auth, Preferences preferences, Stage stage, ITextTable texts, Log log) : ZPurchases
{
    private const string Key = "unfinished_purchases";

    private IReadOnlyDictionary<string, int> _cents = new Dictionary<string, int>();
    private string _player = "";

    /// <summary>The standard code for "no currency".</summary>
    public override string Currency => "XXX";

    public override void Init(string? player)
    {
        _player = player ?? "";

        // A till that is still open belongs to the game that has been replaced.
        stage.Permanent.Find<Till>()?.Destroy();

        // What a guest has paid for moves along to the account: under the guest's old id somebody else may begin a new game.
        auth.PassOn((guest, account) =>
            Keep([.. ReadUnfinished().Select(payment => payment.Player == guest ? payment with { Player = account } : payment)]));
        Open(_player).Forget();
    }

    public override void BuyProduct(ProductInfo product)
    {
        if (!_cents.TryGetValue(product.ProductId, out int cents))
        {
            log.Error($"[PlayMoneyStore]: Nobody sells '{product.ProductId}'.");
            TellPurchaseFailure(product, PurchaseFailureType.Unknown);
            return;
        }

        TellPurchaseInit(product);
        Till till = new(product, PriceOf(cents));
        till.Answered += isBought =>
        {
            if (isBought)
            {
                Take(product, cents).Forget();
            }
            else
            {
                TellPurchaseFailure(product, PurchaseFailureType.UserCancelled);
            }
        };
        stage.Permanent.Add(till);
    }

    public override string? GetLocalizedPrice(string productId) => _cents.TryGetValue(productId, out int cents) ? PriceOf(cents) : null;

    public override int? GetPriceInCents(string productId) => _cents.TryGetValue(productId, out int cents) ? cents : null;

    public override Task Finish(string transactionId) => Keep([.. ReadUnfinished().Where(payment => payment.Transaction != transactionId)]);

    private string PriceOf(int cents) => $"{cents / 100}{texts.DecimalSign}{cents % 100:00}";

    private async Task Open(string player)
    {
        // While another player signs in, the store is still that of the former one.
        if (await restService.Get(new StorePricesRequest()) is not { } prices || !restService.IsHere(player))
        {
            return;
        }

        _cents = prices.cents;
        TellInitialized();
        foreach (var payment in ReadUnfinished().Where(payment => payment.Player == player).ToArray())
        {
            Tell(payment, TransactionType.Restore);
        }
    }

    // The payment is saved before it is reported: from here on the player has paid.
    private async Task Take(ProductInfo product, int cents)
    {
        Payment payment = new(_player, Guid.NewGuid().ToString(), product.ProductId, product.Amount, cents);
        await Keep([.. ReadUnfinished(), payment]);
        Tell(payment, TransactionType.Purchase);
    }

    private void Tell(Payment payment, TransactionType type) =>
        TellPurchaseSuccess(new(payment.Product, payment.Amount), type, new(payment.Transaction, payment.Cents));

    private Payment[] ReadUnfinished()
    {
        try
        {
            return JsonSerializer.Deserialize(preferences.GetString(Key, "[]"), PaymentTypes.Default.PaymentArray) ?? [];
        }
        catch (JsonException problem)
        {
            log.Error(problem, "[PlayMoneyStore]: The list of payments can't be read.");
            return [];
        }
    }

    private Task Keep(Payment[] payments)
    {
        preferences.SetString(Key, JsonSerializer.Serialize(payments, PaymentTypes.Default.PaymentArray));
        return preferences.Save();
    }
}
