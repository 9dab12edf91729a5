using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Touch;

/// <summary>
/// The player's finger: the left mouse button, with the right one beside it. Each press goes to the topmost node that
/// takes touches, and that node keeps the finger until the release, unless a node round it takes over a drag. The
/// second half of a double click is for the same node as the first, or for nobody.
/// </summary>
public sealed class Touches(Stage stage)
{
    /// <summary>The units that count as an inch, whatever the size of the screen.</summary>
    public const float Inch = 400;

    /// <summary>A finger that moves no further than this still clicks.</summary>
    public const float ClickTolerance = 0.02f * Inch;

    /// <summary>
    /// Two presses within so many seconds are a double click, as on most desktops: the second was on its way before the player could see
    /// what the first one has changed.
    /// </summary>
    public const double DoubleClickTime = 0.5;

    /// <summary>How far the mouse may slip between the two presses of a double click, and during the first.</summary>
    public const float DoubleClickTolerance = 0.1f * Inch;

    private readonly Mouse _mouse = new();
    private readonly List<Node> _hits = [];
    private readonly List<int> _locks = [];
    private Vector2 _start;
    private Node? _target;
    private Node? _last;
    private Vector2 _lastPlace;
    private double _lastEnded = double.NegativeInfinity;
    private bool _isAnswered;
    private bool _strayed;
    private bool _isDragged;
    private int _locksTaken;

    public Finger Left => _mouse.Left;

    public Finger Right => _mouse.Right;

    /// <summary>Where the pointer is, pressed or not.</summary>
    public Vector2 Position => _mouse.Position;

    /// <summary>How many steps the mouse's wheel has turned in this frame, away from the player if above 0.</summary>
    public float Wheel => _mouse.Wheel;

    public bool IsLocked => _locks.Count > 0;

    /// <summary>The node that has the finger.</summary>
    public Node? Target => _target;

    /// <summary>Whether the last press was dropped, as the second half of a double click on something else.</summary>
    public bool IsEcho { get; private set; }

    /// <summary>Withholds touches from all that obeys locks, until <see cref="Unlock"/> is called with the returned number.</summary>
    public int Lock()
    {
        _locks.Add(++_locksTaken);
        return _locksTaken;
    }

    public void Unlock(int number) => _locks.Remove(number);

    public void Press(Vector2 position, MouseButton button = MouseButton.Left) => _mouse.Press(position, button);

    public void Release(Vector2 position, MouseButton button = MouseButton.Left) => _mouse.Release(position, button);

    public void Move(Vector2 position) => _mouse.Position = position;

    public void Turn(float steps) => _mouse.Turn(steps);

    /// <summary>All nodes that take touches at a point of the window, topmost first. The list is used again by the next call.</summary>
    public IReadOnlyList<Node> HitsAt(Vector2 position)
    {
        _hits.Clear();
        stage.Hit(position, _hits);
        return _hits;
    }

    /// <summary>The present press leads to no click any more: it has become something else.</summary>
    public void Cancel() => End(TouchPhase.Cancelled);

    /// <summary>Ends all presses when the window is minimised or loses the focus, since their releases may never be reported.</summary>
    public void LetGo()
    {
        Cancel();
        Release(Position);
        Release(Position, MouseButton.Right);
    }

    internal void Read()
    {
        _mouse.Read();
        Dispatch();
        if (Wheel != 0 && _target is null)
        {
            OfferWheel();
        }
    }

    private void Dispatch()
    {
        if (Left.Pressed)
        {
            Begin();
        }
        else if (_target is { IsOn: false })
        {
            End(TouchPhase.Cancelled);
        }
        else if (Left.Released)
        {
            End(TouchPhase.Released);
        }
        else if (Left.Held && Left.Delta != Vector2.Zero)
        {
            Drag();
        }
    }

    private void Begin()
    {
        var target = TargetAt(Position);
        for (var node = target; node is not null; node = node.Parent)
        {
            target = node.CatchesPress ? node : target;
        }

        IsEcho = IsDoubleClick() && target != _last;
        if (IsEcho)
        {
            // A dropped press doesn't start the time again, so a player who goes on pressing soon gets through.
            return;
        }

        // A press that stops a list is no first half of a double click, so the player can drag the list on immediately.
        bool isAnswered = target is { AnswersTouch: true, CatchesPress: false };
        (_start, _strayed, _isDragged, _target, _isAnswered) = (Position, false, false, target, isAnswered);
        Send(TouchPhase.Pressed);
    }

    private bool IsDoubleClick() => GameLoop.Current.RealTime.Seconds - _lastEnded < DoubleClickTime && IsAtLastPlace();

    private bool IsAtLastPlace() => (Position - _lastPlace).Length() <= DoubleClickTolerance;

    private void Drag()
    {
        _strayed |= (Position - _start).Length() > ClickTolerance;
        if (_strayed && !_isDragged)
        {
            OfferDrag();
        }

        Send(TouchPhase.Moved);
    }

    private void OfferDrag()
    {
        for (var node = _target; node is not null; node = node.Parent)
        {
            if (!node.TakesDrag(Position - _start))
            {
                continue;
            }

            _isDragged = true;
            if (node == _target)
            {
                return;
            }

            Send(TouchPhase.Cancelled);
            _target = node;
            Send(TouchPhase.Pressed);
            return;
        }
    }

    private void OfferWheel()
    {
        var node = Topmost(HitsAt(Position));
        while (node is not null && !node.TakesWheel(Wheel))
        {
            node = node.Parent;
        }
    }

    private void End(TouchPhase phase)
    {
        // The first half of a double click is a press that may have changed something, and never a swipe.
        if (_isAnswered && !_isDragged && (Position - _start).Length() <= DoubleClickTolerance)
        {
            (_last, _lastPlace, _lastEnded) = (_target, _start, GameLoop.Current.RealTime.Seconds);
        }

        Send(phase);
        (_target, _isAnswered) = (null, false);
    }

    private void Send(TouchPhase phase)
    {
        if (_target is not { Exists: true } target)
        {
            return;
        }

        bool isClick = phase == TouchPhase.Released && !_strayed && (Position - _start).Length() <= ClickTolerance;
        // If what a click sets off fails, later touches must still work.
        try
        {
            target.Touched(new TouchEvent(phase, Position, _start, Left.Delta, isClick));
        }
        catch (Exception problem)
        {
            GameLoop.Current.Report(problem);
        }
    }

    // While the camera moves, a press goes to what will be at this place when the camera rests. If nothing there answers, it goes to what
    // is seen there now, if that stays in the window. A second press on the same place never does: the player isn't aiming at anything
    // that moves.
    private Node? TargetAt(Vector2 position)
    {
        var target = Topmost(HitsAt(position));
        if (target is { AnswersTouch: true } || stage.Scene is not { Camera: { Goal: not null } camera } || IsAtLastPlace())
        {
            return target;
        }

        _hits.Clear();
        stage.Hit(position, camera.View, _hits);
        return Topmost(_hits) is { AnswersTouch: true } seen && stage.WillShow(seen) ? seen : target;
    }

    private Node? Topmost(IReadOnlyList<Node> hits)
    {
        bool isBlocked = false;
        foreach (var hit in hits)
        {
            if (isBlocked && !hit.IsUsableUnderBlockers())
            {
                continue;
            }

            if (hit is Blocker)
            {
                isBlocked = true;
            }
            else
            {
                return IsLocked && hit.ObeysLocks ? null : hit;
            }
        }

        return null;
    }
}
