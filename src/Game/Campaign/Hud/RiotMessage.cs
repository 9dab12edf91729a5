using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Tutorials;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>Tells of a riot. Everything is dim but the torch, which is the answer and leads there.</summary>
public sealed class RiotMessage : Node, IControl
{
    private const float TorchSize = 184;
    private const float FadeTime = 0.2f;
    private const float BubbleTime = 0.3f;
    private const float PulseTime = 0.55f;

    private static readonly Color Night = new(0x18, 0x0B, 0x3C, 0xA6);

    private readonly MessageViewController _message = new() { Place = (-56, 1080, 1080, 620) };
    private readonly Picture _ring = new(Pictures.FxRing) { Place = (416, 1640, 248, 248) };
    private readonly Node _hand = new() { Place = (594, 1700, 0, 0), Rotation = 195, Children = [new FingerPointer()] };
    private Motion? _motion;

    public RiotMessage()
    {
        (Anchor, Enabled, TakesTouch) = (Anchor.Stretch, false, true);
        _message.ShowFace(Pictures.GuideWorryFace, (86, 170, 300, 300));
        Torch = new(RoundStyle.Calling with { Diameter = TorchSize, CaptionTop = 194, Caption = Fonts.CaptionOnPicture }, new(448, 1672), Texts.NavRiotCaption, new Picture(Pictures.CampaignTorch) { Anchor = Anchor.Center, Width = 116, Height = 116 });
        Children = [new ColorRect(Night) { Anchor = Anchor.Stretch }, _ring, Torch, _message, _hand];
    }

    public RoundButton Torch { get; }

    public void Show(TextKey message)
    {
        (_message.Message, Enabled, Touchable) = (message, true, true);
        _ring.Alpha = _hand.Alpha = _message.Scale = 0;
        _motion?.Kill();
        _motion = Motions.Sequence()
            .Append(this.FadeTo(1, FadeTime, from: 0))
            .Append(_message.ScaleTo(1, BubbleTime, from: 0.4f).SetEase(Ease.BackOut))
            .Insert(0.9f, _ring.FadeTo(1, FadeTime, from: 0))
            .Join(_hand.FadeTo(1, FadeTime, from: 0))
            .OwnedBy(this).OnComplete(() =>
                _motion = _ring.ScaleTo(1.15f, PulseTime, from: 1).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this));
    }

    public void Hide()
    {
        Touchable = false;
        _motion?.Kill();
        _motion = this.FadeTo(0, FadeTime).OwnedBy(this).OnComplete(() => Enabled = false);
    }
}
