using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>The wisp that rides on the end of the energy bar's filling.</summary>
public sealed class EnergyMarker(Picture fill) : Picture(Pictures.BarMarker)
{
    private const float Sway = 4;
    private const float SwayTime = 2.4f;

    // The ends of the bar are round, and the wisp stays on it.
    private const float Edge = 24;

    // The number stands in the middle of the bar, and the wisp hops over it.
    private const float NumberRoom = 90;
    private const float HopWay = 70;
    private const float HopHeight = 42;

    private float _time;

    protected override void Update()
    {
        _time = (_time + GameLoop.Current.Delta) % SwayTime;
        float end = Math.Clamp(fill.Width * fill.Fill, Edge, fill.Width - Edge);
        float hop = HopHeight * MathHelper.SmoothStep(1, 0, (Math.Abs(end - (fill.Width / 2)) - NumberRoom) / HopWay);
        Position = new(fill.X - (fill.Width / 2) + end, fill.Y + 26 + hop + (Sway * MathF.Sin(_time / SwayTime * MathF.Tau)));
    }
}
