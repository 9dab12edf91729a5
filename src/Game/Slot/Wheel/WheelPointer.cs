using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Audio;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>The tongue that every spoke has to push aside: it bends, slips off with a click, and springs back.</summary>
public sealed class WheelPointer : Node
{
    private const float MostBend = 14;

    /// <summary>So many degrees before a spoke passes, it begins to bend the pointer.</summary>
    private const float Reach = 11;

    private const float SpringBack = 16;

    // Faster clicks would only be a noise.
    private const double ClicksApart = 0.055;

    private readonly WheelRotor _wheel;
    [Inject] private readonly IAudioManager _audio = null!;
    private float _bend;
    private double _lastClick;

    public WheelPointer(WheelRotor wheel)
    {
        _wheel = wheel;
        _wheel.SpokePassed += Click;

        // It hangs from its upper end, round which it swings.
        Place = (540, 340, 0, 0);
        Children =
        [
            new WheelEliteSwitcher(Pictures.WheelPointer, Pictures.WheelPointerElite)
            {
                Position = new Vector2(0, -42), Size = new Vector2(200, 240),
            },
        ];
    }

    protected override void Update()
    {
        float push = _wheel.IsTurning ? Math.Max(0, 1 - (_wheel.WayToSpoke / Reach)) : 0;
        _bend = Math.Max(push, _bend * MathF.Exp(-SpringBack * GameLoop.Current.Delta));
        Rotation = _bend < 0.001f ? 0 : -MostBend * _bend;
    }

    private void Click()
    {
        _bend = 1;
        double now = GameLoop.Current.RealTime.Seconds;
        if (now - _lastClick >= ClicksApart)
        {
            _lastClick = now;
            _audio.PlaySound(Sounds.WheelPeg);
        }
    }
}
