using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using R3;

namespace HoardQuest.Game.Campaign;

/// <summary>Asks every few seconds whether something on the campaign map waits for the player, unless the game is minimised.</summary>
public sealed class CampaignDataService(
    IRESTService restService, ISettingsRepository settingsRepository, IWindowEvents window, Live<CampaignModel> campaign, GameLoop loop)
    : IDisposable
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(5);

    /// <summary>The server is asked for chests only once in so many requests for news.</summary>
    private const int ChestsEvery = 12;

    private readonly AlwaysNotifying<bool> _badgeIsShowed = new(false);
    private readonly SerialDisposable _asking = new();
    private Task<IReadOnlyList<CitiesByQuad>>? _quads;
    private bool _isAsking;
    private bool _hasChest;
    private int _asked;

    /// <summary>Whether the button to the map wears a red mark.</summary>
    public ReadOnlyReactiveProperty<bool> BadgeIsShowed => _badgeIsShowed;

    /// <summary>Called whenever the main screen opens.</summary>
    public void StartService()
    {
        _asked = 0;
        _asking.Disposable = Observable.Timer(TimeSpan.Zero, Pause)
            .Merge(Observable.FromEvent(add => window.Restored += add, remove => window.Restored -= remove))
            .Where(_ => !_isAsking && !window.IsMinimised)
            .Subscribe(_ => UpdateBadge().Forget());
    }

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
            // A failure is shown only when the main screen opens. Later requests just look whether an opened chest is back.
            bool isFirst = _asked == 0;
            if (_asked++ % ChestsEvery == 0 && await restService.Get(new GetCampaignChestsRequest(), showError: isFirst) is { } answer)
            {
                _hasChest = answer.chests.Contains(true)
                    && (await (_quads ??= ReadQuads()))
                        .Any(quad => answer.chests.ElementAtOrDefault(quad.QuadID) && quad.CityID.Any(IsOwn));
            }

            if (await restService.Get(new ReadyToBadgeRequest(), showError: false) is { } news)
            {
                var settings = settingsRepository.GetSettings<InitialSettings>();
                _badgeIsShowed.Value = (_hasChest && settings.chestMayBeOpen) || IsWorthABadge(news, settings);
            }
        }
        finally
        {
            _isAsking = false;
        }
    }

    // Reading the map takes a while, so it happens off the main thread.
    private async Task<IReadOnlyList<CitiesByQuad>> ReadQuads()
    {
        using var errand = loop.Errand();
        return await Task.Run(static () => CampaignMap.Load().Quads);
    }

    private bool IsOwn(int city) =>
        campaign.Value.Cities.Any(known => known.Id == city && known.State is CityState.Player or CityState.Resistance);

    private static bool IsWorthABadge(ReadyToBadgeResponse news, InitialSettings settings) =>
        (news.TaxesCanBeGenerated && settings.taxMayBeCreate)
        || (news.TaxesCanBeTaken && settings.taxMayBeCollect)
        || (news.RebelAlreadyGenerated && settings.riotAlreadyBe)
        || (news.RebelCanBeGenerated && settings.riotMayBeCreate)
        || (news.VillageBuilt && settings.cityIsComplete);
}
