using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents.GreatVillage;

/// <summary>Tells the player once that the next village will bring a present, and hands it out when it is earned.</summary>
public sealed class GreatVillageGameEventService(
    IGameEventsManager gameEvents,
    IEventsService eventsService,
    IWindowManager windows,
    Turns turns,
    Preferences preferences,
    IRESTService restService) : IDisposable
{
    public const string EventId = "GreatVillageEvent";

    private const string RewardId = "GreatVillageReward";
    private const string ShownKey = "GreatVillageEventWindowShowed";

    private IDisposable? _events;
    private bool _mayTell;

    /// <summary>Whether the next village will bring a present.</summary>
    public bool IsPromised { get; private set; }

    /// <summary>Whether the reward waits for the player.</summary>
    public bool ShowReward { get; private set; }

    private bool IsNews => IsPromised && !preferences.HasKey(restService.KeyOfPlayer(ShownKey));

    public void Construct() =>
        _events = gameEvents.ActiveGameEvents.Follow(game => CheckGameEvent(game, true), game => CheckGameEvent(game, false));

    /// <summary>Called when the player has been greeted, and may hear of the promise.</summary>
    public void Init()
    {
        _mayTell = true;
        ShowEventWindow().Forget();
    }

    /// <summary>Called when the player sees the promise, also by a click on its icon. It doesn't open by itself any more.</summary>
    public void NoteEventWindow()
    {
        preferences.SetInt(restService.KeyOfPlayer(ShownKey), 1);
        preferences.Save().Forget();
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
        return windows.Show(new GreatVillageGameEventRewardWindow(), isUnique: true);
    }

    public IReadOnlyDictionary<ResourceType, long> GetRewardResources() =>
        RewardHelper.GetResources(
            eventsService.RewardsSettings.FirstOrDefault(static reward => reward.Id == RewardId), null, eventsService);

    public void Dispose()
    {
        _events?.Dispose();

        // News that still waits for its turn isn't for the player who comes next.
        IsPromised = false;
    }

    private void CheckGameEvent(IGameEvent game, bool isRunning)
    {
        if (game.Id == EventId)
        {
            IsPromised = isRunning;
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
        using var turn = await turns.Take(Turn.News);
        if (IsNews)
        {
            await windows.Show(new GreatVillageGameEventWindow(), isUnique: true).Closed();
        }

        _mayTell = true;
    }
}
