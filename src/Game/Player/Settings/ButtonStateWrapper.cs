using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Player.Settings;

/// <summary>A round button with two looks.</summary>
public sealed class ButtonStateWrapper : Button
{
    private readonly Picture _icon;
    private readonly PictureId _on;
    private readonly PictureId _off;

    public ButtonStateWrapper(PictureId on, PictureId off)
        : this(new Picture(off) { Place = (26, 24, 60, 60) }, on, off)
    {
    }

    private ButtonStateWrapper(Picture icon, PictureId on, PictureId off)
        : base(Buttons.Round with { Sinks = 4 }, icon) => (_icon, _on, _off) = (icon, on, off);

    public void SetState(bool value) => _icon.Id = value ? _on : _off;
}
