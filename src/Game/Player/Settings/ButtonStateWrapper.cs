/*
 * Draws a settings row as one wide button with an icon, a name and a picture at its end. Each row
 * keeps two pairs of pictures, and SetState shows one of them by swapping picture ids, so places
 * and label stay as they were built. A row that leads elsewhere gets the same pair twice, so its
 * look doesn't depend on the state.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Player.Settings;

/// <summary>A row with a name and two looks; all of it can be pressed.</summary>
public sealed class ButtonStateWrapper : Button
{
    private static readonly ButtonStyle Style =
        new ButtonStyle(Pictures.MenuTile, Pictures.MenuTile, Pictures.MenuTile) { Sinks = 4, FaceIsHigher = 4 }.Heard();

    private readonly Picture _icon;
    private readonly Picture _end;
    private readonly (PictureId Icon, PictureId End) _muted;
    private readonly (PictureId Icon, PictureId End) _heard;

    /// <summary>A switch for something that can be heard.</summary>
    public ButtonStateWrapper(TextKey name, PictureId muted, PictureId heard)
        : this(
            name,
            (muted, Pictures.UiToggleOff),
            (heard, Pictures.UiToggleOn),
            new Picture(Pictures.UiToggleOn) { Place = (384, 17, 132, 74) })
    {
    }

    /// <summary>A row that leads somewhere else.</summary>
    public ButtonStateWrapper(TextKey name, PictureId icon)
        : this(name, (icon, Pictures.IconArrow), (icon, Pictures.IconArrow), new Picture(Pictures.IconArrow) { Place = (452, 28, 52, 52) })
    {
    }

    private ButtonStateWrapper(TextKey name, (PictureId Icon, PictureId End) muted, (PictureId Icon, PictureId End) heard, Picture end)
        : base(Style)
    {
        (_muted, _heard, _end) = (muted, heard, end);
        // The row is built with the heard look, which stays until SetState is first called.
        Face.Children =
        [
            _icon = new Picture(heard.Icon) { Place = (26, 16, 76, 76) },
            new Label(name) { Font = Fonts.Counter, Align = TextAlign.Left, Place = (126, 22, 246, 64) },
            end,
        ];
    }

    /// <summary>
    /// For a switch, true gives the muted icon with UiToggleOff, false the heard icon with
    /// UiToggleOn.
    /// </summary>
    public void SetState(bool isMuted) => (_icon.Id, _end.Id) = isMuted ? _muted : _heard;
}
