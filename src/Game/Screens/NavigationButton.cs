using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Screens;

/// <summary>A round button that leads to another screen.</summary>
public sealed class NavigationButton : Node
{
    [Inject] private readonly Live<ICameraMovementController> _screens = null!;

    public NavigationButton(float left, float top, PictureId icon, TextKey? caption, Action<ICameraMovementController> way)
    {
        Place = (left, top, 180, 210);
        Add(new Button(Buttons.Round, new Picture(icon) { Place = (41, 38, 97, 97) }) { Place = (0, 0, 180, 180), Pressed = () => way(_screens.Value) });
        if (caption is { } text)
        {
            Add(new Label(text) { Font = Fonts.CaptionOnPicture, Place = (-20, 168, 220, 40) });
        }
    }

    /// <summary>To the reels, where everything begins.</summary>
    public static NavigationButton ToSlots(float left, float top, bool hasCaption = true) =>
        new(left, top, Pictures.IconSlots, hasCaption ? Texts.NavSlotCaption : null, static screens => screens.MoveToSectorByName(ChunksSettings.SlotGame));
}
