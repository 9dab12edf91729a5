using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>
/// The part of the wheel that turns, with the prizes on it. A sector's number times 45 degrees brings it under the pointer.
/// </summary>
public sealed class WheelRotor : Node
{
    [Inject] private readonly WheelMotion _settings = null!;
    private WheelTurn? _turn;
    private TaskCompletionSource? _phaseReached;
    private WheelPhase _awaited;
    private int _spokes;

    public WheelRotor()
    {
        Place = (117.6f, 397.6f, 844.8f, 844.8f);
        Children =
        [
            new WheelEliteSwitcher(Pictures.WheelPlate, Pictures.WheelPlateElite) { Anchor = Anchor.Stretch },
            .. WheelSectorViews = [.. Enumerable.Range(0, WheelModel.NumberOfSectors).Select(static item => new WheelSectorView(item))],
        ];
    }

    /// <summary>A spoke has slipped past the pointer.</summary>
    public event Action? SpokePassed;

    public IReadOnlyList<WheelSectorView> WheelSectorViews { get; }

    /// <summary>The one below the pointer.</summary>
    public WheelSectorView Chosen => WheelSectorViews[(int)MathF.Round(Rotation / WheelModel.SectorAngle) % WheelSectorViews.Count];

    /// <summary>Seconds that the present turn has run on at full speed.</summary>
    public float RunningTime => _turn?.RunningTime ?? 0;

    public bool IsTurning => _turn is not null;

    /// <summary>Degrees until the next spoke slips past the pointer.</summary>
    public float WayToSpoke => WheelModel.SectorAngle - Wrap(Rotation + (WheelModel.SectorAngle / 2), WheelModel.SectorAngle);

    /// <summary>Pushes the wheel; done when it has reached its full speed.</summary>
    public Task Push()
    {
        _turn = new WheelTurn(_settings, Rotation);
        _spokes = SpokesAt(Rotation);
        return Reach(WheelPhase.Running);
    }

    /// <summary>Lets the wheel run on until it can come to rest at that angle; done when it begins to slow down.</summary>
    public Task Brake(float angle)
    {
        _turn!.StopAt(angle);
        return Reach(WheelPhase.Stopping);
    }

    /// <summary>Done when the wheel rests.</summary>
    public Task Rest() => IsTurning ? Reach(WheelPhase.Resting) : Task.CompletedTask;

    protected override void Update()
    {
        if (_turn is not { } turn)
        {
            return;
        }

        turn.Advance(GameLoop.Current.Delta);
        Rotation = Wrap(turn.Angle, 360);
        int spokes = SpokesAt(turn.Angle);
        if (spokes != _spokes)
        {
            _spokes = spokes;
            SpokePassed?.Invoke();
        }

        if (turn.Phase >= _awaited)
        {
            Arrive(turn);
        }
    }

    private void Arrive(WheelTurn turn)
    {
        if (turn.Phase == WheelPhase.Resting)
        {
            _turn = null;
        }

        _phaseReached?.TrySetResult();
    }

    private Task Reach(WheelPhase phase)
    {
        _awaited = phase;
        _phaseReached = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        return _phaseReached.Task;
    }

    private static int SpokesAt(float angle) => (int)MathF.Floor((angle / WheelModel.SectorAngle) + 0.5f);

    private static float Wrap(float degrees, float round) => ((degrees % round) + round) % round;
}
