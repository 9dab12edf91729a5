/*
 * Loops a hand over the whole screen to show the swipe, taking no touches itself, until
 * SwipeToSlotMachineTutorialPage destroys it once the player's own swipe has begun.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.TutorialPages.Village;

/// <summary>A hand that drags the screen down, again and again.</summary>
internal sealed class SwipeHint : Node
{
    private const float Way = 300;
    private const float DragTime = 0.7f;
    private const float Pause = 0.5f;

    private readonly Node _hand;

    public SwipeHint()
    {
        (Anchor, Touchable) = (Anchor.Stretch, false);
        Children =
        [
            _hand = new Node
            {
                Anchor = Anchor.Stretch,
                Children =
                [
                    new Picture(Pictures.OverlaySwipe) { Place = (440, 330, 200, 560) },
                    new Picture(Pictures.OverlayHand) { Place = (470, 640, 250, 250) },
                ],
            },
        ];
    }

    /// <summary>
    /// The hand sinks from 150 to -150 in 0.7 seconds, fading in meanwhile, then fades out and
    /// pauses: about 1.43 seconds a round. Being invisible at the end hides its jump back to the
    /// top.
    /// </summary>
    protected override void Created() =>
        Motions.Sequence()
            .Append(Motions.To(Way / 2, -Way / 2, DragTime, y => _hand.Y = y))
            .Join(_hand.FadeTo(1, DragTime / 4, from: 0))
            .Append(_hand.FadeTo(0, DragTime / 3, from: 1))
            .Wait(Pause)
            .SetLoops(-1).OwnedBy(this);
}
