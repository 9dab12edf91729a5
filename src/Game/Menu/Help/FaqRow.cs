/*
 * Shows one question and animates its own height to reveal the answer. A click only plays a sound
 * here; FaqWindow listens to the same click and decides which rows call Unfold. Unfold sets IsOpen
 * at once and starts a motion, and Show turns its share into height, arrow and line.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Menu.Help;

/// <summary>A question that unfolds its answer.</summary>
internal sealed class FaqRow : TouchArea
{
    private const float FoldedHeight = 136;
    private const float Margin = 28;
    private const float UnfoldTime = 0.2f;

    private readonly Picture _arrow = new(Pictures.IconArrow) { Place = (736, 38, 60, 60), Rotation = -90 };
    private readonly ColorRect _line = new(new Color(0xD9, 0xA8, 0x66, 0x66)) { Place = (44, 122, 740, 4), Alpha = 0 };
    private readonly Label _answer;
    [Inject] private readonly IAudioManager _audio = null!;
    private Motion? _unfolding;

    public FaqRow(TextKey question, TextKey answer)
    {
        (Width, Height) = (828, FoldedHeight);
        // The answer starts 144 below the top, just past the folded height of 136, so the clipping
        // node hides it until the row grows. Unfolded, 136 + 28 - 144 = 20 stay free below it.
        _answer = new Label(answer)
        {
            Font = Fonts.Body, Align = TextAlign.Left, Wraps = true, Width = 740,
            Anchor = Anchor.TopLeft, Pivot = new Vector2(0, 1), Position = new Vector2(44, -144),
        };
        Children =
        [
            new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch },
            new Node
            {
                Anchor = Anchor.Stretch,
                Clips = true,
                Children =
                [
                    new Label(question) { Font = Fonts.Heading, Align = TextAlign.Left, Place = (44, 34, 670, 68) },
                    _arrow,
                    _line,
                    _answer,
                ],
            },
        ];
        Clicked += () => _audio.PlaySound(Sounds.ButtonOnclick);
    }

    public bool IsOpen { get; private set; }

    public void Unfold(bool isOpen)
    {
        // FaqWindow calls this on all its rows at each choice, so most calls change nothing and
        // must not restart a motion.
        if (IsOpen == isOpen)
        {
            return;
        }

        IsOpen = isOpen;
        _unfolding?.Kill();
        // Inverts the height formula in Show, so that a row turned round halfway goes on from
        // where it is. With an answer 172 high and a height of 236, this is (236 - 136) / (172 +
        // 28) = 0.5.
        float from = (Height - FoldedHeight) / (_answer.Height + Margin);
        _unfolding = Motions.To(from, isOpen ? 1 : 0, UnfoldTime, Show).OwnedBy(this);
    }

    private void Show(float share)
    {
        Height = FoldedHeight + (share * (_answer.Height + Margin));
        _arrow.Rotation = -90 + (180 * share);
        _line.Alpha = share;
    }
}
