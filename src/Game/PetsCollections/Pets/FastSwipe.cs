using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Touch;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>Tells a fast swipe to one side from everything else that a finger does.</summary>
internal sealed class FastSwipe
{
    /// <summary>In inches; the speed below is in inches a second.</summary>
    private const float LeastTravel = 0.5f;

    private const float LeastSpeed = 6;

    /// <summary>A finger that has rested for more seconds than this before it comes up doesn't swipe.</summary>
    private const float LongestRest = 0.04f;

    /// <summary>Seconds. In a longer frame the finger may have moved for only a part of it, so no more than this is counted.</summary>
    private const float LongestFrame = 0.1f;

    private float _speed;
    private float _lastSpeed;
    private long _lastMove;

    private bool HasRested => GameLoop.Current.RealTime.GetElapsedTime(_lastMove).TotalSeconds - GameLoop.Current.RealDelta > LongestRest;

    /// <returns>-1 when the finger has just swiped to the left, 1 when it was to the right, otherwise 0.</returns>
    public int Follow(in TouchEvent touch)
    {
        if (touch.Phase == TouchPhase.Moved)
        {
            // The finger comes up in the middle of a frame, which then holds only a part of its last movement.
            float speed = Math.Abs(touch.Delta.X) / Touches.Inch / Math.Clamp(GameLoop.Current.RealDelta, 0.001f, LongestFrame);
            _speed = HasRested ? speed : Math.Max(speed, _lastSpeed);
            (_lastSpeed, _lastMove) = (speed, GameLoop.Current.RealTime.GetTimestamp());
        }

        float travel = touch.Travel.X / Touches.Inch;
        bool isSwipe = touch.Phase == TouchPhase.Released && !HasRested && _speed >= LeastSpeed && Math.Abs(travel) >= LeastTravel;
        return isSwipe ? Math.Sign(travel) : 0;
    }
}
