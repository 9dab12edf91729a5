using HoardQuest.Engine.Text;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Look;

/// <summary>The game's type. Sizes are units of the window.</summary>
public static class Fonts
{
    /// <summary>The alphabet of plain numbers.</summary>
    public const string Digits = "0123456789";

    /// <summary>The alphabet of amounts, written in full or shortened.</summary>
    public const string Amounts = Digits + "+-,.kKMBT";

    /// <summary>The spin button and the title of a win.</summary>
    public static readonly FontStyle Spin = new() { Size = 104, BottomColor = new Color(0xFF, 0xE9, 0xB0) };

    /// <summary>The title of a window, on its ribbon.</summary>
    public static readonly FontStyle Title = new() { Size = 76, Capitals = true };

    /// <summary>The main button of a window or screen.</summary>
    public static readonly FontStyle MainButton = new() { Size = 66, Capitals = true };

    public static readonly FontStyle Button = new() { Size = 56 };

    public static readonly FontStyle SmallButton = new() { Size = 44 };

    public static readonly FontStyle Counter = new() { Size = 44 };

    /// <summary>Below round buttons and pictures.</summary>
    public static readonly FontStyle Caption = new() { Size = 32, Capitals = true, HasOutline = false };

    /// <summary>A caption on a background that is light or moves.</summary>
    public static readonly FontStyle CaptionOnPicture = Caption with { HasOutline = true };

    /// <summary>One line at the foot of the loading screen.</summary>
    public static readonly FontStyle Hint = new() { Size = 32, Color = new Color(0xFF, 0xE9, 0xD0), HasOutline = false };

    /// <summary>Headings on paper.</summary>
    public static readonly FontStyle Heading = new() { Size = 46, Color = Inks.Paper, HasOutline = false };

    /// <summary>Sentences on paper.</summary>
    public static readonly FontStyle Body = new()
    {
        Family = FontFamily.Sentence, Size = 34, Color = Inks.Paper, HasOutline = false, LineHeight = 1.35f,
    };

    /// <summary>Sums on paper.</summary>
    public static readonly FontStyle Sum = new() { Size = 46, Color = Inks.Sum, HasOutline = false };
}
