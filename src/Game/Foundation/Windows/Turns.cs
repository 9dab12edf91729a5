using HoardQuest.Engine.Loop;
using R3;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>What opens without being asked for. Of those that wait, the first in this order goes first.</summary>
public enum Turn
{
    /// <summary>The chest of a present that the player has already accepted. No other prize may come between the two.</summary>
    Chest,

    /// <summary>What the player has won, with its chest. It comes between two spins of a series, too.</summary>
    Prize,

    /// <summary>The windows of a start, and those that help a player without energy.</summary>
    Greeting,
    Lesson,
    Calendar,
    News,
    Offer,
}

/// <summary>
/// Says whose turn it is to open something by itself: one after the other, and only when the player has a moment. What the player asks for
/// needs no turn, and neither does what has failed.
/// </summary>
public sealed class Turns(GameLoop loop) : IDisposable
{
    // A short pause between two windows that belong together must not count as a free moment.
    private static readonly TimeSpan Moment = TimeSpan.FromSeconds(0.25);

    // The next turn begins while the last window of the one before still leaves, so that the screen stays dark between them.
    private static readonly TimeSpan MomentAfterTurn = TimeSpan.FromSeconds(0.05);

    private readonly SerialDisposable _moment = new();

    // For each hold, the first turn that it keeps waiting.
    private readonly List<Turn> _holds = [];
    private readonly List<Claim> _claims = [];
    private bool _isQuiet = true;
    private int _taken;

    /// <summary>Whether a turn is taken. Then the player hasn't asked for what opens now.</summary>
    public bool IsTaken => _taken > 0;

    /// <summary>Whether nothing goes on that this turn has to wait for.</summary>
    public bool IsFree(Turn turn) => _isQuiet && _holds.TrueForAll(first => turn < first);

    /// <summary>Whether somebody waits for this turn or one that goes before it.</summary>
    public bool IsAwaited(Turn turn) => _claims.Exists(claim => claim.Turn <= turn && claim.IsPossible?.Invoke() != false);

    /// <summary>Done when it is the caller's turn, which ends when the result is disposed. Windows that belong together share it.</summary>
    /// <param name="turn">Decides who goes first of those who wait.</param>
    /// <param name="isPossible">Whether the player is in a place where the window can open. Until then, others go first.</param>
    public Task<IDisposable> Take(Turn turn, Func<bool>? isPossible = null)
    {
        Claim claim = new(turn, isPossible);
        _claims.Add(claim);
        if (_isQuiet)
        {
            Change();
        }

        return claim.Begun.Task;
    }

    /// <summary>Takes a turn without waiting, for what follows from something that the player has just seen.</summary>
    public IDisposable TakeNow()
    {
        // The hold is disposed before the count falls, so that Change() still sees a turn and waits only the shorter pause after it.
        _taken++;
        return Disposable.Combine(Hold(), Disposable.Create(() => _taken--));
    }

    /// <summary>Keeps this turn and all that come after it waiting, until the hold is disposed.</summary>
    public IDisposable Hold(Turn first = default)
    {
        _holds.Add(first);
        Change();
        return Disposable.Create(() =>
        {
            _holds.Remove(first);
            Change();
        });
    }

    /// <summary>Keeps this turn and all that come after it waiting while something goes on.</summary>
    public IDisposable HoldWhile(Observable<bool> isGoingOn, Turn first = default)
    {
        SerialDisposable hold = new();
        var watch = isGoingOn.DistinctUntilChanged().Subscribe(isOn => hold.Disposable = isOn ? Hold(first) : Disposable.Empty);
        return Disposable.Combine(watch, hold);
    }

    /// <summary>Keeps this turn and all that come after it waiting for some time.</summary>
    public void Rest(TimeSpan time, Turn first)
    {
        var hold = Hold(first);
        Observable.Timer(time, loop.RealTime).Subscribe(_ => hold.Dispose());
    }

    public void Dispose() => _moment.Dispose();

    private void Change()
    {
        _isQuiet = false;

        // The timer repeats, since nobody tells when a claim has become possible.
        _moment.Disposable = Observable.Timer(IsTaken ? MomentAfterTurn : Moment, Moment, loop.RealTime).Subscribe(_ => LetNextIn());
    }

    private void LetNextIn()
    {
        _isQuiet = true;
        if (_claims.Where(claim => IsFree(claim.Turn) && claim.IsPossible?.Invoke() != false).MinBy(static claim => claim.Turn) is { } next)
        {
            _claims.Remove(next);
            next.Begun.SetResult(TakeNow());
        }
        else if (_claims.Count == 0)
        {
            _moment.Disposable = null;
        }
    }

    private sealed record Claim(Turn Turn, Func<bool>? IsPossible)
    {
        public TaskCompletionSource<IDisposable> Begun { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
    }
}
