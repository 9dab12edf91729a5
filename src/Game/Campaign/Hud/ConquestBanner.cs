using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>Celebrates a city that was taken, until it is tapped.</summary>
public sealed class ConquestBanner : Node, IControl
{
    private readonly Figure _board = new(Figures.CampaignConquest) { Anchor = Anchor.Stretch };
    private readonly Label _message = new(Texts.CampaignConquestTitle) { Font = Fonts.Title, FontSize = 72, Place = (190, 208, 580, 100) };
    private readonly Label _tip = new(Texts.CampaignConquestTipLabel) { Font = Fonts.Hint, FontSize = 34, Place = (250, 366, 460, 48) };
    private Motion? _motion;
    private bool _isShown;

    public ConquestBanner()
    {
        Children = [_board, _message, _tip];
        (Enabled, TakesTouch) = (false, true);
    }

    public void Show()
    {
        if (_isShown)
        {
            return;
        }

        (_isShown, Enabled, _message.Alpha, _tip.Alpha) = (true, true, 0, 0);
        _board.Player.Play("active_signboard", 0, 0);
        _board.Player.Queue("idle");
        _motion?.Kill();
        _motion = Motions.Sequence()
            .Append(Motions.To(0.1f, 1, 1, scale => _message.Scale = scale).SetEase(Ease.BackOut))
            .Join(Motions.To(0, 1, 0.3f, alpha => _message.Alpha = alpha).SetEase(Ease.Linear))
            .Append(Motions.To(0, 1, 1.5f, alpha => _tip.Alpha = alpha).SetEase(Ease.Linear))
            .OwnedBy(this);
    }

    public void Hide()
    {
        if (!_isShown)
        {
            return;
        }

        _isShown = false;
        _board.Player.Play("active_signboard2", 0, 0);
        _motion?.Kill();
        _motion = Motions.Sequence()
            .Append(Motions.To(1, 0.1f, 1, scale => _message.Scale = scale).SetEase(Ease.BackIn))
            .Join(Motions.To(_tip.Alpha, 0, 0.3f, alpha => _tip.Alpha = alpha).SetEase(Ease.Linear))
            .Insert(0.7f, Motions.To(_message.Alpha, 0, 0.3f, alpha => _message.Alpha = alpha).SetEase(Ease.Linear))
            .OwnedBy(this).OnComplete(() => Enabled = false);
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick)
        {
            Hide();
        }
    }
}
