using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Coins that gush up for a while, for rewards that are handed over in a window.</summary>
public sealed class CoinsSystem : Node
{
    private const float CoinsPerSecond = 45;

    private static readonly ParticleStyle Coins = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
    {
        Speed = (900, 1500),
        Direction = (65, 115),
        Gravity = new Vector2(0, -1700),
        Life = (1.2f, 1.9f),
        Size = (60, 96),
        EndSize = 0.9f,
        Spin = (-220, 220),
        FadeOut = 0.15f,
    };

    private readonly Emitter _particleSystem = new(Coins) { Width = 320, Height = 20, Y = -200, Enabled = false };
    private Motion? _timerHandler;

    public CoinsSystem()
    {
        Anchor = Anchor.Stretch;
        Children = [_particleSystem];
    }

    /// <param name="speed">How many seconds it lasts.</param>
    /// <param name="callback">Hears of the end, unless the coins are started anew before.</param>
    public void Play(float speed, Action? callback = null)
    {
        _timerHandler?.Kill();
        _particleSystem.Stop(atOnce: true);
        _particleSystem.Enabled = true;
        _particleSystem.Stream(CoinsPerSecond, speed);
        _timerHandler = Motions.Wait(speed, () =>
        {
            _particleSystem.Stop(atOnce: true);
            _particleSystem.Enabled = false;
            callback?.Invoke();
        }).OwnedBy(this);
    }
}
