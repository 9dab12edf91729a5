/*
 * Plays a four-stage picture story of a slot machine's spin button, over and over, for as long as
 * the node lives. One motion sequence, started in Created, calls Show at the start of each stage
 * and then waits. Show sets everything that differs between the stages, so none of them depends on
 * the one before.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.TutorialPages.Slot;

/// <summary>
/// Auto-spin from its beginning to its end: a hand stays on the spin button until the machine spins by itself, and taps it to stop.
/// </summary>
public sealed class AutoSpinHint : Node
{
    private const float RestTime = 0.6f;
    private const float HoldTime = 1.6f;
    private const float SpinTime = 1.8f;
    private const float TapTime = 0.25f;
    private const float CaptionHeight = 14;
    /// <summary>
    /// How far the caption moves down with the pressed button: from 14 to 1.
    /// </summary>
    private const float Sinks = 13;

    private readonly Picture _button = new(Pictures.SlotSpin) { Width = 460, Height = 260 };
    private readonly Label _caption = new(Texts.SlotSpin) { Font = Fonts.Spin, FontSize = 110, Y = CaptionHeight };
    private readonly Picture _hand = new(Pictures.OverlayHand)
    {
        Size = new Vector2(230), Pivot = new Vector2(0.36f, 0.8f), X = 158, Y = -52,
    };

    public AutoSpinHint() => (Anchor, Y, Children) = (Anchor.Center, 20, [_button, _caption, _hand]);

    /// <summary>
    /// A round takes 0.6 + 1.6 + 1.8 + 0.25 = 4.25 seconds. The hand lifts at the moment the button
    /// changes to its auto picture and the stop caption, which shows that holding was enough.
    /// </summary>
    protected override void Created() =>
        Motions.Sequence()
            .Call(() => Show(Pictures.SlotSpin, Texts.SlotSpin))
            .Wait(RestTime)
            .Call(() => Show(Pictures.SlotSpinPressed, Texts.SlotSpin, isPressed: true))
            .Wait(HoldTime)
            .Call(() => Show(Pictures.SlotSpinAuto, Texts.SlotStop))
            .Wait(SpinTime)
            .Call(() => Show(Pictures.SlotSpinAuto, Texts.SlotStop, isPressed: true))
            .Wait(TapTime)
            .SetLoops(-1).OwnedBy(this);

    private void Show(PictureId button, TextKey caption, bool isPressed = false)
    {
        _button.Id = button;
        _caption.SetKey(caption);
        _caption.Y = CaptionHeight - (isPressed ? Sinks : 0);
        _hand.Id = isPressed ? Pictures.OverlayHandPressed : Pictures.OverlayHand;
    }
}
