using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.LiveEvents.GreatVillage;

/// <summary>Tells the player once that the next village will bring a present, and hands it out when it is earned.</summary>
public sealed class GreatVillageGameEventService : IDisposable
{
    public const string EventId = "GreatVillageEvent";

    private const string RewardId = "GreatVillageReward";
    private const string ShownKey = "GreatVillageEventWindowShowed";

    private readonly IWindowManager _windows;
    private readonly IEventsService _eventsService;
    private readonly Turns _turns;
    private readonly Preferences _preferences;
    private readonly IRESTService _restService;
    private readonly ReactiveProperty<bool> _isPromised = new(false);
    private readonly IDisposable _events;
    private bool _mayTell;

    public GreatVillageGameEventService(
        IGameEventsManager gameEvents,
        IEventsService eventsService,
        IWindowManager windows,
        Turns turns,
        Preferences preferences,
        IRESTService restService)
    {
        (_windows, _eventsService, _turns, _preferences, _restService) = (windows, eventsService, turns, preferences, restService);
        _events = gameEvents.ActiveGameEvents.Follow(game => CheckGameEvent(game, true), game => CheckGameEvent(game, false));
    }

    /// <summary>Whether the next village will bring a present.</summary>
    public ReadOnlyReactiveProperty<bool> IsPromised => _isPromised;

    /// <summary>Whether the reward waits for the player.</summary>
    public bool ShowReward { get; private set; }

    private bool IsNews => _isPromised.Value && !_preferences.HasKey(_restService.KeyOfPlayer(ShownKey));

    /// <summary>Called when the player has been greeted, and may hear of the promise.</summary>
    public void Init()
    {
        _mayTell = true;
        ShowEventWindow().Forget();
    }

    /// <summary>Called when the player sees the promise, also by a click on its icon. It doesn't open by itself any more.</summary>
    public void NoteEventWindow()
    {
        _preferences.SetInt(_restService.KeyOfPlayer(ShownKey), 1);
        _preferences.Save().Forget();
    }

    public void TurnOnReward(bool isDue = true) => ShowReward = isDue;

    /// <summary>Opens the window with the reward if it waits, and only once.</summary>
    public IWindow? ShowRewardWindow()
    {
        if (!ShowReward)
        {
            return null;
        }

        ShowReward = false;
        return _windows.Show(new GreatVillageGameEventRewardWindow(), isUnique: true);
    }

    public IReadOnlyDictionary<ResourceType, long> GetRewardResources() =>
        RewardHelper.GetResources(
            _eventsService.RewardsSettings.FirstOrDefault(static reward => reward.Id == RewardId), null, _eventsService);

    public void Dispose()
    {
        _events.Dispose();

        // News that still waits for its turn isn't for the player who comes next.
        _isPromised.Value = false;
        _isPromised.Dispose();
    }

    private void CheckGameEvent(IGameEvent game, bool isRunning)
    {
        if (game.Id == EventId)
        {
            _isPromised.Value = isRunning;
            ShowEventWindow().Forget();
        }
    }

    // The window takes a turn: behind another one, or on the way to another scene, the player might never see it.
    private async Task ShowEventWindow()
    {
        if (!_mayTell || !IsNews)
        {
            return;
        }

        _mayTell = false;
        using var turn = await _turns.Take(Turn.News);
        if (IsNews)
        {
            await _windows.Show(new GreatVillageGameEventWindow(), isUnique: true).Closed();
        }

        _mayTell = true;
    }
}
