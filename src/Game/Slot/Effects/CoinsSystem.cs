using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Coins that gush out of the machine for a while, for rewards that the reels haven't brought.</summary>
public sealed class CoinsSystem : Node
{
    private const float CoinsPerSecond = 60;

    // Up and out of sight again.
    private const float LongestFlight = 1.9f;

    // The coins come up from behind the edge of the machine's tray, and never cover the buttons below it.
    private const float Tray = 1180;

    private static readonly ParticleStyle Coins = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
    {
        Speed = (1900, 2500),
        Direction = (78, 102),
        Gravity = new Vector2(0, -2600),
        Life = LongestFlight,
        Size = (60, 96),
        EndSize = 1,
        Spin = (-220, 220),
        FadeOut = 0,
    };

    private readonly Emitter _particleSystem = new(Coins) { Width = 700, Height = 20, Y = (-Tray / 2) - 60, Enabled = false };
    private Motion? _timerHandler;

    public CoinsSystem()
    {
        (Place, Clips) = ((0, 0, Stage.Width, Tray), true);
        Children = [_particleSystem];
    }

    /// <param name="speed">How many seconds it lasts.</param>
    /// <param name="callback">Called at the end, unless the coins are started again before.</param>
    public void Play(float speed, Action? callback = null)
    {
        _timerHandler?.Kill();
        _particleSystem.Stop(atOnce: true);
        _particleSystem.Enabled = true;
        _particleSystem.Stream(CoinsPerSecond, Math.Max(0.4f, speed - LongestFlight));
        _timerHandler = Motions.Wait(speed, () =>
        {
            _particleSystem.Stop(atOnce: true);
            _particleSystem.Enabled = false;
            callback?.Invoke();
        }).OwnedBy(this);
    }
}
