/*
 * Shows a banner over the map and takes it away again on a tap or a call to Hide. Show and Hide
 * each replace the other's motion in _motion, and _isShown makes repeated calls harmless. The node
 * stays enabled while it leaves and is disabled only when that motion completes.
 */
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
    /// <summary>
    /// Turns false as soon as Hide begins, not when the banner is gone, so Show can bring it back
    /// halfway.
    /// </summary>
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
        // A leaving motion has to be killed here, or its completion would disable the banner that
        // has just come back.
        _motion?.Kill();
        _motion = Motions.Sequence()
            .Append(_message.ScaleTo(1, 1, from: 0.1f).SetEase(Ease.BackOut))
            .Join(_message.FadeTo(1, 0.3f, from: 0).SetEase(Ease.Linear))
            .Append(_tip.FadeTo(1, 1.5f, from: 0).SetEase(Ease.Linear))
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
        // The message shrinks for a second and fades in the last 0.3 of it. The tip fades from
        // wherever it is, since a tap may come before it has appeared.
        _motion = Motions.Sequence()
            .Append(_message.ScaleTo(0.1f, 1, from: 1).SetEase(Ease.BackIn))
            .Join(_tip.FadeTo(0, 0.3f).SetEase(Ease.Linear))
            .Insert(0.7f, _message.FadeTo(0, 0.3f).SetEase(Ease.Linear))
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
