using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>Coins that burst out where this node stands, hang in the air for a moment and fly to their counter.</summary>
public sealed class CoinAdsAnimation : Node
{
    private const int Coins = 20;
    private const float BurstShare = 0.3f;
    private const float FlightShare = 0.1f;

    private static readonly ParticleStyle Glitter = new(Pictures.FxSpark)
    {
        Speed = (120, 520), Life = (0.6f, 1.2f), Size = (26, 64), Drag = 1.5f, Spin = (-90, 90), Light = 0.5f,
    };

    private readonly Emitter _glitter = new(Glitter);
    private readonly Flight _coins;

    public CoinAdsAnimation(float animationDuration = 5)
    {
        AnimationDuration = animationDuration;
        _coins = new Flight(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
        {
            BurstTime = animationDuration * BurstShare,
            FlightTime = animationDuration * FlightShare,
            Curve = Easing.Of(Ease.Linear),
            Apart = animationDuration * 0.005f,
            Spread = 330,
            PictureWidth = 96,
        };
        Children = [_glitter, _coins];
    }

    /// <summary>In seconds. The burst and the flight each take a fixed share of it.</summary>
    public float AnimationDuration { get; }

    /// <summary>Where the coins fly to.</summary>
    public required Node TargetPositionEnd { get; init; }

    public Sequence Play() => Motions.Sequence()
        .Call(Burst)
        .Wait(AnimationDuration * (BurstShare + FlightShare))
        .OwnedBy(this);

    protected override void Created() => Enabled = false;

    private void Burst()
    {
        Enabled = true;
        _glitter.Burst(Coins);
        _coins.Fly(Coins, ToWindow(Vector2.Zero), TargetPositionEnd, isLast => Enabled = !isLast);
    }
}
