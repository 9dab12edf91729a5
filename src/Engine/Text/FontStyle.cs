using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Text;

public enum FontFamily
{
    /// <summary>For titles, buttons, numbers: everything that is read at a glance.</summary>
    Short,

    /// <summary>For whole sentences.</summary>
    Sentence,
}

/// <summary>How a text looks.</summary>
public sealed record FontStyle
{
    public static readonly Color DefaultInk = new(0x2B, 0x14, 0x38);

    public FontFamily Family { get; init; }

    /// <summary>The size of the em, in units.</summary>
    public float Size { get; init; } = 32;

    public Color Color { get; init; } = Color.White;

    /// <summary>The colour at the baseline, if it is another one than at the top.</summary>
    public Color? BottomColor { get; init; }

    /// <summary>Whether the letters stand on an outline and a shadow of ink.</summary>
    public bool HasOutline { get; init; } = true;

    public Color Ink { get; init; } = DefaultInk;

    public bool Capitals { get; init; }

    /// <summary>From baseline to baseline, as a share of the size.</summary>
    public float LineHeight { get; init; } = 1.2f;
}
