using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Effects;

/// <summary>Builders are at work behind their scaffold, in a cloud of dust.</summary>
public sealed class ScaffoldFx : VillageBuildingFx
{
    private const float DropTime = 0.3f;
    private const float SinkTime = 0.35f;
    private const float Drop = 150;

    private static readonly ParticleStyle Dust = new(Pictures.FxPuff)
    {
        Life = (0.5f, 0.9f), Speed = (40, 130), Direction = (20, 160), Size = (40, 84), EndSize = 1.2f,
        FadeOut = 0.6f, Color = new Color(255, 255, 255, 210),
    };

    private readonly Picture _scaffold = new(Pictures.BattleScaffold) { Anchor = Anchor.Stretch, Pivot = HouseView.Foot };
    private readonly Emitter _dust = new(Dust) { Anchor = Anchor.At(0.5f, HouseView.Foot.Y), Height = 20 };
    private Picture _shown;
    private Motion? _motion;

    public ScaffoldFx()
    {
        Enabled = false;
        _shown = _scaffold;
        Children = [_scaffold, _dust];
    }

    /// <summary>There is nothing yet to put a scaffold round, so a crane comes.</summary>
    public bool IsPlotEmpty { get; set; }

    /// <summary>Belongs behind the building, which would grow unseen otherwise.</summary>
    public Picture Crane { get; } = new(Pictures.BattleCrane) { Anchor = Anchor.Stretch, Pivot = HouseView.Foot, Enabled = false };

    public override void Play()
    {
        _shown = IsPlotEmpty ? Crane : _scaffold;
        (Crane.Enabled, _scaffold.Enabled) = (IsPlotEmpty, !IsPlotEmpty);
        _dust.Width = Width * 0.7f;
        _dust.Burst(10);
        _dust.Stream(9);

        // It may stand there already, for the step before.
        Move(Enabled ? 1 : 0, 1, DropTime, Ease.BackOut);
        Enabled = true;
    }

    public override void Stop()
    {
        _dust.Stop();
        if (Enabled)
        {
            Move(1, 0, SinkTime, Ease.QuadIn).OnComplete(() => Enabled = Crane.Enabled = false);
        }
    }

    // It comes from above and leaves into the ground.
    private Tween Move(float from, float to, float seconds, Ease ease)
    {
        _motion?.Kill();
        bool comes = to > from;
        var move = Motions.To(from, to, seconds, there =>
        {
            _shown.Alpha = Math.Clamp(there * 3, 0, 1);
            _shown.Y = comes ? (1 - there) * Drop : 0;
            _shown.Stretching = comes ? Vector2.One : new Vector2(1, there);
        }).SetEase(ease).OwnedBy(this);
        _motion = move;
        return move;
    }
}
