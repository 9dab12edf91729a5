using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.LiveEvents.Calendar;

/// <summary>The calendar that rewards every day.</summary>
public interface IMarathonService
{
    /// <summary>The days of the week that the player has reached.</summary>
    IReadOnlyDictionary<int, CollectableMarathonReward> ShortRewards { get; }

    /// <summary>The days of the month that the player has reached.</summary>
    IReadOnlyDictionary<int, CollectableMarathonReward> LongRewards { get; }

    ReadOnlyReactiveProperty<bool> Enabled { get; }

    /// <summary>Follows the calendar of whoever is signed in; done when it has been read.</summary>
    Task Init();

    IWindow? ShowWindow();
}

/// <summary>A day of the calendar.</summary>
public sealed record CollectableMarathonReward(CollectableMarathonRewardModel Record)
{
    public MarathonRewardState State => Record.Collected ? MarathonRewardState.Claimed : MarathonRewardState.Rewarded;
}

public enum MarathonRewardState
{
    /// <summary>The player hasn't reached it.</summary>
    Common = 0,

    /// <summary>Its reward waits.</summary>
    Rewarded = 1,
    Claimed = 2,
}

public sealed class MarathonService(IFirestoreProvider firestoreProvider, IRESTService restService, IWindowManager windowManager, Log log)
    : IMarathonService, IDisposable
{
    private const string WindowId = "MarathonWindow";

    private readonly ReactiveProperty<bool> _enabled = new(false, null);
    private IDisposable? _listener;

    public IReadOnlyDictionary<int, CollectableMarathonReward> ShortRewards { get; private set; } = new Dictionary<int, CollectableMarathonReward>();

    public IReadOnlyDictionary<int, CollectableMarathonReward> LongRewards { get; private set; } = new Dictionary<int, CollectableMarathonReward>();

    public ReadOnlyReactiveProperty<bool> Enabled => _enabled;

    public async Task Init()
    {
        _listener?.Dispose();
        _enabled.Value = false;
        string path = $"marathons/{restService.UserId.CurrentValue}";
        try
        {
            Take(await firestoreProvider.DefaultInstance.Get<MarathonModel>(path));
        }
        catch (Exception problem) when (problem is HttpRequestException or OperationCanceledException)
        {
            // The calendar appears once its document arrives.
            log.Error(problem, "[MarathonService]: The calendar can't be read.");
        }

        _listener = firestoreProvider.DefaultInstance.Listen<MarathonModel>(path, Take);
    }

    public IWindow? ShowWindow() => windowManager.ShowWindow(WindowId, isUnique: true);

    public void Dispose()
    {
        _listener?.Dispose();
        _enabled.Dispose();
    }

    private static Dictionary<int, CollectableMarathonReward> Reached(CommonMarathonModel calendar) =>
        calendar.Rewards.Where(reward => reward.Cycle == calendar.Cycle)
            .DistinctBy(static reward => reward.Day)
            .ToDictionary(static reward => reward.Day, static reward => new CollectableMarathonReward(reward));

    private void Take(MarathonModel? model)
    {
        if (model is null)
        {
            return;
        }

        (ShortRewards, LongRewards) = (Reached(model.ShortMarathon), Reached(model.LongMarathon));
        _enabled.Value = model.Enabled;
    }
}
