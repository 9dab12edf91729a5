using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;

namespace HoardQuest.Engine.Widgets;

/// <summary>A sum or a factor in picture digits, which can pop in one by one.</summary>
public class GlyphNumber : Node
{
    private const float GlyphHeight = 168;
    private const float Overlap = 18;

    /// <summary>Stands for the comma between thousands in languages that have none there.</summary>
    private const float Gap = 70;

    private const float PopTime = 0.18f;
    private const float PopApart = 0.05f;

    private readonly Row _row;
    private string _text = "";
    [Inject(Optional = true)] private readonly ITextTable? _texts;

    /// <param name="height">How high the digits are, in units.</param>
    public GlyphNumber(float height)
    {
        _row = new Row { Spacing = -Overlap, Scale = height / GlyphHeight };
        Children = [_row];
    }

    /// <summary>Digits, k, m, b, x, and the signs + - , . / :</summary>
    public string Text
    {
        get => _text;
        set
        {
            if (_text == value)
            {
                return;
            }

            _text = value;
            Write();
        }
    }

    /// <summary>Shows the digits one after the other.</summary>
    public void Pop()
    {
        for (int i = 0; i < _row.Children.Count; i++)
        {
            var glyph = _row.Children[i];
            glyph.Visible = false;
            Motions.To(0.4f, 1, PopTime, scale => (glyph.Scale, glyph.Visible) = (scale, true))
                .SetEase(Ease.BackOut).SetDelay(i * PopApart).OwnedBy(glyph);
        }
    }

    protected override void Created() => Write();

    protected override void ChildrenChanged() => SizeChanged();

    protected override Microsoft.Xna.Framework.Vector2 ContentSize => _row.Size * _row.Scale;

    // A number that counts up uses its pictures again.
    private void Write()
    {
        int count = 0;
        foreach (char sign in _text)
        {
            if (sign == ' ')
            {
                continue;
            }

            bool isGap = sign == ',' && _texts is { DigitGroupSign: not ',' };
            if (count < _row.Children.Count && _row.Children[count] is Picture != isGap)
            {
                if (_row.Children[count] is Picture glyph)
                {
                    glyph.Id = Look(sign);
                }
            }
            else
            {
                Shorten(count);
                _row.Add(isGap ? new Node { Width = Gap } : new Picture(Look(sign)));
            }

            count++;
        }

        Shorten(count);
    }

    private PictureId Look(char sign) => PictureOf(sign == '.' ? _texts?.DecimalSign ?? sign : char.ToLowerInvariant(sign));

    private void Shorten(int count)
    {
        while (_row.Children.Count > count)
        {
            _row.Children[^1].Destroy();
        }
    }

    private static PictureId PictureOf(char sign) => new("glyph/" + sign switch
    {
        '+' => "plus",
        '-' => "minus",
        ',' => "comma",
        '.' => "dot",
        '/' => "slash",
        ':' => "colon",
        _ => sign.ToString(),
    });
}
