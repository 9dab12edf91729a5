using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.Village.Raid;

/// <summary>The sum that pops out of a pit.</summary>
public sealed class RaidPitCoinsTextView : GlyphNumber
{
    private const float Digits = 118;
    private const float Above = 134 - (Digits / 2);
    private const float Rise = 60;

    public RaidPitCoinsTextView()
        : base(Digits) => Visible = false;

    /// <summary>Shows the coins, all of them within the screen, and lets them fade.</summary>
    /// <param name="coins">The sum.</param>
    /// <param name="screen">What the number must not stick out of.</param>
    public void Fly(long coins, Node screen)
    {
        Text = "+" + StringFormatHelper.ConvertValueToThousedFormat(coins);
        (X, Y, Visible, Alpha) = (0, Above, true, 1);
        this.KeepWithin(screen);
        Motions.Sequence()
            .Append(this.ScaleTo(1.15f, 0.15f, from: 0))
            .Append(this.ScaleTo(1, 0.1f, from: 1.15f))
            .Wait(0.45f)
            .Append(this.FadeTo(0, 0.2f, from: 1))
            .Join(Motions.To(Above, Above + Rise, 0.2f, y => Y = y))
            .OwnedBy(this);
    }
}
