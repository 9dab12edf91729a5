using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.LiveEvents.GreatVillage;

/// <summary>Tells the player once that his next village will bring a present, and hands it out when he has earned it.</summary>
public sealed class GreatVillageGameEventService : IDisposable
{
    private const string EventId = "GreatVillageEvent";
    private const string RewardId = "GreatVillageReward";
    private const string ShownKey = "GreatVillageEventWindowShowed";
    private const int CheckMilliseconds = 250;

    private readonly IWindowManager _windows;
    private readonly IEventsService _eventsService;
    private readonly ITutorialManager _tutorials;
    private readonly Preferences _preferences;
    private readonly IRESTService _restService;
    private readonly ReactiveProperty<bool> _isPromised = new(false);
    private readonly IDisposable _events;
    private bool _mayTell;

    public GreatVillageGameEventService(
        IGameEventsManager gameEvents,
        IEventsService eventsService,
        IWindowManager windows,
        ITutorialManager tutorials,
        Preferences preferences,
        IRESTService restService)
    {
        (_windows, _eventsService, _tutorials, _preferences, _restService) = (windows, eventsService, tutorials, preferences, restService);
        _events = gameEvents.ActiveGameEvents.Follow(game => Promise(game, true), game => Promise(game, false));
    }

    /// <summary>The event runs.</summary>
    public ReadOnlyReactiveProperty<bool> IsPromised => _isPromised;

    /// <summary>The reward waits for the player.</summary>
    public bool ShowReward { get; private set; }

    /// <summary>The player has been greeted, and may hear of the promise.</summary>
    public void Init()
    {
        _mayTell = true;
        TellOnce().Forget();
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
        RewardHelper.GetResources(_eventsService.RewardsSettings.FirstOrDefault(static reward => reward.Id == RewardId), null, _eventsService);

    public void Dispose()
    {
        _events.Dispose();
        _isPromised.Dispose();
    }

    private void Promise(IGameEvent game, bool isRunning)
    {
        if (game.Id == EventId)
        {
            _isPromised.Value = isRunning;
            TellOnce().Forget();
        }
    }

    // Not in the middle of a lesson.
    private async Task TellOnce()
    {
        if (!_mayTell || !_isPromised.Value || _preferences.HasKey(_restService.KeyOfPlayer(ShownKey)))
        {
            return;
        }

        _mayTell = false;
        await AsyncHelper.WaitUntilAsync(() => !_tutorials.TutorialIsActive, CheckMilliseconds);
        _mayTell = true;
        if (_isPromised.Value)
        {
            _preferences.SetInt(_restService.KeyOfPlayer(ShownKey), 1);
            _preferences.Save();
            _windows.Show(new GreatVillageGameEventWindow(), isUnique: true);
        }
    }
}
