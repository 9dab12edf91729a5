using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>Tells of a riot. Everything is dim but the city, if it is in view, and the torch, a button that leads there.</summary>
public sealed class RiotMessage : Node, IControl
{
    private const float TorchSize = 184;
    private const float FadeInTime = 0.75f;
    private const float FadeOutTime = 0.3f;
    private const float PulseTime = 0.55f;
    private const float RoomForName = 70;

    private readonly FrameImage _night = new();
    private readonly MessageViewController _message = new();
    private readonly Picture _ring = new(Pictures.FxRing) { Place = (416, 1640, 248, 248) };
    private readonly Node _hand = new() { Place = (594, 1700, 0, 0), Rotation = 195, Children = [new FingerPointer()] };
    private Motion? _motion;

    public RiotMessage()
    {
        (Anchor, Enabled, TakesTouch) = (Anchor.Stretch, false, true);
        _message.ShowFace(Pictures.GuideWorryFace, (86, 170, 300, 300));

        // It makes no sound, because the lesson then presses the map's own torch, which does.
        Torch = new(
            RoundStyle.Calling.Silent with { Diameter = TorchSize, CaptionTop = 194, Caption = Fonts.CaptionOnPicture },
            new(448, 1672),
            Texts.NavRiotCaption,
            new Picture(Pictures.CampaignTorch) { Anchor = Anchor.Center, Width = 116, Height = 116 });
        Children = [_night, _ring, Torch, _message, _hand];
    }

    public RoundButton Torch { get; }

    /// <summary>Whether a city lies where messages usually are. Then they come below it.</summary>
    public static bool WouldHide(Node city) => city.ToWindow(default).Y > (Stage.Height / 2) + RoomForName;

    public void Show(TextKey message, Node city)
    {
        if (IsInView(city))
        {
            _night.Frame(city, RoomForName);
        }
        else
        {
            _night.Close();
        }

        _message.Place = (-56, WouldHide(city) ? 960 : 300, 1080, 620);
        (_message.Message, Enabled, Touchable) = (message, true, true);
        _motion?.Kill();
        _motion = this.FadeTo(1, FadeInTime, from: 0).SetEase(Ease.Linear).OwnedBy(this).OnComplete(() =>
            _motion = _ring.ScaleTo(1.15f, PulseTime, from: 1).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this));
    }

    public void Hide()
    {
        Touchable = false;
        _motion?.Kill();
        _motion = this.FadeTo(0, FadeOutTime).SetEase(Ease.Linear).OwnedBy(this).OnComplete(() => Enabled = false);
    }

    // If a city lies outside the screen, only the rim of its light would be seen.
    private static bool IsInView(Node city) => new Bounds(0, 0, Stage.Width, Stage.Height).Contains(city.ToWindow(default));
}
