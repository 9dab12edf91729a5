using HoardQuest.Engine.Touch;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App.Grid;

/// <summary>Follows a finger and tells a swipe along one of the axes from everything else that it does.</summary>
internal sealed class Swipe
{
    private const float LeastTravel = 0.025f * Touches.Inch;

    /// <summary>Degrees to each side of an axis.</summary>
    private const float Window = 22.5f;

    private Vector2 _last;
    private Vector2 _full;
    private bool _isLocked;

    /// <summary>Where the finger went down.</summary>
    public Vector2 Start { get; private set; }

    /// <summary>How far the finger is from <see cref="Start"/>.</summary>
    public float Travel => _full.Length();

    /// <summary>Which way the view goes: against the finger, so that the screens follow it.</summary>
    public Vector2 Direction { get; private set; }

    /// <summary>Whatever the finger does is no swipe until <see cref="Begin"/> is called again.</summary>
    public void Lock() => _isLocked = true;

    public void Begin(Vector2 position)
    {
        (Start, _last, _full) = (position, position, default);
        _isLocked = false;
    }

    /// <summary>Whether the finger swipes, as of this frame.</summary>
    public bool Follow(in Finger finger)
    {
        if (_isLocked)
        {
            return false;
        }

        var latest = _last - finger.Position;
        _full = Start - finger.Position;
        _last = finger.Position;
        bool isLong = _full.Length() > LeastTravel;
        bool isFast = latest.Length() > LeastTravel;
        Direction = isLong ? _full : latest;
        bool moves = finger.Held && latest != Vector2.Zero;
        return moves && ((isLong && IsAlongAxis(_full)) || (isFast && IsAlongAxis(latest)));
    }

    private static bool IsAlongAxis(Vector2 delta)
    {
        float angle = MathHelper.ToDegrees(MathF.Atan2(delta.Y, delta.X));
        float off = MathF.Abs(angle) % 90;
        return MathF.Min(off, 90 - off) < Window;
    }
}
