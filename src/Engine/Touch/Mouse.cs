using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Touch;

/// <summary>
/// The mouse as each frame sees it. If a button changes several times between two frames, the next frames show one change each, so that
/// code that looks once a frame also sees short presses and swipes.
/// </summary>
internal sealed class Mouse
{
    // Frames that a press may wait for its turn, long enough for a double click. What waits longer was meant for another picture.
    private const int LongestWait = 3;

    private readonly Queue<Change> _changes = new();
    private Vector2 _seen;
    private float _turned;
    private long _frame;

    public Finger Left { get; private set; }

    public Finger Right { get; private set; }

    /// <summary>Where it is now, pressed or not.</summary>
    public Vector2 Position { get; set; }

    /// <summary>How many steps its wheel has turned in this frame, away from the player if above 0.</summary>
    public float Wheel { get; private set; }

    public void Press(Vector2 position, MouseButton button) => _changes.Enqueue(new(button, true, position, _frame));

    public void Release(Vector2 position, MouseButton button) => _changes.Enqueue(new(button, false, position, _frame));

    public void Turn(float steps) => _turned += steps;

    public void Read()
    {
        bool? left = null, right = null;
        _frame++;
        while (_changes.TryPeek(out var change) && (change.Button == MouseButton.Left ? left : right) is null)
        {
            if (IsOutdated(change))
            {
                _changes.Dequeue();
                continue;
            }

            Position = change.Position;

            // If the mouse has moved before the release, this frame shows the move and the next one the release.
            if (!change.IsDown && (Position - _seen).Length() > Touches.ClickTolerance)
            {
                break;
            }

            _changes.Dequeue();
            if (change.Button == MouseButton.Left)
            {
                left = change.IsDown;
            }
            else
            {
                right = change.IsDown;
            }
        }

        (Wheel, _turned) = (_turned, 0);
        Left = Next(Left, left);
        Right = Next(Right, right);
        _seen = Position;
    }

    // Where a press has been dropped, its release goes with it.
    private bool IsOutdated(in Change change) =>
        change.IsDown
            ? _frame - change.Frame > LongestWait
            : (change.Button == MouseButton.Left ? Left : Right) is { Pressed: false, Held: false };

    private Finger Next(in Finger finger, bool? change)
    {
        bool wasDown = finger.Pressed || finger.Held;
        bool pressed = change == true && !wasDown, released = change == false && wasDown;
        return new Finger(pressed, wasDown && !released, released, Position, pressed ? Vector2.Zero : Position - _seen);
    }

    /// <param name="Frame">The number of the last frame before the change.</param>
    private readonly record struct Change(MouseButton Button, bool IsDown, Vector2 Position, long Frame);
}
