using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;

namespace HoardQuest.Engine.Widgets;

/// <summary>What a kind of button looks and sounds like.</summary>
public sealed record ButtonStyle(PictureId Normal, PictureId Pressed, PictureId Disabled)
{
    public FontStyle Font { get; init; } = new() { Size = 56 };

    /// <summary>How far the face sinks under a finger, in pixels of the picture.</summary>
    public float Sinks { get; init; } = 10;

    /// <summary>How far the middle of the face lies above the middle of the picture.</summary>
    public float FaceIsHigher { get; init; } = 12;

    /// <summary>The scale of the picture's margins; 1 is as they were drawn.</summary>
    public float Unit { get; init; } = 1;

    /// <summary>The size of a button that isn't given one.</summary>
    public float Width { get; init; } = float.NaN;

    public float Height { get; init; } = float.NaN;

    /// <summary>The name of the sound that <see cref="IClickSound"/> plays for a click; null for none.</summary>
    public string? Sound { get; init; }
}

/// <summary>Plays the sounds of clicks.</summary>
public interface IClickSound
{
    void Click(string sound);
}
