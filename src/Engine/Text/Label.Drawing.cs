/*
 * Turns a label's layout into textured quads and paints them. Paint chooses a pixel size and calls
 * Compose only if the quads are due, that size has changed or the fonts have dropped their pages;
 * otherwise it reuses the list. Quads lie in units with y upward, so the pixel size decides only
 * how finely letters are drawn, not where they stand. Written and LinkAt work from the same layout
 * through Top and LineStart, so a change to that geometry moves picture, bounds and links
 * together.
 */
using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Text;

// A label works out the place of each letter once and then only hands them to the canvas.
public partial class Label
{
    /// <summary>The shadow is the outline once more, lower by this share of the size.</summary>
    private const float ShadowShare = 0.07f;

    /// <summary>How far a text may be enlarged before its letters are drawn anew in a larger size.</summary>
    private const float Stretches = 1.5f;

    /// <summary>From the middle of a line down to its baseline, as a share of the size.</summary>
    private const float BaselineShare = 0.36f;
    /// <summary>
    /// Twice BaselineShare, which centres capitals on the middle of their line.
    /// </summary>
    private const float CapitalShare = 0.72f;

    private readonly List<Quad> _quads = [];
    /// <summary>
    /// The fonts' version read before the quads were composed; if it differs from the present one,
    /// their textures may be gone.
    /// </summary>
    private int _fontVersion;
    /// <summary>
    /// 0 until the first Compose; FontStore.PixelSize gives at least 16.
    /// </summary>
    private int _pixelSize;
    private float _letterScale;
    private bool _quadsAreDue = true;

    /// <summary>What the letters take up, outline included.</summary>
    public Bounds Written
    {
        get
        {
            if (Layout is not { } layout || _letters.Count == 0)
            {
                return Bounds.Nothing;
            }

            var area = Rectangle;
            // Takes off the spacing above the first line's capitals and below the last baseline.
            // One line of size 32 and height 1.2 goes from 38.4 to 23.04, which is 0.72 of 32.
            float width = layout.Size.X, height = layout.Size.Y - (_font.LineHeight - CapitalShare) * layout.FontSize;
            float left = _align switch
            {
                TextAlign.Left => area.Left,
                TextAlign.Right => area.Right - width,
                _ => area.Center.X - width / 2,
            };
            float outline = _font.HasOutline ? layout.FontSize * FontStore.OutlineShare : 0;
            float middle = Top(layout) - layout.Size.Y / 2;
            return new Bounds(left, middle - height / 2, left + width, middle + height / 2).Grow(outline);
        }
    }

    /// <summary>
    /// The margin has to hold outline and shadow, which reach 0.11 + 0.07 = 0.18 of the size
    /// downward.
    /// </summary>
    protected override Bounds PaintBounds => _letters.Count == 0 ? Bounds.Nothing : Rectangle.Grow(FontSize * 0.3f);

    protected override void Paint(Canvas canvas)
    {
        if (Layout is not { } layout || _fonts is null)
        {
            return;
        }

        ScaleLetters(canvas.TextScale);
        int pixelSize = FontStore.PixelSize(layout.FontSize, canvas.PixelScale * _letterScale);
        if (_quadsAreDue || pixelSize != _pixelSize || _fontVersion != _fonts.Version)
        {
            Compose(layout, pixelSize);
        }

        // Shadow and outlines of the whole text come before the first fill, or a letter's outline
        // would cover its neighbour.
        if (_font.HasOutline)
        {
            PaintOutline(canvas, -layout.FontSize * ShadowShare);
            PaintOutline(canvas, 0);
        }

        // A letter's own colour beats the label's Color, which beats the font's. With Color set,
        // top and bottom are equal and the gradient vanishes.
        var top = Color ?? _font.Color;
        var bottom = Color ?? _font.BottomColor ?? top;
        foreach (var quad in _quads)
        {
            if (quad.Fill.Texture is { } texture)
            {
                canvas.Gradient(
                    texture,
                    quad.FillArea,
                    quad.Fill.Uv,
                    quad.Color ?? Microsoft.Xna.Framework.Color.Lerp(bottom, top, quad.TopShare),
                    quad.Color ?? Microsoft.Xna.Framework.Color.Lerp(bottom, top, quad.BottomShare));
            }
        }
    }

    private void PaintOutline(Canvas canvas, float down)
    {
        foreach (var quad in _quads)
        {
            if (quad.Outline.Texture is { } texture)
            {
                var area = quad.OutlineArea;
                canvas.Quad(texture, new Bounds(area.Left, area.Bottom + down, area.Right, area.Top + down), quad.Outline.Uv, _font.Ink);
            }
        }
    }

    // Text that pops up, pulses or shrinks away keeps its letters, or each of them would be drawn in many sizes.
    private void ScaleLetters(float scale)
    {
        // 0 means that no scale has been taken yet. From below 1, any growth leads to at least 1:
        // 0.2 followed by 0.3 gives 1. From there it takes more than 1.5 times as much, so 1.4
        // changes nothing and 1.6 is adopted. The scale never falls here.
        if (_letterScale == 0)
        {
            _letterScale = scale;
        }
        else if (scale > _letterScale * (_letterScale < 1 ? 1 : Stretches))
        {
            _letterScale = MathF.Max(scale, 1);
        }
    }

