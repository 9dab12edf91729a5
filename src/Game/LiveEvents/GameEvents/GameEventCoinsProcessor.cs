using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Tournaments;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>
/// Shows on the slot machine what events have brought. When the player is there, an event's new chips fly to its bar in one flight, and
/// each bar that they fill pays its prize. The next spin waits for both, but not for chips that only fly to a tournament's icon.
/// </summary>
public sealed class GameEventCoinsProcessor(SlotGameView view) : IGameEventCoinsProcessor, IDisposable
{
    private const int CheckMilliseconds = 50;
    private const float CoinsTime = 3;

    private static readonly TimeSpan LongestWaitForReward = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan LongestWaitForPlayer = TimeSpan.FromSeconds(10);

    private readonly ReactiveProperty<bool> _lockedByGetCoinsWindow = new(false);
    private readonly CompositeDisposable _disposables = [];
    [Inject] private readonly IGameEventsManager _events = null!;
    [Inject] private readonly ITournamentsManager _tournaments = null!;
    [Inject] private readonly IEventsService _eventsService = null!;
    [Inject] private readonly IEventRewardsListener _payer = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;
    [Inject] private readonly ICameraMovementController _screens = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly Log _log = null!;
    private ChipFlight _flight = view.Add(new ChipFlight());
    private SerialDisposable _turn = new();
    private IGameEvent? _current;
    private IWindow? _prize;
    private bool _isAtWork;
    private bool _isDisposed;

    public ReadOnlyReactiveProperty<bool> LockedByGetCoinsWindow => _lockedByGetCoinsWindow;

    private ViewControllerEventProgress Bar => view.SlotGameSkin.EventProgress;

    private bool HasNews => FindNews() is not null || FindReward() is not null;

    // The next spin doesn't wait for chips that only fly to a tournament's icon.
    private bool HoldsNextSpin => (_current is not null && IsBehind(_current)) || FindReward() is not null;

    public void Construct()
    {
        _events.ActiveGameEvents.Follow(
            game =>
            {
                // What was collected without the machine doesn't fly afterwards.
                ShowAtOnce(game);
                ChooseEvent();
                game.Progress.Subscribe(progress =>
                {
                    if (!IsBehind(game))
                    {
                        // Chips were taken away.
                        FindBar(game)?.Show(progress);
                    }

                    TellNews();
                }).AddTo(_disposables);
            },
            _ => ChooseEvent()).AddTo(_disposables);
        _eventsService.Rewards.Follow(_ => TellNews()).AddTo(_disposables);
        _tutorials.TutorialIsActiveChangeEvent += LetLessonSpin;
    }

    public void Dispose()
    {
        _isDisposed = true;
        _tutorials.TutorialIsActiveChangeEvent -= LetLessonSpin;
        _disposables.Dispose();
        _lockedByGetCoinsWindow.Dispose();

        // A prize that still waits behind another window would open in the next player's game.
        _prize?.Canvas.Destroy();
    }

    private void ChooseEvent()
    {
        var chosen = _events.ActiveGameEvents.FirstOrDefault(static game =>
            game is { IsTournament: false, Model.ShowBar: true } && GameEventIconRecord.Of(game.Id) is not null);
        if (chosen == _current)
        {
            return;
        }

        if (_current is not null)
        {
            // The chips of an event that is over vanish, and its prize is paid without its window.
            _flight.Destroy();
            _flight = view.Add(new ChipFlight());
            if (_prize?.WindowId == GameEventIconRecord.Of(_current.Id)!.RewardWindowId)
            {
                _prize.Close(immediately: true);
            }
        }

        _current = chosen;
        Bar.Hang(chosen is null ? null : GameEventIconRecord.Of(chosen.Id));
        if (chosen is not null)
        {
            ShowAtOnce(chosen);
        }
    }

    private void TellNews()
    {
        if (!_isAtWork && HasNews)
        {
            TellAll().Forget();
        }
        else if (HoldsNextSpin)
        {
            LockMachine();
        }
    }

    private async Task TellAll()
    {
        _isAtWork = true;
        try
        {
            while (!_isDisposed && HasNews)
            {
                LockMachine();
                using var turn = _turn = new()
                {
                    Disposable = await _turns.Take(
                        Turn.Prize, () => _isDisposed || _screens.CurrentSectorName == ChunksSettings.SlotGame),
                };
                if (!_isDisposed && FindNews() is { } game)
                {
                    await CatchUp(game);
                }
                else if (!_isDisposed && FindReward() is { } reward)
                {
                    var paid = await HandOver(reward);
                    await paid;
                }
            }
        }
        finally
        {
            _isAtWork = false;
            LockMachine();
        }
    }

