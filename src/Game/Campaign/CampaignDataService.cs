using HoardQuest.Engine.Desktop;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using R3;

namespace HoardQuest.Game.Campaign;

/// <summary>Asks every few seconds whether something on the campaign map waits for the player, as long as he looks at the game.</summary>
public sealed class CampaignDataService(IRESTService restService, ISettingsRepository settingsRepository, IWindowEvents window) : IDisposable
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(5);

    private readonly ReactiveProperty<bool> _badgeIsShowed = new(false, null);
    private readonly SerialDisposable _asking = new();
    private bool _isAsking;

    /// <summary>The way to the map wears a red mark.</summary>
    public ReadOnlyReactiveProperty<bool> BadgeIsShowed => _badgeIsShowed;

    /// <summary>Called whenever the main screen opens.</summary>
    public void StartService() =>
        _asking.Disposable = Observable.Timer(TimeSpan.Zero, Pause)
            .Where(_ => !_isAsking && !window.IsMinimised)
            .Subscribe(_ => UpdateBadge().Forget());

    public void Dispose()
    {
        _asking.Dispose();
        _badgeIsShowed.Dispose();
    }

    private async Task UpdateBadge()
    {
        _isAsking = true;
        try
        {
            if (await restService.Get(new ReadyToBadgeRequest(), showError: false) is { } news)
            {
                _badgeIsShowed.Value = IsWorthABadge(news, settingsRepository.GetSettings<InitialSettings>());
            }
        }
        finally
        {
            _isAsking = false;
        }
    }

    private static bool IsWorthABadge(ReadyToBadgeResponse news, InitialSettings settings) =>
        (news.TaxesCanBeGenerated && settings.taxMayBeCreate)
        || (news.TaxesCanBeTaken && settings.taxMayBeCollect)
        || (news.RebelAlreadyGenerated && settings.riotAlreadyBe)
        || (news.RebelCanBeGenerated && settings.riotMayBeCreate)
        || (news.VillageBuilt && settings.cityIsComplete);
}
