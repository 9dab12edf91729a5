using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Player;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>The light behind the spin button. It breathes for as long as there is energy, and goes out with the last of it.</summary>
public sealed class SpinLight() : Picture(Pictures.SlotSpinLight)
{
    private const float BreathTime = 1.6f;
    private const float Dimmest = 0.6f;
    private const float FadeTime = 0.4f;

    [Inject] private readonly IPlayerModel _player = null!;
    private float _power = 1;

    protected override void Update()
    {
        float step = GameLoop.Current.Delta / FadeTime;
        _power = Math.Clamp(_power + (_player.EnergyAmount.CurrentValue > 0 ? step : -step), 0, 1);
        float breath = (1 - MathF.Cos((float)(GameLoop.Current.GameTime.Seconds % BreathTime / BreathTime) * MathF.Tau)) / 2;
        Alpha = _power * (Dimmest + ((1 - Dimmest) * breath));
    }
}
