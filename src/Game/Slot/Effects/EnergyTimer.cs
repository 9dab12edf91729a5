using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Player;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Says on the energy bar when more will come, that the bar is full, or how much more there is than it holds.</summary>
public sealed class EnergyTimer : Node
{
    private static readonly FontStyle Small = Fonts.Counter with { Size = 32, Color = new Color(0xD9, 0xFF, 0xF0) };

    private const float Aside = 256;

    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly IGameModel _gameModel = null!;

    public EnergyTimer() => Children = [TimerOverflowEnergy, TimerRecoveryEnergy, TimerFullEnergy];

    /// <summary>The bar that it belongs to.</summary>
    public required Picture Bar { get; init; }

    public EnergyAnimatedCounter TimerOverflowEnergy { get; } = new() { Font = Small, Anchor = Anchor.Stretch, FormatString = "{0}" };

    public Label TimerRecoveryEnergy { get; } = new("") { Font = Small, Anchor = Anchor.Stretch };

    public Label TimerFullEnergy { get; } = new(Texts.SlotFull) { Font = Small, Anchor = Anchor.Stretch };

    public void FramesRecoveryEnergy(EnergyFrame frame)
    {
        TimerOverflowEnergy.Enabled = frame.HasFlag(EnergyFrame.Overflow);
        TimerRecoveryEnergy.Enabled = frame.HasFlag(EnergyFrame.Recovery);
        TimerFullEnergy.Enabled = frame.HasFlag(EnergyFrame.Full);
    }

    // The wisp on the bar keeps to the end of the filling, so there is more room on the other side.
    protected override void LateUpdate() => X = Bar.X + (Bar.Fill > 0.5f ? -Aside : Aside);

    protected override void Created()
    {
        _player.EnergyAmount.CombineLatest(_player.MaxEnergy, static (energy, most) => energy - most).Subscribe(spare =>
        {
            TimerOverflowEnergy.EnergyValue = spare;
            Show();
        }).AddTo(Lifetime);
        _player.RemainingTimeRestoreEnergy.Subscribe(_ => Show()).AddTo(Lifetime);
    }

    private void Show()
    {
        long energy = _player.EnergyAmount.CurrentValue, most = _player.MaxEnergy.CurrentValue;
        var remaining = _player.RemainingTimeRestoreEnergy.Value;
        FramesRecoveryEnergy(energy > most ? EnergyFrame.Overflow : energy == most ? EnergyFrame.Full : EnergyFrame.Recovery);
        if (energy < most)
        {
            // Right after the first spin from a full bar the server has yet to say when the next energy comes.
            TimerRecoveryEnergy.Visible = remaining > TimeSpan.Zero;
            TimerRecoveryEnergy.SetKey(
                Texts.SlotSpinIn,
                string.Create(CultureInfo.InvariantCulture, $"{_gameModel.EnergyRecover} "),
                remaining.TotalHours < 1
                    ? remaining.ToString(@"mm\:ss", CultureInfo.InvariantCulture)
                    : StringFormatHelper.ConvertTimeToCountdown(remaining));
        }
    }
}
