using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>The wisp that rides on the end of the energy bar's filling.</summary>
public sealed class EnergyMarker(Picture fill) : Picture(Pictures.BarMarker)
{
    private const float Sway = 4;
    private const float SwayTime = 2.4f;

    // The ends of the bar are round, and the wisp stays on it.
    private const float Edge = 24;

    private float _time;

    protected override void Update()
    {
        _time = (_time + GameLoop.Current.Delta) % SwayTime;
        float end = Math.Clamp(fill.Width * fill.Fill, Edge, fill.Width - Edge);
        Position = new(fill.X - (fill.Width / 2) + end, fill.Y + 26 + (Sway * MathF.Sin(_time / SwayTime * MathF.Tau)));
    }
}