    private void Compose(TextLayout layout, int pixelSize)
    {
        // Only before the first composing, and before the version is read below, so that pages
        // replaced here don't cost a second attempt.
        if (_pixelSize == 0)
        {
            DrawAlphabet(pixelSize);
        }

        // When the fonts' pages have no room for a letter, new ones replace them all. Then everything is fetched once more.
        for (int attempt = 0; attempt < 2; attempt++)
        {
            // Read before composing: if pages are replaced midway, the numbers differ and the
            // earlier quads are fetched again. Should the second attempt end the same way, the
            // difference remains and the next Paint composes once more.
            _fontVersion = _fonts!.Version;
            ComposeOnce(layout, pixelSize);
            if (_fontVersion == _fonts.Version)
            {
                break;
            }
        }

        (_pixelSize, _quadsAreDue) = (pixelSize, false);
    }

    private void DrawAlphabet(int pixelSize)
    {
        _quads.EnsureCapacity(Alphabet.Length);
        foreach (char letter in Alphabet)
        {
            // The result is dropped; the call matters because FontStore keeps each glyph, so later
            // texts of this size find it ready.
            Draw(letter, pixelSize);
        }
    }

    private (Glyph Fill, Glyph Outline) Draw(char letter, int pixelSize) => (
        _fonts!.Glyph(_font.Family, letter, pixelSize, outlined: false),
        _font.HasOutline ? _fonts.Glyph(_font.Family, letter, pixelSize, outlined: true) : default);

    private void ComposeOnce(TextLayout layout, int pixelSize)
    {
        _quads.Clear();
        float size = layout.FontSize;
        for (int number = 0; number < layout.Lines.Count; number++)
        {
            var line = layout.Lines[number];
            var pen = LineStart(layout, number);
            for (int i = line.Start; i < line.End; i++)
            {
                // The step comes before the letter and before the test for a space, since a space
                // has no quad but still moves the pen.
                pen.X += layout.Step(i, line.Start) * size;
                char letter = layout.CharAt(i);
                if (letter == ' ')
                {
                    continue;
                }

                var (fill, outline) = Draw(letter, pixelSize);
                // The shares place the letter's edges in the gradient, 0 at the baseline and 1 at
                // capital height. A top at 0.36 em gives 0.5, and a tail below the baseline is
                // clamped to 0.
                _quads.Add(new Quad(
                    fill,
                    AreaOf(fill, pen, size),
                    outline,
                    AreaOf(outline, pen, size),
                    _letters[i].Color,
                    Math.Clamp(fill.Area.Top / CapitalShare, 0, 1),
                    Math.Clamp(fill.Area.Bottom / CapitalShare, 0, 1)));
            }
        }
    }

    private static Bounds AreaOf(in Glyph glyph, Vector2 pen, float size) => new(
        pen.X + glyph.Area.Left * size,
        pen.Y + glyph.Area.Bottom * size,
        pen.X + glyph.Area.Right * size,
        pen.Y + glyph.Area.Top * size);

    /// <summary>Where the pen begins a line, on its baseline, seen from the pivot.</summary>
    private Vector2 LineStart(TextLayout layout, int number)
    {
        var box = Rectangle;
        float size = layout.FontSize, room = Width - layout.Lines[number].Width * size;
        float x = box.Left + (_align == TextAlign.Left ? 0 : _align == TextAlign.Right ? room : room / 2);
        // The first baseline lies (0.5 × 1.2 + 0.36) = 0.96 of the size below the top at the
        // default line height.
        return new Vector2(x, Top(layout) - (number + 0.5f) * _font.LineHeight * size - BaselineShare * size);
    }

    /// <summary>
    /// The text's upper edge: its block either rests on the rectangle's bottom or is centred in it.
    /// </summary>
    private float Top(TextLayout layout) => StandsBelow ? Rectangle.Bottom + layout.Size.Y : Rectangle.Center.Y + layout.Size.Y / 2;

    private string? LinkAt(Vector2 point)
    {
        if (Layout is not { } layout)
        {
            return null;
        }

        for (int number = 0; number < layout.Lines.Count; number++)
        {
            var line = layout.Lines[number];
            var pen = LineStart(layout, number);
            // The band covers 0.3 + 0.9 = 1.2 of the size, so lines of the default height meet
            // without a gap. Where tighter lines overlap, the upper one is tried first.
            if (point.Y < pen.Y - layout.FontSize * 0.3f || point.Y > pen.Y + layout.FontSize * 0.9f)
            {
                continue;
            }

            for (int i = line.Start; i < line.End; i++)
            {
                pen.X += layout.Step(i, line.Start) * layout.FontSize;
                // A letter reaches to the pen of the next one, which leaves no holes within a
                // link; the last of a line, having no next, gets half an em.
                float next = i + 1 < line.End ? layout.Step(i + 1, line.Start) * layout.FontSize : layout.FontSize / 2;
                if (_letters[i].Link is { } link && point.X >= pen.X && point.X <= pen.X + next)
                {
                    return link;
                }
            }
        }

        return null;
    }

    /// <summary>
    /// A glyph without a texture, such as the outline of a font without one, stays in the list and
    /// is skipped in painting.
    /// </summary>
    private readonly record struct Quad(
        Glyph Fill, Bounds FillArea, Glyph Outline, Bounds OutlineArea, Color? Color, float TopShare, float BottomShare);
}
