using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>A group of the shop: its sign under an awning, below it the items, three in a row, and then the best of them.</summary>
public sealed class NewShopGroupView : Node
{
    /// <summary>The room above the sign.</summary>
    public const float Above = 30;

    private const int InRow = 3;
    private const float Left = 66;
    private const float RowWidth = 948;
    private const float Apart = 30;
    private const float FirstRow = 158;
    private const float Between = 14;
    private const float AboveBest = 24;

    public NewShopGroupView(PictureId sign, TextKey name, IReadOnlyList<ShopItemProductView> items)
    {
        float top = Above + FirstRow;
        foreach (var row in items.Where(static item => !item.IsBest).Chunk(InRow))
        {
            // Two items are made wider, so that they fill their row like three.
            float width = (RowWidth + Apart) / Math.Max(2, row.Length);
            foreach (var (i, item) in row.Index())
            {
                item.Place = (Left + (width * i), top, width - Apart, item.Height);
            }

            top += row[0].Height + Between;
        }

        foreach (var best in items.Where(static item => item.IsBest))
        {
            top += AboveBest;
            best.Place = (Left, top, RowWidth, best.Height);
            top += best.Height + Between;
        }

        (Width, Height) = (Stage.Width, top);
        Children =
        [
            new Picture(sign) { Place = (60, Above, 960, 168) },
            new Label(name) { Font = Fonts.MainButton, FontSize = 50, Place = (350, Above + 56, 380, 76) },
            .. items,
        ];
    }
}
