using HoardQuest.Engine.Drawing;

namespace HoardQuest.Game.TutorialPages;

/// <summary>How a step of a lesson is shown, where it isn't as usual.</summary>
public sealed record LessonLook
{
    /// <summary>How far below the screen's upper edge the bubble begins. If null, the bubble stands clear of what it is about.</summary>
    public float? Top { get; init; }

    /// <summary>How far above her usual place the pathfinder stands, so that something below her stays in sight.</summary>
    public float Rise { get; init; }

    /// <summary>Whether the pathfinder looks out of a round frame, as on the bright map.</summary>
    public bool IsFramed { get; init; }

    /// <summary>The pathfinder's mood. If null, she waves and looks up.</summary>
    public PictureId? Mood { get; init; }

    /// <summary>Whether the screen grows dark round the control that the player is to use.</summary>
    public bool Dims { get; init; } = true;

    /// <summary>Seconds in which the screen grows dark. If null, it does so together with the words.</summary>
    public float? DimTime { get; init; }

    /// <summary>Whether a hand shows where to tap.</summary>
    public bool HasHand { get; init; } = true;

    /// <summary>How the hand points at the control. If null, it comes from a side where there is room for it.</summary>
    public HandPlace? Hand { get; init; }

    /// <summary>
    /// Whether the hand appears where the last one was, moves on to the control, which may be far away, and leaves it there.
    /// </summary>
    public bool HandMoves { get; init; }

    /// <summary>What the hand waits for before it appears, so that the player sees something else first.</summary>
    public Task? HandAfter { get; init; }

    /// <summary>Whether the control can be used only once hand and words have appeared. Most can be used at once.</summary>
    public bool IsSeenFirst { get; init; }
}
