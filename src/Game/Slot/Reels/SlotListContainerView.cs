using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Protocol.Slot;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Reels;

/// <summary>The window of one reel, with the strip that runs behind it.</summary>
public sealed class SlotListContainerView : Node
{
    /// <summary>Slower than this, the eye follows.</summary>
    private const float SlowestBlur = 0.25f;

    private const float Overshoot = 24;
    private const float SettleTime = 0.18f;
    private const float Squash = 1.08f;

    private float _shownPosition = float.NaN;
    private float _blurValue;
    private float _recoil;
    private Motion? _landing;

    public SlotListContainerView(IEnumerable<SlotType> order)
    {
        Clips = true;
        Children = [List = new SlotListView(order)];
    }

    public SlotListView List { get; }

    /// <summary>How far the strip is moved up from where its first symbol lies on the pay line.</summary>
    public float StripPosition { get; set; }

    /// <summary>How much the symbols are blurred: 0 at rest, 1 at full speed.</summary>
    public float BlurValue
    {
        get => _blurValue;
        set
        {
            float share = value > SlowestBlur ? Math.Min(value, 1) : 0;
            if (share != _blurValue)
            {
                _blurValue = share;
                List.Blur(share);
            }
        }
    }

    /// <summary>Lets the strip run a little too far and spring back, while the symbol is squashed for a moment.</summary>
    public void Land(SlotType symbol)
    {
        var icon = List.Icons[symbol];
        _landing?.Kill();
        _landing = Motions.To(0, 1, SettleTime, share =>
        {
            float swing = MathF.Sin(MathF.PI * share);
            _recoil = -Overshoot * swing;
            float width = MathHelper.Lerp(1, Squash, swing);
            icon.Stretching = new Vector2(width, 1 / width);
        }).OwnedBy(this);
    }

    /// <summary>Ends the recoil before the strip runs again.</summary>
    public void Settle() => _landing?.Complete();

    protected override void Created() => Scroll();

    protected override void LateUpdate() => Scroll();

    private void Scroll()
    {
        float position = StripPosition + _recoil;
        if (position != _shownPosition)
        {
            _shownPosition = position;
            List.Scroll(position);
        }
    }
}
