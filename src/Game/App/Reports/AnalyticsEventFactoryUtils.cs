using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.App.Reports;

/// <summary>What reports say of the player and the game. What isn't known yet, as before the sign-in, is -1 or nothing.</summary>
public sealed class AnalyticsEventFactoryUtils(
    Container container,
    ZAnalyticsModel analyticsModel,
    IFunnelController funnelController,
    ProjectBuildSettings projectBuildSettings,
    Preferences preferences)
{
    public bool IsTester => !projectBuildSettings.UseProductionServer;

    /// <summary>The first session is 1, also before the server has counted it.</summary>
    public long GameSessionId
    {
        get
        {
            if (analyticsModel.SessionId < 0)
            {
                analyticsModel.SetSessionId(1);
            }

            return analyticsModel.SessionId;
        }
    }

    public bool IsOnline => container.TryResolve<IInternetController>(out var internet) && internet.InternetIsAvailable;

    public int AccountLevel => container.TryResolve<IVillageModel>(out var village) ? village.Level : -1;

    public long Coins => Player?.MoneyAmount.CurrentValue ?? -1;

    /// <summary>The energy.</summary>
    public long Spins => Player?.EnergyAmount.CurrentValue ?? -1;

    public long Guards => Player?.GuardAmount.CurrentValue ?? -1;

    public long Rating => Player?.RaitingAmount.CurrentValue ?? -1;

    public bool IsPayer => Player is { IsPayer: true };

    /// <summary>The id of the player who is signed in, or was the last time.</summary>
    public string ServerId =>
        container.TryResolve<IRESTService>(out var rest) && rest.UserId.CurrentValue is { Length: > 0 } id
            ? id
            : preferences.GetString(RestService.PreviousUserKey);

    /// <summary>The player's id at the service that follows where players come from.</summary>
    public string AppsFlyerId => container.Resolve<ZAnalytics>().AppsFlyerUserId;

    /// <summary>The store, once it is there.</summary>
    public ZPurchases? Store => container.TryResolve<ZPurchases>(out var store) ? store : null;

    public long GameplayStarted => analyticsModel.GameplayStarted;

    public long GameplayFinished => analyticsModel.GameplayFinished;

    public string? CurrentFunnelInstanceId => funnelController.Current?.Id;

    private IPlayerModel? Player => container.TryResolve<IPlayerModel>(out var player) ? player : null;

    public string? FunnelInstanceId(string key) => funnelController.Get(key)?.Id;
}
