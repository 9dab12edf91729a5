using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.Player.Hud;

/// <summary>The player's coins.</summary>
public sealed class CoinValue : CountedValue
{
    [Inject] private readonly IPlayerModel _player = null!;

    protected override long Amount => _player.MoneyAmount.CurrentValue;

    protected override void Write(long amount) =>
        Text.SetText(StringFormatHelper.WriteGrouped(amount, stackalloc char[StringFormatHelper.LongestNumber]));
}
