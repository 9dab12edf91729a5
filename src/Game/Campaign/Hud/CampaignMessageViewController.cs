using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>What the pathfinder has to say on the map. She goes when the player agrees or acts.</summary>
public sealed class CampaignMessageViewController : MessageViewController, IControl
{
    private const float FadeTime = 0.5f;

    private Motion? _fade;
    private Action? _callback;

    public CampaignMessageViewController()
    {
        (Enabled, Alpha, TakesTouch, EnableOkButton) = (false, 0, true, true);
        OnOk = Hide;
        ShowFace(Pictures.GuideWorryFace, (86, 170, 300, 300));
    }

    /// <param name="message">What she says.</param>
    /// <param name="callback">Called when she has gone.</param>
    /// <param name="city">The city that she speaks of, which she doesn't hide.</param>
    public void Show(TextKey message, Action? callback = null, Node? city = null)
    {
        Place = (-56, city is not null && RiotMessage.WouldHide(city) ? 960 : 230, 1080, 620);
        (Message, _callback, Enabled, Touchable) = (message, callback, true, true);
        _fade?.Kill();
        _fade = this.FadeTo(1, FadeTime).OwnedBy(this);
    }

    public void Hide()
    {
        Touchable = false;
        _fade?.Kill();
        _fade = this.FadeTo(0, FadeTime).OwnedBy(this).OnComplete(() =>
        {
            Enabled = false;
            var callback = _callback;
            _callback = null;
            callback?.Invoke();
        });
    }
}
