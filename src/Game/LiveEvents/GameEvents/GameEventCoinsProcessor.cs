using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Tutorials;
using R3;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>
/// Brings new chips to the bar on the slot machine and to the icons of tournaments while the player is there, and has each bar that they
/// fill pay its prize. The next spin waits for both, but not for chips that only fly to an icon.
/// </summary>
public sealed class GameEventCoinsProcessor(GameEventsController controller) : IGameEventCoinsProcessor, IDisposable
{
    // The chips have flown meanwhile. A prize that isn't there by then was taken on another computer, or opens when it comes.
    private static readonly TimeSpan LongestWaitForReward = TimeSpan.FromSeconds(0.5);

    private readonly ReactiveProperty<bool> _lockedByGetCoinsWindow = new(false);
    private readonly CompositeDisposable _disposables = [];
    [Inject] private readonly IGameEventsManager _events = null!;
    [Inject] private readonly IEventsService _eventsService = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;
    [Inject] private readonly ICameraMovementController _screens = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly Log _log = null!;
    private bool _isAtWork;
    private bool _isLockDue;

    public ReadOnlyReactiveProperty<bool> LockedByGetCoinsWindow => _lockedByGetCoinsWindow;

    private bool HasNews => FindNews() is not null || controller.HasPrizes;

    private bool HoldsNextSpin => FindNews() is { IsTournament: false } || controller.HasPrizes;

    public void Construct()
    {
        _events.ActiveGameEvents.Follow(game =>
        {
            // What was collected without the machine doesn't fly afterwards.
            game.SeenChips = game.Progress.CurrentValue.CollectedChips;
            game.Progress.Subscribe(_ =>
            {
                if (!game.HasNewChips)
                {
                    // Chips were taken away.
                    controller.ShowNext(game).Forget();
                }

                TellNews();
            }).AddTo(_disposables);
        }).AddTo(_disposables);
        _eventsService.Rewards.Follow(_ => TellNews()).AddTo(_disposables);
        _tutorials.TutorialIsActiveChangeEvent += LetLessonSpin;
    }

    public void Dispose()
    {
        _tutorials.TutorialIsActiveChangeEvent -= LetLessonSpin;
        _disposables.Dispose();
        _lockedByGetCoinsWindow.Dispose();
    }

    /// <summary>An event with chips that the player hasn't seen arrive yet. One whose chips hold the next spin back goes first.</summary>
    private IGameEvent? FindNews() => _events.ActiveGameEvents.Where(game => game.HasNewChips && controller.FindBar(game) is not null)
        .MinBy(static game => game.IsTournament);

    private void TellNews()
    {
        if (!_isAtWork && HasNews)
        {
            TellAll().Forget();
        }
        else if (HoldsNextSpin)
        {
            LockMachine(true);
        }
    }

    // Each bar and each prize has a turn of its own, so that neither comes while the reels roll or the player is elsewhere.
    private async Task TellAll()
    {
        _isAtWork = true;
        try
        {
            while (!_disposables.IsDisposed && HasNews)
            {
                LockMachine(true);
                using SerialDisposable turn = new()
                {
                    Disposable = await _turns.Take(
                        Turn.Prize, () => _disposables.IsDisposed || _screens.CurrentSectorName == ChunksSettings.SlotGame),
                };
                if (_disposables.IsDisposed)
                {
                    return;
                }

                if (controller.FindPrize() is { } prize)
                {
                    await controller.HandOver(prize);
                }
                else if (FindNews() is { } game)
                {
                    if (!HoldsNextSpin)
                    {
                        // Windows still wait for these chips, but spins don't.
                        turn.Disposable = _turns.Hold();
                        LockMachine(false);
                    }

                    await Bring(game, controller.FindBar(game)!);
                }
                else
                {
                    // The prize of a full bar was taken on another computer while the player was elsewhere.
                    await Task.WhenAll(_events.ActiveGameEvents.Select(controller.ShowNext));
                }
            }
        }
        finally
        {
            _isAtWork = false;
            LockMachine(false);
        }
    }

    private void LetLessonSpin(ITutorialManager tutorials, bool isActive) => LockMachine(_isLockDue);

    // Lessons go first: one may ask for a spin, so the machine isn't locked meanwhile.
    private void LockMachine(bool isDue)
    {
        _isLockDue = isDue;
        if (!_disposables.IsDisposed)
        {
            _lockedByGetCoinsWindow.Value = isDue && !_tutorials.TutorialIsActive;
        }
    }

    /// <summary>Brings as many chips as the bar takes.</summary>
    private async Task Bring(IGameEvent game, IEventBar place)
    {
        var bar = GameEventProgress.At(game.Model, game.SeenChips);
        if (game.SeenChips < game.FlownChips)
        {
            await place.CountUp(bar, Gain());
        }
        else
        {
            game.FlownChips = game.Progress.CurrentValue.CollectedChips;
            await place.Receive(controller.Flight, bar, Gain());
            controller.LogPrizes();
            if (game.IsTournament)
            {
                // The player has gone on spinning. Chips that came meanwhile count, but don't fly any more.
                game.FlownChips = game.Progress.CurrentValue.CollectedChips;
            }
        }

        long gain = Gain();
        game.SeenChips += gain;
        if (GameEventProgress.At(game.Model, game.SeenChips).NextStep is { } next && next != bar.NextStep)
        {
            _log.Info($"[GameEventsManager]: Changing currentStepReward to {next.RewardId}");
        }

        if (gain == bar.MissingChips)
        {
            // The server writes the prize right after the chips. When it has been handed over, the next one is shown.
            string prize = bar.CurrentSteps[^1].RewardId;
            var won = await _eventsService.Rewards.Await(reward => reward.Id == prize && !reward.IsClaimed, LongestWaitForReward);
            if (won is not null || _disposables.IsDisposed)
            {
                return;
            }

            _log.Error(game.IsTournament
                ? "When step is completed user must received the reward."
                : "RewardWindow has no expected reward.");
        }

        await controller.ShowNext(game);

        long Gain() => Math.Min(game.FlownChips - game.SeenChips, bar.MissingChips > 0 ? bar.MissingChips : long.MaxValue);
    }
}
