using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.Village.Raid;

/// <summary>The sum that rises out of a pit.</summary>
public sealed class RaidPitCoinsTextView : GlyphNumber
{
    private const float Digits = 84;
    private const float Depth = -50;
    private const float Rise = 200;
    private const float RiseTime = 0.2f;
    private const float StayTime = 0.5f;

    public RaidPitCoinsTextView()
        : base(Digits) => Visible = false;

    /// <summary>
    /// Lets the coins rise above the pit, stay there, and rise on until they are gone. Near an edge they keep on the screen.
    /// </summary>
    public void Fly(long coins)
    {
        Text = "+" + StringFormatHelper.ConvertValueToThousedFormat(coins);
        Visible = true;
        float middle = Parent!.ToWindow(default).X;
        X = Math.Clamp(middle, Width / 2, Stage.Width - (Width / 2)) - middle;
        Motions.Sequence()
            .Append(Motions.To(Depth, Depth + Rise, RiseTime, y => Y = y))
            .Join(this.FadeTo(1, RiseTime, from: 0))
            .Wait(StayTime)
            .Append(Motions.To(Depth + Rise, Depth + (2 * Rise), RiseTime, y => Y = y))
            .Join(this.FadeTo(0, RiseTime, from: 1))
            .OwnedBy(this);
    }
}
