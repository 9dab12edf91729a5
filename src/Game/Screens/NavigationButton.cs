/*
 * Hands the camera controller to a callback at each click, so the code that creates the button
 * decides where it leads, by name, grid place or direction.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Screens;

/// <summary>A round button that leads to another screen.</summary>
public sealed class NavigationButton : RoundButton
{
    [Inject] private readonly Live<ICameraMovementController> _screens = null!;

    /// <summary>
    /// The controller is read inside the click handler, so building the button needs none, and each
    /// click asks the live reference again.
    /// </summary>
    public NavigationButton(RoundStyle style, Vector2 place, PictureId icon, TextKey? caption, Action<ICameraMovementController> way)
        : base(style, place, caption, icon) => Button.Clicked += () => way(_screens.Value);

    /// <summary>Creates a button that leads to the slot machine.</summary>
    public static NavigationButton ToSlots(float left, float top, float diameter = 168) =>
        new(
            RoundStyle.OnPicture with { Diameter = diameter }, new(left, top), Pictures.IconSlots, Texts.NavSlotCaption,
            static screens => screens.MoveToSectorByName(ChunksSettings.SlotGame));
}
