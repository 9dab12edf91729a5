/*
 * Carries a purchase from the buyer's request to the delivered goods. Construct subscribes to the
 * store's events, and Initialize starts the store, whose OnInitialized opens the way for Buy. Buy
 * records a process and goes through Order to the store; the events then lead to Credit, which
 * asks the server until it answers, or to OnPurchaseFailure, and End removes the process and
 * completes the buyer's task. Two records are shared: the map holds buyers who wait, the list of
 * debts holds paid purchases without an answer from the server, and either can exist without the
 * other.
 */
using System.Runtime.CompilerServices;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Monetisation;

namespace HoardQuest.Game.Monetisation.Store;

/// <summary>
/// Brings together the store, which takes the money, and the game server, which credits the goods. Each player who signs in gets a new
/// controller.
/// </summary>
public sealed class ZInAppController(
    IAPModel iapModel,
    ZPurchases purchases,
    IRESTService restService,
    LoaderScreenManager loader,
    IAnalyticsController analytics,
    IFunnelController funnelController,
    Deliveries deliveries,
    Live<IPlayerController> playerController,
    IWindowManager windows,
    Preferences preferences,
    GameLoop loop,
    ZLog log) : IIAPController, IDisposable
{
    private static readonly TimeSpan PauseBetweenTries = TimeSpan.FromSeconds(30);

    /// <summary>
    /// Keyed by product id, so one product has one buyer at a time; a second Buy fails until the
    /// entry is removed.
    /// </summary>
    private readonly Dictionary<string, ProcessData> _processesMap = [];
    /// <summary>
    /// An entry lasts from the store's success until the server's answer, and stays when End has
    /// already told the buyer of a failure.
    /// </summary>
    private readonly List<Debt> _debts = [];
    /// <summary>
    /// True if the current purchase opened the funnel itself. End then closes it; a funnel that was
    /// already open is left alone.
    /// </summary>
    private bool _closeFunnelOnFinished;
    private bool _isDisposed;

    public void Construct()
    {
        purchases.OnInitialized += OnInitialized;
        purchases.OnPurchaseInit += OnPurchaseInit;
        purchases.OnPurchaseSuccess += OnPurchaseSuccess;
        purchases.OnPurchaseFailure += OnPurchaseFailure;
        purchases.OnRefundSuccess += OnRefundSuccess;
        purchases.OnRestoreFailure += OnRestoreFailure;
        purchases.OnSubscriptionPurchased += OnSubscriptionPurchased;
        purchases.OnSubscriptionExpired += OnSubscriptionExpired;
    }

    public void Initialize()
    {
        iapModel.UpdateProductsParameters();
        if (!iapModel.IsInit)
        {
            purchases.Init(restService.UserId.CurrentValue);
        }
    }

    public Task<Result> Buy(string productId, string placement, InAppType type, PurchaseSuccessAddParameters? goods = null)
    {
        // A shop window that stayed open while the game was reloaded still calls the old controller, which the store no longer answers.
        if (_isDisposed || !iapModel.IsInit || _processesMap.ContainsKey(productId))
        {
            return Task.FromResult(Result.Fail);
        }

        ProcessData process = new(placement, type, goods ?? iapModel.PurchaseSuccesAddParameters.GetValueOrDefault(productId));
        _processesMap[productId] = process;
        if (_debts.Find(debt => debt.ProductId == productId) is { } debt)
        {
            // The player has already paid for this. Only the server is asked again, and at once.
            loader.Lock(ScreenType.WaitLoader);
            // Wakes the loop in Credit before its pause is over. The process is in the map by now,
            // so the End that follows the next answer finds it and takes the loader away.
            debt.Remind();
        }
        else
        {
            // The amount comes from the first goods only: 500 of them gives 500, while an empty
            // list or an amount of 0 gives null.
            Order(new ProductInfo(productId, process.Goods.Goods.FirstOrDefault() is { Amount: > 0 } only ? only.Amount : null)).Forget();
        }

        return process.Done.Task;
    }

    public void Dispose()
    {
        // Credit and Order read this when a wait is over, to stop work that was under way.
        _isDisposed = true;
        iapModel.Dispose();
        purchases.OnInitialized -= OnInitialized;
        purchases.OnPurchaseInit -= OnPurchaseInit;
        purchases.OnPurchaseSuccess -= OnPurchaseSuccess;
        purchases.OnPurchaseFailure -= OnPurchaseFailure;
        purchases.OnRefundSuccess -= OnRefundSuccess;
        purchases.OnRestoreFailure -= OnRestoreFailure;
        purchases.OnSubscriptionPurchased -= OnSubscriptionPurchased;
        purchases.OnSubscriptionExpired -= OnSubscriptionExpired;

        // Nobody else could take the loader away: the next controller doesn't know these purchases.
        foreach (string productId in _processesMap.Keys.ToArray())
        {
            End(new ProductInfo(productId), Result.Fail);
        }
    }

    // Before the first purchase the player is asked for their age, once. The question ends the game if they are too young.
    private async Task Order(ProductInfo product)
    {
        if (!playerController.Value.Model.IsPayer && !preferences.HasKey(ZAgePopup.AgeKey))
        {
            await windows.ForceShow(new ZAgePopup()).Closed();
            if (_isDisposed || !preferences.HasKey(ZAgePopup.AgeKey))
            {
                // The question went with its scene, unanswered, or was answered too late. There is no loader to take away yet.
                if (_processesMap.Remove(product.ProductId, out var process))
                {
                    // Reached only if Dispose hasn't ended the process in the meantime, since that
                    // removes the entry.
                    process.Done.TrySetResult(Result.Fail);
                }

                return;
            }
        }

        purchases.BuyProduct(product);
    }

    private void OnInitialized()
    {
        Note("ZPurchases Initialized");
        iapModel.IsInit = true;
    }

    private void OnPurchaseInit(ProductInfo product)
    {
        Note("ZPurchases OnPurchaseInit");
        loader.Lock(ScreenType.WaitLoader);
        // Read before GetOrCreate, after which the funnel exists in any case.
        _closeFunnelOnFinished = funnelController.Get(ZAnalyticsEventConstants.FunnelIapKey) is null;
        funnelController.GetOrCreate(ZAnalyticsEventConstants.FunnelIapKey);
        Report(ZAnalyticsEventNames.IapAttempt, product, _processesMap.GetValueOrDefault(product.ProductId));
        analytics.LogAppEvent(AnalyticsAppEvent.OBSStartPlayerBuyInApp);
    }

    private void OnPurchaseSuccess(ProductInfo product, TransactionType type, PurchaseReceiptData receipt)
    {
        Note(
            $"ZPurchases OnPurchaseSuccess \nProductId: {product.ProductId} \nTransactionType: {type} \nPrice in dollars: UNKNOWN");
        // Only logs when no buyer waits; the credit goes ahead either way, unlike in
        // OnPurchaseFailure, which stops there.
        CheckProcess(product);
        Credit(product, receipt).Forget();
    }

    // After a restart nobody waits for the purchase any more, but it is paid.
    private async Task Credit(ProductInfo product, PurchaseReceiptData receipt)
    {
        Debt debt = new(product.ProductId);
        // Listed before the first request, so that a Buy which comes while the server is silent
        // reminds this debt and doesn't order again.
        _debts.Add(debt);
        PurchaseRequest request = new(product.ProductId, receipt.TransactionId) { addsGoods = true };
        PurchaseResponse? balances;

        // The goods are added below. With balances that the server sends earlier, they would count twice.
        restService.HoldBalancesBack();
        // Null leads to another try. A refusal is an answer too, with successful set to false, and
        // ends the loop.
        while ((balances = await restService.Post(request)) is null)
        {
            // The buyer gets the failure after the first try, though the tries go on. In later
            // rounds this does nothing unless a new Buy has added a process.
            End(product, Result.Fail);
            await Task.WhenAny(Task.Delay(PauseBetweenTries, loop.RealTime), debt.Reminder());
            if (_isDisposed)
            {
                return;
            }
        }

        _debts.Remove(debt);
        // Comes only after the server has answered, and also after a refusal. A controller that is
        // disposed during the tries returns without finishing the transaction.
        await purchases.Finish(receipt.TransactionId);
        if (_isDisposed)
        {
            return;
        }

        // Looked up only now, because the process may have failed and been replaced by a new Buy
        // during the tries. Null means that nobody waits.
        var process = _processesMap.GetValueOrDefault(product.ProductId);
        if (!balances.successful)
        {
            log.Error<ZInAppController>($"The server doesn't know the purchase of '{product.ProductId}'.");
            Report(ZAnalyticsEventNames.IapFailed, product, process);
            analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishPlayerBuyInAppFailed);
            End(product, Result.Fail);
            return;
        }

        playerController.Value.SetPayer(true);
        ReportSuccess(product, process, receipt);
        if (ProductCatalog.GoodsOf(product) is { } goods)
        {
            deliveries.Add(goods);
        }

        iapModel.Announce(product.ProductId);
        // Without a buyer the goods are added but not waited for here. With one, the loader stays
        // until they are received, as End comes after.
        if (process is not null)
        {
            await deliveries.Receive(product.ProductId);
        }

        End(product, Result.Succes);
    }

    private void OnPurchaseFailure(ProductInfo product, PurchaseFailureType reason)
    {
        if (!CheckProcess(product))
        {
            return;
        }

        // Analytics tells a cancellation from other failures, but the buyer gets Result.Fail for
        // both.
        bool isCancelled = reason == PurchaseFailureType.UserCancelled;
        Report(
            isCancelled ? ZAnalyticsEventNames.IapCancelled : ZAnalyticsEventNames.IapFailed,
            product,
            _processesMap.GetValueOrDefault(product.ProductId));
        analytics.LogAppEvent(
            isCancelled ? AnalyticsAppEvent.OBSFinishPlayerBuyInAppCancelled : AnalyticsAppEvent.OBSFinishPlayerBuyInAppFailed);
        End(product, Result.Fail);
    }

    private bool CheckProcess(ProductInfo product)
    {
        bool isExpected = _processesMap.ContainsKey(product.ProductId);
        if (!isExpected)
        {
            log.Error<ZInAppController>($"ProcessesMap doesn't contain any process with id {product.ProductId}");
        }

        return isExpected;
    }

    /// <summary>
    /// Refunds, failed restores and subscription events are only logged and touch neither processes
    /// nor debts.
    /// </summary>
    private void OnRefundSuccess(ProductInfo product) => Note($"ZPurchases OnRefundSuccess {product.ProductId}");

    private void OnRestoreFailure() => Note("ZPurchases OnRestoreFailure");

    private void OnSubscriptionPurchased(ProductInfo product) => Note($"ZPurchases SubscriptionPurchased {product.ProductId}");

    private void OnSubscriptionExpired(ProductInfo product) => Note($"ZPurchases SubscriptionExpired {product.ProductId}");

    private void Note(string message, [CallerMemberName] string method = "") => log.Message<ZInAppController>(message, method);

    private void ReportSuccess(ProductInfo product, ProcessData? process, PurchaseReceiptData receipt)
    {
        analytics.LogAppEvent(
            AnalyticsAppEvent.IapValidatedSuccessfulPurchase,
            ("id", product.ProductId),
            ("product", product),
            ("receipt", receipt.TransactionId),
            ("inAppType", process?.InAppType ?? InAppType.Undefined));
        Report(ZAnalyticsEventNames.IapCompleted, product, process, receipt);
        analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishPlayerBuyInAppCompleted);
        if (ProductCatalog.GoodsOf(product) is { } goods && AnalyticsHelper.GoodsTypeOf(goods.Type) is { } type)
        {
            AnalyticsHelper.LogReceiveFromPaymentGoodEvent(analytics, goods.Amount, type, ZAnalyticsMovementReasonType.BuyInApp);
        }
    }

    private void Report(string name, ProductInfo product, ProcessData? process, PurchaseReceiptData? receipt = null) =>
        analytics.LogAppEvent(
            AnalyticsAppEvent.ZIAP,
            (ZAnalyticsEventConstants.NameField, name),
            (ZAnalyticsEventConstants.IapProductId, product.ProductId),
            (ZAnalyticsEventConstants.IapPlacement, process?.Placement),
            (ZAnalyticsEventConstants.IapTransactionId, receipt?.TransactionId));

    /// <summary>
    /// Undoes what a purchase has set up, once per process: the entry is removed first, so a second
    /// call finds nothing and can't unlock the loader twice.
    /// </summary>
    private void End(ProductInfo product, Result result)
    {
        if (!_processesMap.Remove(product.ProductId, out var process))
        {
            return;
        }

        loader.Unlock();
        if (_closeFunnelOnFinished)
        {
            funnelController.Close(ZAnalyticsEventConstants.FunnelIapKey);
            _closeFunnelOnFinished = false;
        }

        // Comes last, so that the loader and the funnel are dealt with before the buyer goes on.
        process.Done.TrySetResult(result);
    }

    /// <summary>A purchase under way.</summary>
    private sealed record ProcessData(string Placement, InAppType InAppType, PurchaseSuccessAddParameters Goods)
    {
        /// <summary>
        /// Continuations run asynchronously, which keeps the buyer's code from running inside End,
        /// in the middle of Credit or of the loop in Dispose.
        /// </summary>
        public TaskCompletionSource<Result> Done { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
    }

    /// <summary>Goods that the player has paid for and doesn't have yet.</summary>
    private sealed class Debt(string productId)
    {
        /// <summary>
        /// Replaced at each wait, so a Remind during a request completes a source that no later
        /// wait uses; the answer to that request then serves the new buyer.
        /// </summary>
        private TaskCompletionSource _reminder = new();

        public string ProductId => productId;

        /// <summary>Done when the player asks for the goods.</summary>
        public Task Reminder() => (_reminder = new(TaskCreationOptions.RunContinuationsAsynchronously)).Task;

        public void Remind() => _reminder.TrySetResult();
    }
}
