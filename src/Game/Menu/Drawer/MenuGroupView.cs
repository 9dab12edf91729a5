/*
 * Lays out the entries of one menu group, once, in the constructor, and sets its own size to
 * match. Places get computed positions in a grid; any other group gets a tray, a column of rows
 * and delimiters between them. The measures come from MenuItemView, and the list has to hold at
 * least one item.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Menu.Drawer;

/// <summary>Entries that belong together: places as tiles, two in a row, all others as rows on a tray.</summary>
internal sealed class MenuGroupView : Node
{
    private const int Columns = 2;
    private const float Gap = 8;
    private const float TrayEdge = 6;
    private const float DelimiterMargin = 20;

    private static readonly Color DelimiterColor = new(0x8F, 0x6B, 0xE0, 0x48);

    public MenuGroupView(MenuGroup group, IReadOnlyList<MenuItemView> items)
    {
        Width = MenuItemView.RowWidth;
        if (group == MenuGroup.Places)
        {
            foreach (var (i, item) in items.Index())
            {
                // The last tile fills a row that it has for itself.
                float width = i % Columns == 0 && i == items.Count - 1 ? MenuItemView.RowWidth : item.Width;
                item.Place =
                    (i % Columns * (MenuItemView.TileWidth + Gap), i / Columns * (MenuItemView.TileHeight + Gap), width, item.Height);
            }

            // Rounds up to whole rows, then drops the gap below the last one: five tiles give (5 +
            // 1) / 2 = 3 rows and 3 * 164 - 8 = 484.
            Height = ((items.Count + Columns - 1) / Columns * (MenuItemView.TileHeight + Gap)) - Gap;
            Children = [.. items];
        }
        else
        {
            Height = (items.Count * MenuItemView.RowHeight) + (2 * TrayEdge);
            // The first delimiter starts at 6 + 98 - 1 = 103 and is 2 high, so it straddles the
            // border between two rows at 104. A single item needs none; with an empty list the
            // count would be -1 and Range would throw.
            Children =
            [
                new Picture(Pictures.MenuTray) { Anchor = Anchor.Stretch },
                new Column { Anchor = Anchor.Stretch, Padding = TrayEdge, Children = [.. items] },
                .. Enumerable.Range(1, items.Count - 1).Select(static row => new ColorRect(DelimiterColor)
                {
                    Place = (
                        DelimiterMargin, TrayEdge + (row * MenuItemView.RowHeight) - 1,
                        MenuItemView.RowWidth - (2 * DelimiterMargin), 2),
                }),
            ];
        }
    }
}
