using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Tournaments;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>Chooses the event whose chips the slot machine's bar shows, and hands over the prizes of events and tournaments.</summary>
public sealed class GameEventsController(SlotGameView view) : IDisposable
{
    private const float CoinsTime = 3;

    private static readonly TimeSpan LongestWaitForPlayer = TimeSpan.FromSeconds(10);

    private readonly CompositeDisposable _disposables = [];
    [Inject] private readonly IGameEventsManager _events = null!;
    [Inject] private readonly ITournamentsManager _tournaments = null!;
    [Inject] private readonly IEventsService _eventsService = null!;
    [Inject] private readonly IEventRewardsListener _payer = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly Log _log = null!;
    private IGameEvent? _current;
    private IWindow? _prize;

    /// <summary>Where new chips fly.</summary>
    public ChipFlight Flight { get; private set; } = view.Add(new ChipFlight());

    /// <summary>Whether a prize was won and not taken yet, also one of an event that is over.</summary>
    public bool HasPrizes => Prizes.Any();

    private IEnumerable<Reward> Prizes => _eventsService.Rewards.Where(reward => !reward.IsClaimed && FindEvent(reward.Id) is not null);

    private ViewControllerEventProgress Bar => view.SlotGameSkin.EventProgress;

    public void Construct() => _events.ActiveGameEvents.Follow(_ => ChooseEvent(), _ => ChooseEvent()).AddTo(_disposables);

    public void Dispose()
    {
        _disposables.Dispose();

        // A prize that still waits behind another window would open in the next player's game.
        _prize?.Canvas.Destroy();
    }

    /// <summary>Where an event's chips arrive; null if the machine doesn't show it.</summary>
    public IEventBar? FindBar(IGameEvent? game) => game is null ? null
        : game == _current ? Bar
        : view.FindAll<TournamentEventIconProgress>().FirstOrDefault(icon => icon.GameEvent == game);

    /// <summary>Shows the prize that the next chips go towards; done when the machine may spin.</summary>
    public async Task ShowNext(IGameEvent? game)
    {
        if (!_disposables.IsDisposed && game is not null && FindBar(game) is { } bar)
        {
            bar.Show(GameEventProgress.At(game.Model, game.SeenChips));
            if (!game.HasNewChips)
            {
                // The last bar may be full and take no more.
                game.SeenChips = game.Progress.CurrentValue.CollectedChips;
                await bar.Rest();
            }
        }
    }

    /// <summary>The next prize that is due. Chips that are still on their way come first.</summary>
    public Reward? FindPrize() => Prizes.FirstOrDefault(reward => !_events.ActiveGameEvents.Any(game =>
        game.HasNewChips && FindBar(game) is not null
        && game.Model.Steps.Except(game.Model.StepsReached(game.SeenChips)).Any(step => step.RewardId == reward.Id)));

    /// <summary>Hands over a prize; done when it is paid. It has no window if its event is over.</summary>
    public async Task HandOver(Reward reward)
    {
        string id = FindEvent(reward.Id)!.Id;
        var game = _events.ActiveGameEvents.FirstOrDefault(game => game.Id == id);
        var bar = FindBar(game);
        _prize = CreateWindow(reward, GameEventIconRecord.Of(id)!, bar);
        var taken = _prize is null ? Task.CompletedTask : _windows.Show(_prize, isUnique: true).Closed();
        if (bar?.RewardIcon is { } icon && icon != bar)
        {
            // It has become the prize in the window.
            icon.Enabled &= _prize is null;
        }

        // A player who looks elsewhere gets the prize all the same, but not that of a tournament.
        bool waits = _tournaments.TournamentsSettings.Any(tournament => tournament.GameEventId == id);
        await (waits ? taken : Task.WhenAny(taken, Task.Delay(LongestWaitForPlayer, _loop.RealTime)));
        var paid = Pay(reward, taken);
        await taken;
        LogPrizes();
        if (!_disposables.IsDisposed && _prize is not null && reward.GetResources().ContainsKey(ResourceType.Coins))
        {
            view.CoinsSystem.Play(CoinsTime);
        }

        // The next prize grows when this one has gone, also while the server still pays.
        await _prize.Gone();
        await ShowNext(game);
        await paid;
    }

    public void LogPrizes() => _log.Info("<color=orange>[GameEventCoinsProcessor]:</color> " + (HasPrizes
        ? "<color=red>Expected some more...</color>"
        : "<color=green>Not expected anymore.</color>"));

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
            Flight.Destroy();
            Flight = view.Add(new ChipFlight());
            if (_prize?.WindowId == GameEventIconRecord.Of(_current.Id)!.RewardWindowId)
            {
                _prize.Close(immediately: true);
            }
        }

        _current = chosen;
        Bar.Hang(chosen is null ? null : GameEventIconRecord.Of(chosen.Id));
        if (chosen is not null)
        {
            // What was collected without the bar doesn't fly afterwards.
            chosen.SeenChips = chosen.Progress.CurrentValue.CollectedChips;
            Bar.Show(chosen.Progress.CurrentValue);
        }
    }

    // The event pays the reward for one of its steps, or for a place in its tournament.
    private GameEventModel? FindEvent(string rewardId)
    {
        string? tournament = FindTournament(rewardId)?.GameEventId;
        return _events.GameEventsSettings.FirstOrDefault(game =>
            GameEventIconRecord.Of(game.Id) is not null && (game.Id == tournament || game.Steps.Any(step => step.RewardId == rewardId)));
    }

    private TournamentModel? FindTournament(string rewardId) =>
        _tournaments.TournamentsSettings.FirstOrDefault(tournament => tournament.RewardIds.Contains(rewardId));

    // The balances rise when the player can see it.
    private async Task Pay(Reward reward, Task taken)
    {
        // If the machine's screen is gone, the reward stays unclaimed and comes again.
        if (_disposables.IsDisposed)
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

    private IWindow? CreateWindow(Reward reward, GameEventIconRecord look, IEventBar? bar)
    {
        var goods = reward.GetResources().ToGoods();
        if (goods.Length == 0)
        {
            _log.Error("There is no resources in expected reward.");
            return null;
        }

        // The prize grows out of the event's bar, if that still hangs there.
        Func<Vector2>? origin = bar?.RewardIcon is { IsOn: true } icon ? () => icon.ToWindow(icon.Rectangle.Center) : null;
        return FindTournament(reward.Id) is { } race
            ? new PowerTournamentFullRewardWindow(
                race.RewardIds.ToList().IndexOf(reward.Id) + 1,
                goods,
                isSplendid: bar is not TournamentEventIconProgress { Prize.Enabled: true },
                origin)
            : bar is null ? null : new GameEventRewardWindow(look, goods[0], origin);
    }
}
