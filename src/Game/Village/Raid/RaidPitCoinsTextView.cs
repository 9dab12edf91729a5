using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.Village.Raid;

/// <summary>The sum that pops out of a pit.</summary>
public sealed class RaidPitCoinsTextView : GlyphNumber
{
    private const float Digits = 84;
    private const float Rise = 60;

    public RaidPitCoinsTextView()
        : base(Digits) => Visible = false;

    /// <summary>Shows the coins beside the pit, and lets them rise and fade.</summary>
    /// <param name="coins">The sum.</param>
    /// <param name="village">The village, of which the number hides as little as possible.</param>
    public void Fly(long coins, VillageView village)
    {
        Text = "+" + StringFormatHelper.ConvertValueToThousedFormat(coins);
        (Visible, Alpha) = (true, 1);
        this.PutClear(village);
        float start = Y;
        Motions.Sequence()
            .Append(this.ScaleTo(1.15f, 0.15f, from: 0))
            .Append(this.ScaleTo(1, 0.1f, from: 1.15f))
            .Wait(0.45f)
            .Append(this.FadeTo(0, 0.2f, from: 1))
            .Join(Motions.To(start, start + Rise, 0.2f, y => Y = y))
            .OwnedBy(this);
    }
}
