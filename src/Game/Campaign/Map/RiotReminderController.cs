/*
 * Runs three rings through the same endless cycle, a third of it apart, while a fade of the whole
 * node brings them in or takes them out. Show leaves Enabled on until a fade-out has ended.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>Rings of light that run out from under a city's walls: here something can be done now.</summary>
public sealed class RiotReminderController : Node
{
    private const int Rings = 3;
    private const float RunTime = 2.2f;
    private const float FadeTime = 0.5f;

    private float _runs;
    private bool _isShown;
    private Motion? _fade;

    public RiotReminderController()
    {
        (Enabled, Alpha) = (false, 0);
        Children =
        [
            .. Enumerable.Range(0, Rings).Select(static _ =>
                new Picture(Pictures.FxRing) { Size = new Vector2(9.6f, 4.2f) * CampaignMap.Unit, Alpha = 0 }),
        ];
    }

    /// <summary>Lets the rings appear or go.</summary>
    public void Show(bool isShown)
    {
        if (_isShown == isShown)
        {
            return;
        }

        (_isShown, Enabled) = (isShown, true);
        // The older fade would otherwise go on pulling Alpha the other way.
        _fade?.Kill();
        _fade = this.FadeTo(isShown ? 1 : 0, FadeTime).OwnedBy(this).OnComplete(() => Enabled = isShown);
    }

    protected override void Update()
    {
        _runs += GameLoop.Current.Delta / RunTime;
        for (int ring = 0; ring < Rings; ring++)
        {
            // Only the fraction counts: runs of 0.5 put the rings at 0.5, 0.83 and 0.17. Alpha is
            // 0 at the end of the way, which hides the jump back to the small size.
            float way = (_runs + (ring / (float)Rings)) % 1;
            (Children[ring].Scale, Children[ring].Alpha) = (MathHelper.Lerp(0.7f, 1.25f, way), 1 - (way * way));
        }
    }
}
