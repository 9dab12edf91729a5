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

    /// <summary>The size of the picture's margins.</summary>
    public float Unit { get; init; } = 1;

    /// <summary>The size of a button that isn't given one.</summary>
    public float Width { get; init; } = float.NaN;

    public float Height { get; init; } = float.NaN;

    /// <summary>What a click sounds like, for whoever listens.</summary>
    public string? Sound { get; init; }
}

/// <summary>Lets clicks be heard.</summary>
public interface IClickSound
{
    void Click(string sound);
}
