using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using R3;

namespace HoardQuest.Game.Player.Hud;

/// <summary>The player's energy as a number on its bar. A loss is written at once, a gain is counted up while the bar fills.</summary>
public sealed class EnergyValue : Node
{
    private readonly Label _text = new("") { Font = Fonts.Counter, Anchor = Anchor.Stretch };
    [Inject] private readonly IPlayerModel _player = null!;
    private (long Energy, long Most) _shown = (-1, -1);

    public EnergyValue()
    {
        Children = [_text];
    }

    /// <summary>The picture that fills up.</summary>
    public required Picture Progress { get; init; }

    protected override void Created()
    {
        _player.EnergyAmount.Subscribe(energy => Write(Math.Min(energy, _shown.Energy))).AddTo(Lifetime);
        _player.DynamicEnergyAmount.Subscribe(Follow).AddTo(Lifetime);
        _player.MaxEnergy.Subscribe(_ => Follow(_player.DynamicEnergyAmount.CurrentValue)).AddTo(Lifetime);
    }

    private void Follow(float energy)
    {
        if (_shown.Energy < _player.EnergyAmount.CurrentValue || _shown.Most != _player.MaxEnergy.CurrentValue)
        {
            // After a loss the bar still sinks, and shows more than there is.
            Write(Math.Min((long)energy, _player.EnergyAmount.CurrentValue));
        }

        Progress.Fill = Math.Clamp(energy / Math.Max(1, _player.MaxEnergy.CurrentValue), 0, 1);
    }

    // More than the bar holds is counted elsewhere.
    private void Write(long energy)
    {
        long most = _player.MaxEnergy.CurrentValue;
        (long Energy, long Most) next = (Math.Clamp(energy, 0, most), most);
        if (next == _shown)
        {
            return;
        }

        _shown = next;
        _text.Text = string.Create(CultureInfo.InvariantCulture, $"{next.Energy} / {most}");
    }
}
