using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>A bar that fills, with a wisp that rides on the end of the filling.</summary>
public class FillFollower(PictureId fill, Node? follower = null) : Bar(Pictures.BarFrame, fill, follower ?? new WispOnBar())
{
    public FillFollower()
        : this(Pictures.BarFillEnergy)
    {
    }

    /// <summary>How much is filled, from 0 to 1.</summary>
    public float Fill
    {
        get => Value;
        set => Value = value;
    }

    /// <summary>Bobs a little, and leaves a spark behind now and then.</summary>
    private sealed class WispOnBar : Node
    {
        private static readonly ParticleStyle Sparks = new(Pictures.FxMoteEnergy)
        {
            Speed = (20, 60), Direction = (130, 230), Life = (0.5f, 0.9f), Size = (14, 30), Light = 0.6f,
        };

        private readonly Picture _wisp = new(Pictures.BarMarker) { Width = 100, Height = 114 };
        private readonly Emitter _sparks = new(Sparks) { Width = 30, Height = 30 };

        public WispOnBar()
        {
            Y = 10;
            Children = [_sparks, _wisp];
        }

        protected override void Created()
        {
            _sparks.Stream(5);
            Motions.To(-3, 3, 1.2f, y => _wisp.Y = y).SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
        }
    }
}
