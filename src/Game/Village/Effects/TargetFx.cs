using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Village.Effects;

/// <summary>A mark over the roof of a building that is worth a shot.</summary>
public sealed class TargetFx : VillageBuildingFx
{
    private const float DegreesPerSecond = 40;
    private const float PulseTime = 1.1f;
    private const float Across = 124;
    private const float Above = 0.36f;

    /// <summary>It stays this far within the building's place, so that whoever presses it presses the building.</summary>
    private const float Inside = 74;
    private const float Aside = 0.24f;

    private readonly Picture _ring = new(Pictures.BattleTarget) { Size = new(Across) };
    [Inject] private readonly PictureStore _pictures = null!;
    private float _roof = 1;

    public TargetFx()
    {
        Enabled = false;
        Children = [_ring];
    }

    public override void Play()
    {
        if (Parent is HouseContainerView { House: { } house })
        {
            var sprite = _pictures.Get(house.CurrentIcon);
            var seen = sprite.Seen;
            _ring.Anchor = Anchor.At((seen.Left + (seen.Width / 2f)) / sprite.Size.X, 0);
            _roof = 1 - (seen.Top / sprite.Size.Y);
        }

        Enabled = true;
    }

    public override void Stop() => Enabled = false;

    protected override void Update()
    {
        double now = GameLoop.Current.GameTime.Seconds;
        float pulse = MathF.Sin((float)(now % PulseTime / PulseTime) * MathF.Tau);
        _ring.Rotation = (float)(-now * DegreesPerSecond % 360);
        _ring.Scale = 1.04f + (0.06f * pulse);

        // Where there is no room above a tall building, it moves aside, so that no face is hidden.
        float y = (_roof * Height) + (Above * Across), tooHigh = MathF.Max(0, y - (Height - Inside));
        _ring.X = MathF.Min(tooHigh * 1.3f, Width * Aside);
        _ring.Y = y - tooHigh + (0.05f * Across * pulse);
    }
}
