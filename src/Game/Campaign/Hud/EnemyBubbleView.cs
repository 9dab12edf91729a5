/*
 * Puts a line of text beside a catapult for 2.5 seconds and then destroys itself. Follow places it
 * on creation and again in LateUpdate, so it keeps up with the moving catapult.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>What a rival says when their catapult is tapped. The bubble moves along with it.</summary>
public sealed class EnemyBubbleView : Node
{
    private const float ReadingTime = 2;
    private const float FadeTime = 0.5f;

    public EnemyBubbleView(EnemyData unit, TextKey text)
    {
        (Unit, Anchor) = (unit, Anchor.BottomLeft);
        Children =
        [
            new Picture(Pictures.CampaignBubble)
            {
                Size = new Vector2(290, 130),
                Position = new Vector2(100, 80),
                Children = [new Label(text) { Font = Fonts.Heading, FontSize = 32, Place = (22, 14, 246, 60) }],
            },
        ];
    }

    public EnemyData Unit { get; }

    protected override void Created()
    {
        Follow();
        Motions.Sequence().Wait(ReadingTime).Append(this.FadeTo(0, FadeTime, from: 1)).OwnedBy(this).OnComplete(Destroy);
    }

    protected override void LateUpdate() => Follow();

    private void Follow()
    {
        // The catapult may be gone before the bubble's time is up, and then there is no place to
        // ask it for.
        if (Unit.Catapult.Exists)
        {
            Position = Unit.Catapult.ToWindow(new Vector2(0, CampaignMap.Unit));
        }
        else
        {
            // Only hides the bubble; the sequence from Created still destroys it. Since that fade
            // writes Alpha too, starting from 1, this has to be repeated on each call.
            Alpha = 0;
        }
    }
}
