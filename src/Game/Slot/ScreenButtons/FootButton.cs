/*
 * Lays out a round button and its caption at a fixed height; subclasses give the left edge,
 * caption and icons, and attach the click to Button themselves.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Slot.ScreenButtons;

/// <summary>One of the round buttons along the foot of the screen, with its name below.</summary>
public abstract class FootButton : Node
{
    protected const float Diameter = 180;

    protected FootButton(float left, TextKey caption, params Node[] icons)
    {
        Place = (left, 1680, Diameter, 210);
        Children =
        [
            Button = new Button(Buttons.RoundQuiet, icons) { Place = (0, 0, Diameter, Diameter), Scale = 0.87f },
            new Label(caption) { Font = Fonts.Caption, Place = (-20, 186, 220, 40) },
        ];
    }

    protected Button Button { get; }

    /// <summary>
    /// Centres the icon across the button: (180 - 97) / 2 is about 41.
    /// </summary>
    protected static Picture Icon(Engine.Drawing.PictureId picture) => new(picture) { Place = (41, 38, 97, 97) };
}
