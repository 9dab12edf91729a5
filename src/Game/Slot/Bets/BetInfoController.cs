/*
 * Fades a tooltip in, holds it and fades it out in one motion sequence, then destroys the node, so
 * an instance serves for one message. Left alone it lasts 0.5 + 1 + 0.5 = 2 seconds, and the
 * callback comes after the first half second. Hide cuts this short with a fade of its own.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Slot.Bets;

/// <summary>Says for a moment what the new bet does.</summary>
public sealed class BetInfoController : Node
{
    private const float FadeTime = 0.5f;
    private const float ReadTime = 1;

    private readonly Label _text;
    private Motion? _sequence;

    public BetInfoController()
    {
        Size = new(350, 120);
        Alpha = 0;
        Children =
        [
            new Picture(Pictures.UiTooltip) { Anchor = Anchor.Stretch, Unit = 0.7f },
            _text = new Label("") { Font = Fonts.SmallButton, Place = (20, 12, 310, 72) },
        ];
    }

    /// <summary>Comes and goes by itself.</summary>
    /// <param name="bet">The new bet.</param>
    /// <param name="callback">Called when the text can be read.</param>
    public void Show(int bet, Action? callback = null)
    {
        _text.SetKey(Texts.SlotAllWins, bet);
        _sequence = Motions.Sequence()
            .Append(Fade(1))
            .Call(() => callback?.Invoke())
            .Wait(ReadTime)
            .Append(Fade(0))
            .Call(Destroy)
            .OwnedBy(this);
    }

    public void Hide()
    {
        // Both sequences write Alpha, so the running one has to end before the closing fade
        // starts.
        _sequence?.Kill();
        _sequence = Motions.Sequence().Append(Fade(0)).Call(Destroy).OwnedBy(this);
    }

    /// <summary>
    /// Starts from the present alpha, so hiding halfway through the first fade makes no jump.
    /// </summary>
    private Tween Fade(float alpha) => Motions.To(() => Alpha, alpha, FadeTime, value => Alpha = value);
}
