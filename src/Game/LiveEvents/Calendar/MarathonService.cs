using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.LiveEvents.Calendar;

/// <summary>The calendar: a present for each day played, seven to a week, and great ones on the way through the month.</summary>
public interface IMarathonService
{
    /// <summary>The seven days of the week, by their number from 0.</summary>
    IReadOnlyDictionary<int, CollectableMarathonReward> ShortRewards { get; }

    /// <summary>The days of the month that bring something, by their number from 0.</summary>
    IReadOnlyDictionary<int, CollectableMarathonReward> LongRewards { get; }

    ReadOnlyReactiveProperty<bool> Enabled { get; }

    /// <summary>How many days of the month the player has played.</summary>
    int LongMarathonProgress { get; }

    /// <summary>How long it is to the next present.</summary>
    ReadOnlyReactiveProperty<TimeSpan> TimeOfNextUpdate { get; }

    /// <summary>A present waits for the player.</summary>
    bool HasPresent { get; }

    /// <summary>Follows the calendar of the player who is signed in; done when it has been read, or can't be.</summary>
    Task Init();

    /// <summary>Opens the calendar, after a lesson that is under way.</summary>
    Task<IWindow> ShowWindow();

    /// <summary>Takes all presents that wait, and tells whether the server has confirmed it.</summary>
    Task<bool> ReceiveRewards();
}

/// <summary>A day of the calendar.</summary>
/// <param name="Day">Counted from 0.</param>
/// <param name="State">Whether the player has reached the day and taken its present.</param>
/// <param name="Goods">What it brings.</param>
public sealed record CollectableMarathonReward(int Day, MarathonRewardState State, IReadOnlyList<RewardItem> Goods)
{
    /// <summary>The day as players count.</summary>
    public int Number => Day + 1;
}

public enum MarathonRewardState
{
    /// <summary>The player hasn't reached it.</summary>
    Common = 0,

    /// <summary>Its present waits.</summary>
    Rewarded = 1,
    Claimed = 2,
}

