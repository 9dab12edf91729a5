using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Says beside the energy bar when more will come, or that there is enough.</summary>
public sealed class EnergyTimer : Node
{
    private static readonly FontStyle Small = Fonts.Counter with { Size = 32, Color = new Color(0xD9, 0xFF, 0xF0) };

    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly IGameModel _gameModel = null!;

    public EnergyTimer() => Children = [TimerOverflowEnergy, TimerRecoveryEnergy, TimerFullEnergy];

    public EnergyAnimatedCounter TimerOverflowEnergy { get; } = new() { Font = Small, Anchor = Anchor.Stretch, FormatString = "{0}" };

    public Label TimerRecoveryEnergy { get; } = new("") { Font = Small, Anchor = Anchor.Stretch };

    public Label TimerFullEnergy { get; } = new(Texts.SlotFull) { Font = Small, Anchor = Anchor.Stretch };

    public void FramesRecoveryEnergy(EnergyFrame frame)
    {
        TimerOverflowEnergy.Enabled = frame.HasFlag(EnergyFrame.Overflow);
        TimerRecoveryEnergy.Enabled = frame.HasFlag(EnergyFrame.Recovery);
        TimerFullEnergy.Enabled = frame.HasFlag(EnergyFrame.Full);
    }

    protected override void Created()
    {
        _player.EnergyAmount.Subscribe(energy => TimerOverflowEnergy.EnergyValue = energy - _player.MaxEnergy.CurrentValue).AddTo(Lifetime);
        _player.RemainingTimeRestoreEnergy.Subscribe(Show).AddTo(Lifetime);
    }

    private void Show(TimeSpan remaining)
    {
        long energy = _player.EnergyAmount.CurrentValue, most = _player.MaxEnergy.CurrentValue;
        FramesRecoveryEnergy(energy > most ? EnergyFrame.Overflow : energy == most ? EnergyFrame.Full : EnergyFrame.Recovery);
        if (energy < most)
        {
            TimerRecoveryEnergy.SetKey(Texts.SlotSpinIn, $"{_gameModel.EnergyRecover} ", remaining.ToString(@"mm\:ss", CultureInfo.InvariantCulture));
        }
    }
}
