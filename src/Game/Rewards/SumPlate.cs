/*
 * Shows a sum beside a picture of its goods, on a plate that is sized to fit them. The
 * constructors leave the whole node at scale 0, so it stays invisible until Pop enlarges it and
 * starts the sparks. Started measures the row and may shrink it before it sets the plate's width.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.Rewards;

/// <summary>What a great prize has brought, in picture digits on a dark plate.</summary>
public sealed class SumPlate : Node
{
    private const float PopTime = 0.25f;
    private const float GlyphHeight = 166;
    private const float LeastWidth = 540;
    private const float WidestSum = 560;
    private const float Margins = 110;
    private const float TwinkleTime = 0.8f;

    private readonly Picture[] _sparks =
    [
        new(Pictures.FxSpark) { Anchor = Anchor.TopRight, Position = new(-24, -18), Width = 84, Height = 84, Scale = 0 },
        new(Pictures.FxSpark) { Anchor = Anchor.BottomLeft, Position = new(22, 40), Width = 60, Height = 60, Scale = 0 },
    ];

    private readonly Picture _plate = new(Pictures.RaidSum) { Height = 230 };
    private readonly Picture _goods;
    private readonly GlyphNumber _sum = new(GlyphHeight);
    private readonly Node _row;

    public SumPlate(PictureId goods, long amount)
        : this(goods, "+" + StringFormatHelper.ConvertValueToThousedFormat(amount))
    {
    }

    public SumPlate(PictureId goods, string sum)
    {
        (_goods, _sum.Text) = (new Picture(goods) { Width = 170, Height = 170 }, sum);
        _plate.Children = _sparks;
        _row = new Row { Y = 6, Spacing = 4, Children = [_goods, _sum] };
        (Scale, Children) = (0, [_plate, _row]);
    }

    /// <summary>Lets the plate appear together with the sum, and begin to sparkle.</summary>
    public void Pop()
    {
        // Grows to 1.15 in 0.15 seconds, then settles at 1 in another 0.1, which together make up
        // PopTime.
        Motions.Sequence()
            .Append(this.ScaleTo(1.15f, PopTime * 0.6f, from: 0))
            .Append(this.ScaleTo(1, PopTime * 0.4f, from: 1.15f))
            .OwnedBy(this);
        Sparkle();
    }

    public void Sparkle()
    {
        for (int i = 0; i < _sparks.Length; i++)
        {
            // The delays of 0.25 and 0.5 seconds keep the two sparks out of step. The loops have
            // no end of their own, so they are tied to this node.
            _sparks[i].ScaleTo(1, TwinkleTime, from: 0).SetDelay(PopTime * (i + 1)).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
        }
    }

    // The width of the sum is known only now that its digits have their pictures.
    protected override void Started()
    {
        if (_sum.Width > WidestSum)
        {
            // Shrinks the goods along with the digits: a sum 700 wide gives the row a scale of
            // 0.8.
            _row.Scale = WidestSum / _sum.Width;
        }

        // Must follow the scaling, since it uses the row's final scale. A row 400 wide would need
        // 510, so the plate keeps 540.
        _plate.Width = Math.Max(LeastWidth, (_row.Width * _row.Scale) + Margins);
    }
}
