namespace HoardQuest.Engine.Motion;

/// <summary>How a motion speeds up and slows down.</summary>
public enum Ease
{
    /// <summary>The easing of everything that names none.</summary>
    QuadOut,
    Linear,
    QuadIn,
    QuadInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    SineIn,
    SineOut,
    SineInOut,
    ExpoIn,
    ExpoOut,
    ExpoInOut,
    BackIn,
    BackOut,
    BackInOut,
    BounceIn,
    BounceOut,
    BounceInOut,

    /// <summary>There and back within one pass: it ends where it began.</summary>
    Flash,
}
