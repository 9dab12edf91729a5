using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Raid;

/// <summary>The sum that rises out of a pit.</summary>
public sealed class RaidPitCoinsTextView : Label
{
    private const float MoveTime = 0.2f;
    private const float HoldTime = 0.5f;
    private const float Step = 130;

    public RaidPitCoinsTextView()
    {
        Font = Fonts.Spin;
        FontSize = 84;
        Alpha = 0;
    }

    /// <summary>Shows the coins on their way up, all of them within the screen.</summary>
    /// <param name="coins">The sum.</param>
    /// <param name="screen">What the text must not stick out of.</param>
    public void Fly(long coins, Node screen)
    {
        Text = "+" + StringFormatHelper.ConvertValueToThousedFormat(coins);
        Position = Vector2.Zero;
        float x = -Overflow(screen);
        Motions.Sequence()
            .Append(Motions.To(Vector2.Zero, new Vector2(x, Step), MoveTime, at => Position = at))
            .Join(this.FadeTo(1, MoveTime, from: 0))
            .Wait(HoldTime)
            .Append(Motions.To(new Vector2(x, Step), new Vector2(x, 2 * Step), MoveTime, at => Position = at))
            .Join(this.FadeTo(0, MoveTime, from: 1))
            .OwnedBy(this);
    }

    /// <summary>How far it sticks out of the screen: to the right if the number is positive, to the left if it is negative.</summary>
    public float Overflow(Node screen)
    {
        float middle = screen.FromRoot(ToRoot(Vector2.Zero)).X, half = Width / 2;
        var edges = screen.Rectangle;
        return middle + half > edges.Right ? middle + half - edges.Right : Math.Min(0, middle - half - edges.Left);
    }
}
