using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Widgets;

/// <summary>Arranges its enabled children one after the other and is as large as they need, unless it is given a size.</summary>
public abstract class Flow : Node
{
    /// <summary>Units between two neighbours.</summary>
    public float Spacing { get; init; }

    /// <summary>Units between the children and each edge.</summary>
    public float Padding { get; init; }

    /// <summary>Where the children stand across the flow: 0 is the top of a row or the left of a column, 1 the other side.</summary>
    public float Across { get; init; } = 0.5f;

    protected IEnumerable<Node> Shown => Children.Where(child => child.Enabled);

    protected override void ChildrenChanged()
    {
        ArrangementChanged();
        SizeChanged();
    }
}

/// <summary>Children side by side, from the left.</summary>
public class Row : Flow
{
    protected override Vector2 ContentSize
    {
        get
        {
            float width = -Spacing, height = 0;
            foreach (var child in Shown)
            {
                width += child.Size.X + Spacing;
                height = Math.Max(height, child.Size.Y);
            }

            return new Vector2(Math.Max(0, width) + 2 * Padding, height + 2 * Padding);
        }
    }

    protected override void Arrange()
    {
        var content = ContentSize;
        float x = Rectangle.Center.X - content.X / 2 + Padding, room = Height - 2 * Padding;
        foreach (var child in Shown)
        {
            var size = child.Size;
            PutInSlot(child, new Vector2(x + size.X / 2, Rectangle.Top - Padding - size.Y / 2 - (room - size.Y) * Across));
            x += size.X + Spacing;
        }
    }
}

/// <summary>Children one below the other, from the top.</summary>
public class Column : Flow
{
    protected override Vector2 ContentSize
    {
        get
        {
            float width = 0, height = -Spacing;
            foreach (var child in Shown)
            {
                width = Math.Max(width, child.Size.X);
                height += child.Size.Y + Spacing;
            }

            return new Vector2(width + 2 * Padding, Math.Max(0, height) + 2 * Padding);
        }
    }

    protected override void Arrange()
    {
        var content = ContentSize;
        float y = Rectangle.Center.Y + content.Y / 2 - Padding, room = Width - 2 * Padding;
        foreach (var child in Shown)
        {
            var size = child.Size;
            PutInSlot(child, new Vector2(Rectangle.Left + Padding + size.X / 2 + (room - size.X) * Across, y - size.Y / 2));
            y -= size.Y + Spacing;
        }
    }
}

/// <summary>Children in equal cells, row by row. A last row that isn't full is centred.</summary>
public class Grid(int columns, float cellWidth, float cellHeight) : Flow
{
    protected override Vector2 ContentSize
    {
        get
        {
            int count = Shown.Count(), rows = (count + columns - 1) / columns, widest = Math.Min(columns, count);
            return new Vector2(
                Math.Max(0, widest * (cellWidth + Spacing) - Spacing) + 2 * Padding,
                Math.Max(0, rows * (cellHeight + Spacing) - Spacing) + 2 * Padding);
        }
    }

    protected override void Arrange()
    {
        int count = Shown.Count(), index = 0;
        float top = Rectangle.Center.Y + ContentSize.Y / 2 - Padding - cellHeight / 2;
        foreach (var child in Shown)
        {
            int row = index / columns, inRow = Math.Min(columns, count - row * columns);
            float x = (index % columns - (inRow - 1) / 2f) * (cellWidth + Spacing);
            PutInSlot(child, new Vector2(Rectangle.Center.X + x, top - row * (cellHeight + Spacing)));
            index++;
        }
    }
}
