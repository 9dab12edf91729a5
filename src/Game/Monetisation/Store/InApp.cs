using System.Globalization;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Monetisation.Store;

/// <summary>How a product can be owned.</summary>
public enum PurchaseKind
{
    Consumable = 0,
    NonConsumable = 1,
    Subscription = 2,
}

/// <summary>A product as a billing service describes it in the player's language.</summary>
public sealed record BilledProduct(string Id, PurchaseKind Kind, string Title, string Description, string PriceText, decimal Price);

/// <summary>A product as the game shows it.</summary>
public sealed record Product(string Id, PurchaseKind Kind, string Title, string Description, string Price, bool IsBuy);

/// <summary>The billing service of a platform.</summary>
public interface IBilling
{
    /// <summary>What the game was built with, priced in roubles. The store's own prices are known once it is connected.</summary>
    IReadOnlyList<BilledProduct> Catalog { get; }

    /// <summary>What the store itself says of its products; null when it can't be reached.</summary>
    Task<IReadOnlyList<BilledProduct>?> Connect();

    Task<Result> Purchase(string productId);
}

/// <summary>
/// The catalogue of a platform's store; no build has such a store yet. It remembers what the store said last, so that there are prices to
/// show before the next connection.
/// </summary>
public sealed class InApp
{
    private const string Key = "InApp";
    private const string Saved = "True";

    private static readonly Dictionary<char, string> CurrencySignsToTranscripts = new()
    {
        ['₴'] = "UAH", ['$'] = "USD", ['€'] = "EUR", ['£'] = "GBP", ['¥'] = "CNY",
        ['₽'] = "RUB", ['₪'] = "ILS", ['₨'] = "INR", ['₩'] = "KRW", ['₦'] = "NGN",
        ['฿'] = "THB", ['₫'] = "VND", ['₭'] = "LAK", ['៛'] = "KHR", ['₮'] = "MNT",
        ['₱'] = "PHP", ['﷼'] = "IRR", ['₡'] = "CRC", ['₲'] = "PYG", ['؋'] = "AFN",
        ['₵'] = "GHS", ['₸'] = "KZT", ['₺'] = "TRY", ['₼'] = "AZN", ['₾'] = "GEL",
    };

    private readonly IBilling _billing;
    private readonly Preferences _preferences;
    private readonly Log _log;
    private readonly List<Product> _products;

    public InApp(IBilling billing, Preferences preferences, Log log)
    {
        (_billing, _preferences, _log) = (billing, preferences, log);
        _products = [.. billing.Catalog.Select(Recall)];
    }

    public IReadOnlyList<Product> Products => _products;

    /// <summary>The amount with its currency's code, such as "4.99 EUR", if the text has a known currency sign; else the text.</summary>
    public static string ConvertToCorrectStringPrice(string text, decimal amount) =>
        text.FirstOrDefault(CurrencySignsToTranscripts.ContainsKey) is var sign and not '\0'
            ? string.Create(CultureInfo.InvariantCulture, $"{amount:F2} {CurrencySignsToTranscripts[sign]}")
            : text;

    /// <summary>Connects to the store and takes over its names and prices.</summary>
    public async Task<Result> Inizialization()
    {
        if (await _billing.Connect() is not { } offered)
        {
            _log.Warning("Billing failed to initialize!");
            _log.Warning("IAP Initialized filed");
            return Result.Fail;
        }

        foreach (var (place, product) in _products.Index().ToArray())
        {
            if (offered.FirstOrDefault(other => other.Id == product.Id) is { } known)
            {
                // Stores put the game's own name into brackets behind the product's.
                string title = known.Title.Split('(')[0];
                Keep(place, product with
                {
                    Title = title,
                    Description = known.Description,
                    Price = ConvertToCorrectStringPrice(known.PriceText, known.Price),
                });
            }
        }

        _log.Info("IAP Initialized succes");
        return Result.Succes;
    }

    public async Task<Result> Buy(string productId)
    {
        int place = _products.FindIndex(product => product.Id == productId);
        if (place < 0)
        {
            _log.Error($"Trying to start buying a product that is not in the catalog. Product id: {productId}");
            return Result.Fail;
        }

        var result = await _billing.Purchase(productId);
        _log.Info(result switch
        {
            Result.Succes => $"Purchase succes: {productId}",
            Result.Other => $"Purchase user cancelled: {productId}",
            _ => $"Purchase error: {productId} {result}",
        });
        if (result == Result.Succes && _products[place].Kind == PurchaseKind.NonConsumable)
        {
            Keep(place, _products[place] with { IsBuy = true });
        }

        return result;
    }

    private Product Recall(BilledProduct product)
    {
        string id = product.Id;
        if (Read("IsSave", id) != Saved)
        {
            string price = string.Create(CultureInfo.InvariantCulture, $"{product.Price:F2} RUB");
            Product known = new(id, product.Kind, product.Title, product.Description, price, IsBuy: false);
            Save(known);
            return known;
        }

        string[] texts = [Read("Title", id), Read("Description", id), Read("Price", id), Read("IsBuy", id)];
        if (texts.Contains(""))
        {
            _log.Error($"Один из параметров продукта {id} не был корректно сохранен!");
        }

        return new(id, product.Kind, texts[0], texts[1], texts[2], texts[3] == Saved);
    }

    private void Keep(int place, Product product)
    {
        _products[place] = product;
        Save(product);
    }

    private void Save(Product product)
    {
        foreach (var (name, value) in ((string, string)[])
            [
                ("Title", product.Title), ("Description", product.Description), ("Price", product.Price),
                ("IsBuy", $"{product.IsBuy}"), ("IsSave", Saved),
            ])
        {
            _preferences.SetString(Key + name + product.Id, value);
        }

        _preferences.Save();
    }

    private string Read(string name, string id) => _preferences.GetString(Key + name + id);
}
