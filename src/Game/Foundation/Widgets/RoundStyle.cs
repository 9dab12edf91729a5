using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>The look of a round button.</summary>
/// <param name="Button">The button without its name.</param>
/// <param name="Diameter">How large it is.</param>
/// <param name="Caption">The letters of its name.</param>
/// <param name="CaptionTop">How far below the button's upper edge its name begins.</param>
public sealed record RoundStyle(ButtonStyle Button, float Diameter, FontStyle Caption, float CaptionTop)
{
    /// <summary>One of several along the foot of the screen.</summary>
    public static readonly RoundStyle OnFoot =
        new(Buttons.RoundQuiet, 156, Fonts.Caption with { Color = new Color(0xE2, 0xD6, 0xF8) }, 174);

    /// <summary>The one along the foot of the screen that wants to be pressed now.</summary>
    public static readonly RoundStyle Calling = new(Buttons.Round, 168, Fonts.Caption, 186);

    /// <summary>Alone on a picture.</summary>
    public static readonly RoundStyle OnPicture = new(Buttons.Round, 168, Fonts.CaptionOnPicture, 168);

    /// <summary>The same look without the sound of a click, for a button that is heard only when it leads somewhere.</summary>
    public RoundStyle Silent => this with { Button = Button.Silent() };
}
