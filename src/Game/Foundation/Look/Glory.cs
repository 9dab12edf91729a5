using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Look;

/// <summary>The colours of a great moment. Each kind has its own, so that it is known before a word is read.</summary>
/// <param name="Sky">The colour that the whole screen takes on.</param>
/// <param name="Light">The colour of the rays. It is added to the sky's and has to be close to it: gold on purple turns brown.</param>
public sealed record Glory(Color Sky, Color Light)
{
    private const float RaysSize = 1900;
    private const float DegreesPerSecond = 12;

    /// <summary>Coins, energy and other prizes.</summary>
    public static readonly Glory Prize = new(new Color(0xC4, 0x1A, 0x84), new Color(0xFF, 0x8C, 0x74));

    /// <summary>A present.</summary>
    public static readonly Glory Gift = new(new Color(0x2A, 0x4C, 0xD0), new Color(0x8C, 0xD2, 0xFF));

    /// <summary>Cards and chests.</summary>
    public static readonly Glory Cards = new(new Color(0x7A, 0x2E, 0xD0), new Color(0xE0, 0x90, 0xFF));

    /// <summary>A battle that is won, or about to begin.</summary>
    public static readonly Glory Battle = new(new Color(0xB4, 0x20, 0x3A), new Color(0xFF, 0x96, 0x3C));

    /// <summary>A city that the player has conquered.</summary>
    public static readonly Glory City = new(new Color(0x10, 0x7E, 0xA8), new Color(0x96, 0xF0, 0xD8));

    /// <summary>A raid.</summary>
    public static readonly Glory Raid = new(new Color(0x12, 0x8A, 0x5C), new Color(0xC8, 0xF0, 0x70));

    /// <summary>A siege.</summary>
    public static readonly Glory Siege = new(new Color(0x5A, 0x34, 0xD8), new Color(0xA8, 0xB4, 0xFF));

    /// <summary>One castle's half of the sky; the other's is that of <see cref="Battle"/>.</summary>
    public static readonly Glory Duel = new(new Color(0x20, 0x60, 0xE0), new Color(0xFF, 0xC8, 0x78));

    /// <summary>Nothing shines; the screen is only dark.</summary>
    public static readonly Glory None = new(new Color(0x5A, 0x23, 0x84), Color.Transparent);

    public Picture CreateSky() => new(Pictures.FxNight) { Anchor = Anchor.Stretch, Color = Sky };

    /// <summary>Rays that turn slowly round the middle of what they are put into.</summary>
    public Spinner CreateRays(float size = RaysSize) => new(Pictures.FxRaysWhite)
    {
        Width = size, Height = size, DegreesPerSecond = DegreesPerSecond, Color = Light, Light = 1,
    };
}
