using HoardQuest.Engine.Loop;
using R3;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>What opens without being asked for. Of those that wait, the first in this order goes first.</summary>
public enum Turn
{
    /// <summary>What the player has won, with its chest. It comes between two spins of a series, too.</summary>
    Prize,

    /// <summary>The windows of a start.</summary>
    Greeting,
    Lesson,
    Calendar,
    News,
    Offer,
}

/// <summary>
/// Says whose turn it is to open something by itself: one after the other, and only when the player has a moment. What he asks for himself
/// needs no turn, and neither does what has failed.
/// </summary>
public sealed class Turns(GameLoop loop) : IDisposable
{
    // Between two windows that belong together nothing is open, either, but not for long.
    private static readonly TimeSpan Moment = TimeSpan.FromSeconds(0.25);

    // One turn follows the other while its last window leaves, so that it stays dark between them.
    private static readonly TimeSpan MomentAfterTurn = TimeSpan.FromSeconds(0.05);

    private readonly SerialDisposable _moment = new();

    // For each thing that goes on, the first of those who wait for it.
    private readonly List<Turn> _holds = [];
    private readonly List<Claim> _claims = [];
    private bool _isQuiet = true;
    private int _taken;

    /// <summary>Somebody has his turn: what opens now, the player hasn't asked for.</summary>
    public bool IsTaken => _taken > 0;

    /// <summary>Whether nothing goes on that this turn has to wait for.</summary>
    public bool IsFree(Turn turn) => _isQuiet && _holds.TrueForAll(first => turn < first);

    /// <summary>Done when it is the caller's turn, which lasts until he disposes it. Whatever belongs together is one turn.</summary>
    /// <param name="turn">His place among those who wait.</param>
    /// <param name="isPossible">Whether the player is where it can be shown. As long as he isn't, others go first.</param>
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

    /// <summary>A turn that waits for nobody, since it follows from what the player has just seen.</summary>
    public IDisposable TakeNow()
    {
        // The hold ends first, so that the next one knows that it follows a turn.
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

    /// <summary>The same, for as long as something goes on.</summary>
    public IDisposable HoldWhile(Observable<bool> isGoingOn, Turn first = default)
    {
        SerialDisposable hold = new();
        var watch = isGoingOn.DistinctUntilChanged().Subscribe(isOn => hold.Disposable = isOn ? Hold(first) : Disposable.Empty);
        return Disposable.Combine(watch, hold);
    }

    /// <summary>The same, for some time.</summary>
    public void Rest(TimeSpan time, Turn first)
    {
        var hold = Hold(first);
        Observable.Timer(time, loop.RealTime).Subscribe(_ => hold.Dispose());
    }

    public void Dispose() => _moment.Dispose();

    private void Change()
    {
        _isQuiet = false;

        // Again and again: nobody tells when a claim has become possible.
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