    private void LetLessonSpin(ITutorialManager tutorials, bool isActive) => LockMachine();

    // Lessons go first: one may ask for a spin, so the machine isn't locked meanwhile.
    private void LockMachine()
    {
        if (!_isDisposed)
        {
            _lockedByGetCoinsWindow.Value = _isAtWork && !_tutorials.TutorialIsActive;
        }
    }

    private async Task CatchUp(IGameEvent game)
    {
        long collected = game.Progress.CurrentValue.CollectedChips;
        var paid = Task.CompletedTask;
        for (bool isFirst = true; !_isDisposed && game.SeenChips < collected && FindBar(game) is { } place; isFirst = false)
        {
            var bar = GameEventProgress.At(game.Model, game.SeenChips);
            long gain = collected - game.SeenChips;
            if (bar.MissingChips > 0)
            {
                gain = Math.Min(gain, bar.MissingChips);
            }
            else if (!game.IsTournament || !isFirst)
            {
                // Only in a tournament, chips count after the last mark as well, for the player's place.
                game.SeenChips = collected;
                break;
            }

            await Fill(place, bar, gain, isFirst);
            game.SeenChips += gain;
            if (game.IsTournament && isFirst)
            {
                // Chips that have come while these flew count, but don't fly any more.
                collected = game.Progress.CurrentValue.CollectedChips;
            }

            if (gain != bar.MissingChips)
            {
                ShowNext(game, bar);
            }
            else if (await AwaitReward(bar.CurrentSteps[^1].RewardId) is { } reward)
            {
                if (_screens.HasLeft(ChunksSettings.SlotGame) || !_turns.IsTaken)
                {
                    // The player has gone elsewhere while the chips flew, or may have begun to spin. The prize waits in the list of rewards
                    // for a turn of its own.
                    ShowNext(game, bar);
                    continue;
                }

                await paid;
                var icon = place.RewardIcon;
                var handOver = HandOver(reward);

                // The icon has become the prize in the window. When that has gone, the next one grows here, and what is left over fills
                // the next bar, also while the server still pays. The next prize waits for this one's chest.
                icon.Enabled &= _prize is null;
                paid = await handOver;
                await AsyncHelper.WaitUntilAsync(() => _prize is not { Canvas.Exists: true }, CheckMilliseconds);
                ShowNext(game, bar);
            }
            else if (!_isDisposed)
            {
                _log.Error(game.IsTournament
                    ? "When step is completed user must received the reward."
                    : "RewardWindow has no expected reward.");
                ShowNext(game, bar);
            }
        }

        if (!_isDisposed && FindBar(game) is { } shown)
        {
            await shown.Rest();
        }

        await paid;
    }

    private void ShowAtOnce(IGameEvent game)
    {
        game.SeenChips = game.Progress.CurrentValue.CollectedChips;
        FindBar(game)?.Show(game.Progress.CurrentValue);
    }

    private void ShowNext(IGameEvent game, GameEventProgress before)
    {
        var next = GameEventProgress.At(game.Model, game.SeenChips);
        if (_isDisposed || FindBar(game) is not { } place)
        {
            return;
        }

        if (next.NextStep is { } step && step != before.NextStep)
        {
            _log.Info($"[GameEventsManager]: Changing currentStepReward to {step.RewardId}");
        }

        place.Show(next);
    }

    private void LogPrizes(Reward? taken = null)
    {
        bool isAwaited = _eventsService.Rewards.Any(reward => reward != taken && !reward.IsClaimed && FindEvent(reward.Id) is not null);
        _log.Info("<color=orange>[GameEventCoinsProcessor]:</color> " + (isAwaited
            ? "<color=red>Expected some more...</color>"
            : "<color=green>Not expected anymore.</color>"));
    }

    // What is left over from a full bar needs no second flight.
    private async Task Fill(IEventBar place, GameEventProgress bar, long gain, bool flies)
    {
        if (flies)
        {
            if (!HoldsNextSpin)
            {
                // Windows still wait for these chips, but spins don't.
                _turn.Disposable = _turns.Hold();
                _lockedByGetCoinsWindow.Value = false;
            }

            await place.Receive(_flight, bar, gain);
            LogPrizes();
        }
        else
        {
            await place.CountUp(bar, gain);
        }
    }

    // The server writes the reward right after the chips.
    private async Task<Reward?> AwaitReward(string id)
    {
        var end = _loop.RealTime.GetUtcNow() + LongestWaitForReward;
        await AsyncHelper.WaitUntilAsync(
            () => _isDisposed || FindReward(id) is not null || _loop.RealTime.GetUtcNow() > end, CheckMilliseconds);
        return FindReward(id);
    }

