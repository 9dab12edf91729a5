using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Look;

/// <summary>The game's buttons. Their colour says what they do.</summary>
public static class Buttons
{
    /// <summary>Buy, build, collect, yes: one in a window.</summary>
    public static readonly ButtonStyle Green = Colored(Pictures.ButtonGreen, Pictures.ButtonGreenPressed);

    /// <summary>Neutral: repair, sign in.</summary>
    public static readonly ButtonStyle Blue = Colored(Pictures.ButtonBlue, Pictures.ButtonBluePressed);

    /// <summary>Spin, fight, refuse.</summary>
    public static readonly ButtonStyle Red = Colored(Pictures.ButtonRed, Pictures.ButtonRedPressed);

    /// <summary>Special or doubled.</summary>
    public static readonly ButtonStyle Purple = Colored(Pictures.ButtonPurple, Pictures.ButtonPurplePressed);

    public static readonly ButtonStyle Round = new(Pictures.ButtonRound, Pictures.ButtonRoundPressed, Pictures.ButtonRound)
    {
        Sinks = 7, FaceIsHigher = 4, Sound = Sounds.ButtonOnclick.Id(),
    };

    /// <summary>A way to another room that doesn't call for attention.</summary>
    public static readonly ButtonStyle RoundQuiet = Round with
    {
        Normal = Pictures.ButtonRoundQuiet,
        Pressed = Pictures.ButtonRoundQuietPressed,
        Disabled = Pictures.ButtonRoundLocked,
    };

    public static readonly ButtonStyle Close = new(Pictures.ButtonClose, Pictures.ButtonClosePressed, Pictures.ButtonClose)
    {
        Sinks = 7, Sound = Sounds.ButtonOnclick.Id(),
    };

    /// <summary>The same button with smaller margins and letters, for rows.</summary>
    public static ButtonStyle Small(this ButtonStyle style) => style with { Unit = 0.8f, Font = Fonts.SmallButton };

    /// <summary>The same button with capitals, for the most important thing on a screen.</summary>
    public static ButtonStyle Large(this ButtonStyle style) => style with { Font = Fonts.MainButton };

    /// <summary>The same button with the sound of a click, for a style made of pictures alone. All styles above have it.</summary>
    public static ButtonStyle Heard(this ButtonStyle style) => style with { Sound = Sounds.ButtonOnclick.Id() };

    /// <summary>The same button without that sound, for one that is heard only when it does something.</summary>
    public static ButtonStyle Silent(this ButtonStyle style) => style with { Sound = null };

    private static ButtonStyle Colored(Engine.Drawing.PictureId normal, Engine.Drawing.PictureId pressed) =>
        new(normal, pressed, Pictures.ButtonGrey) { Font = Fonts.Button, Sound = Sounds.ButtonOnclick.Id() };
}
