using HoardQuest.Engine.Drawing;

namespace HoardQuest.Game.TutorialPages;

/// <summary>How a step of a lesson is shown, where it isn't as usual.</summary>
public sealed record LessonLook
{
    /// <summary>Where the pathfinder's bubble begins; otherwise it stands clear of what it is about.</summary>
    public float? Top { get; init; }

    /// <summary>How far above her usual place beside the bubble she stands, so that something below her stays in sight.</summary>
    public float Rise { get; init; }

    /// <summary>She looks out of a round frame, as on the bright map.</summary>
    public bool IsFramed { get; init; }

    /// <summary>How she feels about it; otherwise she waves, and looks at what is above her.</summary>
    public PictureId? Mood { get; init; }

    /// <summary>The rest of the screen grows dark.</summary>
    public bool Dims { get; init; } = true;

    /// <summary>A hand shows where to tap.</summary>
    public bool HasHand { get; init; } = true;

    /// <summary>Where the hand comes from, if not from where there is room for it.</summary>
    public HandPlace? Hand { get; init; }

    /// <summary>What somebody has to see before the hand comes.</summary>
    public Task? HandAfter { get; init; }

    /// <summary>The bubble can be sent away before the player does what it speaks of. The hand comes then.</summary>
    public bool HasOk { get; init; }
}
