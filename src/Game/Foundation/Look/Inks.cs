using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Look;

/// <summary>Colours that code uses in many places. Others stand where they are used, or are part of pictures.</summary>
public static class Inks
{
    /// <summary>Every outline.</summary>
    public static readonly Color Ink = new(0x2B, 0x14, 0x38);

    /// <summary>Text on paper.</summary>
    public static readonly Color Paper = new(0x5B, 0x24, 0x68);

    /// <summary>Sums on paper.</summary>
    public static readonly Color Sum = new(0xB0, 0x48, 0x0A);

    /// <summary>What the player did wrong, on paper.</summary>
    public static readonly Color Mistake = new(0xC2, 0x1F, 0x3A);

    /// <summary>What lies over the screen behind a window.</summary>
    public static readonly Color Dim = new(0x18, 0x0B, 0x3C, 0xCC);

    /// <summary>Clouds behind the nearest ones, which are white.</summary>
    public static readonly Color CloudBehind = new(0xE6, 0xDC, 0xFA);

    public static readonly Color CloudFar = new(0xCB, 0xBC, 0xF2);

    public static readonly Color CloudFarthest = new(0x9C, 0x86, 0xD8);
}
