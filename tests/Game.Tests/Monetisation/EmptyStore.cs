/*
 * Serves as both model and controller of a store without goods: it counts as initialised from the
 * start, lists no products, never reports a purchase and answers each attempt to buy with
 * Result.Fail at once.
 */
using HoardQuest.Game.Monetisation.Store;

namespace HoardQuest.Game.Tests.Monetisation;

/// <summary>A store that sells nothing.</summary>
internal sealed class EmptyStore : IIAPModel, IIAPController
{
    public bool IsInit => true;

    public IReadOnlyDictionary<string, DynamicProduct> DynamicProducts { get; } = new Dictionary<string, DynamicProduct>();

    public R3.Observable<string> SuccessPurchase { get; } = R3.Observable.Never<string>();

    public void UpdateProductsParameters()
    {
    }

    public void Initialize()
    {
    }

    public Task<Result> Buy(string productId, string placement, InAppType type, PurchaseSuccessAddParameters? goods = null) =>
        Task.FromResult(Result.Fail);
}
