using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>
/// A part of the wheel that looks different when a turn costs energy. It is hidden while it has no picture for the present kind of turn.
/// </summary>
public sealed class WheelEliteSwitcher(PictureId? defaultImage, PictureId? eliteImage) : Picture(defaultImage ?? eliteImage!.Value)
{
    public void SwitchTo(bool elite)
    {
        var picture = elite ? eliteImage : defaultImage;
        Enabled = picture is not null;
        Id = picture ?? Id;
    }
}
