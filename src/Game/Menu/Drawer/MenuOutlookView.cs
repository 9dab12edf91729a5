using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Menu.Drawer;

/// <summary>A place that the player can't reach yet.</summary>
/// <param name="Icon">How it looks.</param>
/// <param name="Way">What opens it.</param>
/// <param name="Parameters">The parameters of that text.</param>
internal sealed record MenuOutlook(PictureId Icon, TextKey Way, params object?[] Parameters);

/// <summary>Shows newcomers which places are still to come, and what opens them. None of them can be pressed.</summary>
internal sealed class MenuOutlookView : Column
{
    private const float PlaceHeight = 66;

    private static readonly FontStyle Words = new() { Size = 34, Color = new Color(0xC9, 0xBE, 0xEA) };

    public MenuOutlookView(IReadOnlyList<MenuOutlook> places)
    {
        (Width, Height) = (MenuItemView.RowWidth, PlaceHeight * places.Count);
        Children = [.. places.Select(Show)];
    }

    private static Node Show(MenuOutlook place) => new()
    {
        Width = MenuItemView.RowWidth,
        Height = PlaceHeight,
        Children =
        [
            new Picture(place.Icon) { Place = (26, 2, 62, 62), Alpha = 0.45f },
            new Picture(Pictures.IconLock) { Place = (62, 28, 38, 38) },
            new Label(place.Way, place.Parameters) { Font = Words, Align = TextAlign.Left, Place = (116, 8, 290, 50) },
        ],
    };
}