public sealed class MarathonService(
    IFirestoreProvider cloud,
    IRESTService restService,
    IEventsService eventsService,
    IWindowManager windows,
    ITutorialManager tutorials,
    TutorialBlocker tutorialBlocker,
    Turns turns,
    ISettingsRepository settingsRepository,
    Live<IVillageModel> village,
    Purse purse,
    ISyncDataManager balances,
    GlobalEventsModel events,
    Log log) : IMarathonService, IDisposable
{
    private const int Week = 7;

    private readonly CompositeDisposable _disposables = [];
    private readonly AlwaysNotifying<bool> _enabled = new(false);
    private readonly ReactiveProperty<TimeSpan> _timeOfNextUpdate = new();
    private MarathonSettings _settings = new();
    private MarathonModel _model = new();
    private IDisposable? _following;
    private IDisposable? _listener;
    private bool _isNew;
    private bool _isPresented;

    public IReadOnlyDictionary<int, CollectableMarathonReward> ShortRewards =>
        LevelOf(_settings.ShortMarathon.Levels) is { } level
            ? DaysOf(_model.ShortMarathon, level.DaysRewardListId.Take(Week).Index().Select(static day => (day.Index, day.Item)))
            : new Dictionary<int, CollectableMarathonReward>();

    public IReadOnlyDictionary<int, CollectableMarathonReward> LongRewards =>
        LevelOf(_settings.LongMarathon.Levels) is { } level
            ? DaysOf(
                _model.LongMarathon,
                level.DayRewards.Where(static day => int.TryParse(day.Key, out _)).Select(static day => (int.Parse(day.Key), day.Value)))
            : new Dictionary<int, CollectableMarathonReward>();

    public ReadOnlyReactiveProperty<bool> Enabled => _enabled;

    public bool HasPresent => _model.ShortMarathon.Rewards.Concat(_model.LongMarathon.Rewards).Any(static reward => !reward.Collected);

    public int LongMarathonProgress => _model.LongMarathon.Progress;

    public ReadOnlyReactiveProperty<TimeSpan> TimeOfNextUpdate => _timeOfNextUpdate;

    public void Construct()
    {
        eventsService.TimeSync.Subscribe(now => _timeOfNextUpdate.Value = _model.TimeOfNextUpdate - now).AddTo(_disposables);
        events.OnSlotGameControllerLoaded.Where(_ => _isNew && _enabled.Value).Subscribe(_ => Present().Forget()).AddTo(_disposables);
    }

    public async Task Init()
    {
        _listener?.Dispose();
        (_enabled.Value, _isNew, _isPresented, _model) = (false, false, false, new());
        string path = MarathonModel.PathOf(restService.UserId.CurrentValue);
        _following ??= await settingsRepository.Follow<MarathonSettings>(settings => _settings = settings);
        try
        {
            Take(await cloud.DefaultInstance.Get<MarathonModel>(path));
        }
        catch (Exception problem) when (problem is HttpRequestException or OperationCanceledException)
        {
            // The calendar appears once its document arrives.
            log.Error(problem, "[MarathonService]: The calendar can't be read.");
        }

        _listener = cloud.DefaultInstance.Listen<MarathonModel>(path, Take);
    }

    public async Task<IWindow> ShowWindow()
    {
        using var turn = tutorials.TutorialIsActive ? await turns.Take(Turn.Calendar) : null;
        return Open();
    }

    public async Task<bool> ReceiveRewards()
    {
        var before = _model;
        if (await restService.Get(new GetMarathonRewardRequest()) is not { success: true })
        {
            // The server may have booked the presents all the same.
            balances.SyncAll();
            return false;
        }

        // Coins and energy come with the balances. The calendar's document may come later, but the player should see at once what is taken.
        if (_model == before)
        {
            Take(before with
            {
                ShortMarathon = before.ShortMarathon with { Rewards = Collected(before.ShortMarathon) },
                LongMarathon = before.LongMarathon with { Rewards = Collected(before.LongMarathon) },
            });
        }

        // Only the month's great presents are reported.
        Add(before.ShortMarathon, null).Forget();
        Add(before.LongMarathon, ZAnalyticsMovementReasonType.DailyBonus).Forget();
        return true;
    }

    public void Dispose()
    {
        _following?.Dispose();
        _listener?.Dispose();
        _disposables.Dispose();
        _enabled.Dispose();
        _timeOfNextUpdate.Dispose();
    }

    // Chests open when the calendar has closed.
    private async Task Add(CommonMarathonModel calendar, ZAnalyticsMovementReasonType? reason)
    {
        foreach (var item in calendar.Rewards.Where(static reward => !reward.Collected).SelectMany(reward => GoodsOf(reward.Id)))
        {
            using var turn = item.ChestId is null ? null : await turns.Take(Turn.Chest);
            await purse.AddBesideBalances(item, reason, ChestUnlockGamePlacement.Sales);
        }
    }

    private static IReadOnlyList<CollectableMarathonRewardModel> Collected(CommonMarathonModel calendar) =>
        [.. calendar.Rewards.Select(static reward => reward with { Collected = true })];

    // A village that has just been taken out of the game is still open here. Its calendar is that of the last one.
    private T? LevelOf<T>(IReadOnlyList<T> levels)
        where T : class => levels.ElementAtOrDefault(Math.Min(village.Value.Level, levels.Count - 1));

    // A day keeps the present that it had when the player reached it. All others bring what the player's current village offers.
    private Dictionary<int, CollectableMarathonReward> DaysOf(CommonMarathonModel calendar, IEnumerable<(int Day, string RewardId)> all)
    {
        var days = all.ToDictionary(
            static day => day.Day,
            day => new CollectableMarathonReward(day.Day, MarathonRewardState.Common, GoodsOf(day.RewardId)));
        foreach (var reached in calendar.Rewards.Where(reward => reward.Cycle == calendar.Cycle))
        {
            days[reached.Day] = new(
                reached.Day, reached.Collected ? MarathonRewardState.Claimed : MarathonRewardState.Rewarded, GoodsOf(reached.Id));
        }

        return days;
    }

    private RewardItem[] GoodsOf(string rewardId) => RewardHelper.GetGoods(rewardId, eventsService);

    private void Take(MarathonModel? model)
    {
        if (model is not null)
        {
            _model = model;
            _enabled.Value = model.Enabled;
        }

        _isNew |= !_enabled.Value && !_isPresented;
    }

    // A player who gets the calendar while the game is open is shown it once, when the slot machine is loaded again. At a start it is part
    // of the greeting.
    private async Task Present()
    {
        (_isNew, _isPresented) = (false, true);
        using var turn = await turns.Take(Turn.Calendar);
        if (!_enabled.Value)
        {
            // Another player has come meanwhile, who has no calendar yet.
            return;
        }

        tutorialBlocker.Activate();
        try
        {
            await Open().Closed();
        }
        finally
        {
            tutorialBlocker.Deactivate();
        }
    }

    private IWindow Open() => windows.GetWindow(typeof(MarathonWindow)) ?? windows.Show(new MarathonWindow(), isUnique: true);
}
