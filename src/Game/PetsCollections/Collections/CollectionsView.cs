/*
 * Draws the shelf screen and lays out the albums it is given in a grid, replacing the previous
 * ones on each call of Show.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>The shelves on which the player's albums stand.</summary>
public sealed class CollectionsView : Node
{
    private const int InRow = 3;

    public CollectionsView()
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            new Picture(Pictures.CollectionsBackground) { Anchor = Anchor.Stretch },
            new Picture(Pictures.WindowSign) { Place = (190, 340, 700, 186), Unit = 1.094f },
            new Label(Texts.CardsTitle) { Font = Fonts.Title, FontSize = 70, Place = (320, 376, 440, 94) },
            ItemsRoot,
        ];
    }

    /// <summary>The albums, in the order of the shelf.</summary>
    public Node ItemsRoot { get; } = new() { Anchor = Anchor.Stretch };

    public void Show(IEnumerable<Node> albums)
    {
        // This also removes what others have added under ItemsRoot, so they must add it again
        // after each refill.
        ItemsRoot.DestroyChildren();
        foreach (var (place, album) in albums.Index())
        {
            // Places count from 0, row by row: place 4 is column 1 of row 1, at x = 96 + 312 = 408
            // and y = 528 + 422 = 950.
            album.Place = (96 + (312 * (place % InRow)), 528 + (422 * (place / InRow)), 264, 330);
            ItemsRoot.Add(album);
        }
    }
}