    /// <summary>A prize that was won and not taken yet, also one of an event that is over.</summary>
    private Reward? FindReward(string? id = null) =>
        _eventsService.Rewards.FirstOrDefault(reward =>
            !reward.IsClaimed && (id is null ? FindEvent(reward.Id) is not null : reward.Id == id));

    // The event pays the reward for one of its steps, or for a place in its tournament.
    private GameEventModel? FindEvent(string rewardId)
    {
        string? tournament = FindTournament(rewardId)?.GameEventId;
        return _events.GameEventsSettings.FirstOrDefault(game =>
            GameEventIconRecord.Of(game.Id) is not null && (game.Id == tournament || game.Steps.Any(step => step.RewardId == rewardId)));
    }

    private TournamentModel? FindTournament(string rewardId) =>
        _tournaments.TournamentsSettings.FirstOrDefault(tournament => tournament.RewardIds.Contains(rewardId));

    /// <summary>
    /// An event with chips that the player hasn't seen arrive yet. The one whose chips hold the next spin back goes first.
    /// </summary>
    private IGameEvent? FindNews() => _events.ActiveGameEvents.Where(game => IsBehind(game) && FindBar(game) is not null)
        .MinBy(static game => game.IsTournament);

    private static bool IsBehind(IGameEvent game) => game.SeenChips < game.Progress.CurrentValue.CollectedChips;

    private IEventBar? FindBar(IGameEvent? game) => game is null ? null
        : game == _current ? Bar
        : view.FindAll<TournamentEventIconProgress>().FirstOrDefault(icon => icon.GameEvent == game);

    /// <summary>
    /// Shows a prize, unless its event is over; done when the player has taken it. The task inside is done when it is paid.
    /// </summary>
    private async Task<Task> HandOver(Reward reward)
    {
        _prize = CreateWindow(reward);
        if (_prize is null)
        {
            return Pay(reward, Task.CompletedTask);
        }

        _turn.Disposable = _turns.TakeNow();
        var taken = _windows.Show(_prize, isUnique: true).Closed();

        // A player who looks elsewhere gets the prize all the same, but not that of a tournament.
        string game = FindEvent(reward.Id)!.Id;
        bool waits = _tournaments.TournamentsSettings.Any(tournament => tournament.GameEventId == game);
        await (waits ? taken : Task.WhenAny(taken, Task.Delay(LongestWaitForPlayer, _loop.RealTime)));
        var paid = Pay(reward, taken);
        await taken;
        LogPrizes(taken: reward);
        if (!_isDisposed && reward.GetResources().ContainsKey(ResourceType.Coins))
        {
            view.CoinsSystem.Play(CoinsTime);
        }

        return paid;
    }

    // The balances rise when the player can see it.
    private async Task Pay(Reward reward, Task taken)
    {
        // If the machine's screen is gone, the reward stays unclaimed and comes again.
        if (_isDisposed)
        {
            return;
        }

        // One that has left the list was claimed elsewhere.
        if (!_eventsService.Rewards.Contains(reward))
        {
            _sync.SyncAll();
            return;
        }

        if (!await _eventsService.GetReward(reward.Id))
        {
            _log.Error($"Failed to get reward {reward.Id}.");
            return;
        }

        await taken;
        await _payer.ApplyReward(reward);
    }

    private IWindow? CreateWindow(Reward reward)
    {
        RewardItem[] goods = [.. reward.GetResources().Select(static resource => new RewardItem(resource.Key, resource.Value))];
        if (goods.Length == 0)
        {
            _log.Error("There is no resources in expected reward.");
            return null;
        }

        var model = FindEvent(reward.Id)!;
        var bar = FindBar(_events.ActiveGameEvents.FirstOrDefault(game => game.Id == model.Id));
        if (FindTournament(reward.Id) is { } race)
        {
            return new PowerTournamentFullRewardWindow(
                race.RewardIds.ToList().IndexOf(reward.Id) + 1,
                goods,
                isSplendid: bar is not TournamentEventIconProgress { Prize.Enabled: true },
                FindOrigin(bar));
        }

        return bar is null ? null : new GameEventRewardWindow(GameEventIconRecord.Of(model.Id)!, goods[0], FindOrigin(bar));
    }

    // The prize grows out of the event's bar, if that still hangs there.
    private static Func<Vector2>? FindOrigin(IEventBar? bar) =>
        bar?.RewardIcon is { IsOn: true } icon ? () => icon.ToWindow(icon.Rectangle.Center) : null;
}
