using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Widgets;

/// <summary>The side from which a picture fills up, unless it fills clockwise.</summary>
public enum FillFrom
{
    Left,
    Right,
    Bottom,
    Top,

    /// <summary>Round its middle from the top, as a clock's hand goes.</summary>
    Clockwise,
}

/// <summary>A picture of the game, as large as it was drawn unless it is given a size. Its margins, if any, keep their size.</summary>
public class Picture(PictureId id) : Node
{
    private const int RoundCorners = 40;

    [Inject] private readonly PictureStore? _pictures;
    private PictureId _id = id;
    private Sprite? _sprite;

    public PictureId Id
    {
        get => _id;
        set
        {
            if (_id == value)
            {
                return;
            }

            _id = value;
            _sprite = null;
            SizeChanged();
        }
    }

    public Color Color { get; set; } = Color.White;

    /// <summary>1 adds the picture's light to what lies below.</summary>
    public float Light { get; set; }

    public bool IsFlipped { get; set; }

    /// <summary>The scale of the margins; 1 is as they were drawn.</summary>
    public float Unit { get; set; } = 1;

    /// <summary>How much of it shows, from 0 to 1, beginning where <see cref="FillFrom"/> says.</summary>
    public float Fill { get; set; } = 1;

    public FillFrom FillFrom { get; set; }

    /// <summary>Shows only the ellipse within its rectangle, as for the face in a round frame.</summary>
    public bool IsRound { get; set; }

    // A sprite of another name only stands in, so the store is asked again until it has the picture's own.
    protected Sprite? Sprite => _sprite is { } sprite && sprite.Name == _id.Name ? sprite : _sprite = _pictures?.Get(_id);

    protected override Vector2 ContentSize => Sprite?.Size ?? Vector2.Zero;

    // Flags and tails may wave beyond the picture's own canvas.
    protected override Bounds PaintBounds => Sprite is { Over.Length: > 0 } ? Rectangle.Grow(Math.Max(Width, Height) / 3) : Rectangle;

    private Bounds Shown
    {
        get
        {
            var area = Rectangle;
            return Fill >= 1 ? Bounds.Everything : FillFrom switch
            {
                FillFrom.Left => area with { Right = area.Left + area.Width * Fill },
                FillFrom.Right => area with { Left = area.Right - area.Width * Fill },
                FillFrom.Bottom => area with { Top = area.Bottom + area.Height * Fill },
                _ => area with { Bottom = area.Top - area.Height * Fill },
            };
        }
    }

    protected override void Created() => SizeChanged();

    protected override void Paint(Canvas canvas)
    {
        if (Sprite is not { } sprite || Fill <= 0)
        {
            return;
        }

        if (IsRound)
        {
            PaintRound(canvas, sprite);
        }
        else if (FillFrom == FillFrom.Clockwise && Fill < 1)
        {
            canvas.Sector(sprite, Rectangle, Fill, Color, Light, IsFlipped);
        }
        else if (sprite.Slice != default)
        {
            canvas.Slices(sprite, Stretched(sprite.Slice), Shown, Unit, Color, Light);
        }
        else
        {
            canvas.Sprite(sprite, Rectangle, Shown, Color, Light, IsFlipped);
        }
    }

    // A bar that isn't full ends as round as a full one.
    private Bounds Stretched(in Margins slice)
    {
        var area = Rectangle;
        float width = Math.Min(area.Width, Math.Max(area.Width * Fill, (slice.Left + slice.Right) * Unit));
        return FillFrom switch
        {
            FillFrom.Left => area with { Right = area.Left + width },
            FillFrom.Right => area with { Left = area.Right - width },
            _ => area,
        };
    }

    private void PaintRound(Canvas canvas, Sprite sprite)
    {
        if (canvas.Pictures.TextureFor(sprite) is not { } texture)
        {
            return;
        }

        Span<Vector2> corners = stackalloc Vector2[RoundCorners], uvs = stackalloc Vector2[RoundCorners];
        var (area, trim, uv) = (Rectangle, sprite.Trim, sprite.Uv);
        for (int i = 0; i < RoundCorners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / RoundCorners);
            // The shape ends where the picture's pixels end, or their rim would be smeared.
            float x = Math.Clamp((0.5f + cos / 2) * sprite.Size.X, trim.Left, trim.Right);
            float y = Math.Clamp((0.5f - sin / 2) * sprite.Size.Y, trim.Top, trim.Bottom);
            corners[i] = new Vector2(area.Left + x / sprite.Size.X * area.Width, area.Top - y / sprite.Size.Y * area.Height);
            uvs[i] = new Vector2(
                MathHelper.Lerp(uv.X, uv.Z, (x - trim.Left) / trim.Width),
                MathHelper.Lerp(uv.Y, uv.W, (y - trim.Top) / trim.Height));
        }

        canvas.Shape(texture, corners, uvs, Color, Light);
    }
}
