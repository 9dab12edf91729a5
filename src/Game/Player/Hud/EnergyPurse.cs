using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.Player.Hud;

/// <summary>The player's energy where there is no bar for it, with what a bar couldn't hold.</summary>
public sealed class EnergyPurse : CountedValue
{
    [Inject] private readonly IPlayerModel _player = null!;

    protected override long Amount => _player.EnergyAmount.CurrentValue;

    protected override void Write(long amount)
    {
        long most = _player.MaxEnergy.CurrentValue;
        Text.Text = amount > most
            ? StringFormatHelper.ConvertValueToThousedFormat(amount)
            : string.Create(CultureInfo.InvariantCulture, $"{amount}/{most}");
    }
}
