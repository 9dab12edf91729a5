using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Village.Effects;

/// <summary>A mark on a building that is worth a shot.</summary>
public sealed class TargetFx : VillageBuildingFx
{
    private const float DegreesPerSecond = 40;
    private const float PulseTime = 1.1f;
    private const float Share = 0.46f;

    private readonly Picture _ring = new(Pictures.BattleTarget) { Anchor = Anchor.At(0.5f, 0.4f) };

    public TargetFx()
    {
        Enabled = false;
        Children = [_ring];
    }

    public override void Play()
    {
        (_ring.Width, _ring.Height) = (Width * Share, Width * Share);
        Enabled = true;
    }

    public override void Stop() => Enabled = false;

    protected override void Update()
    {
        double now = GameLoop.Current.GameTime.Seconds;
        _ring.Rotation = (float)(-now * DegreesPerSecond % 360);
        _ring.Scale = 1.04f + (0.04f * MathF.Sin((float)(now % PulseTime / PulseTime) * MathF.Tau));
    }
}
