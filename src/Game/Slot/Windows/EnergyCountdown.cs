/*
 * Writes its text anew whenever the player's remaining time changes, and reads the amount of
 * energy from the game model at that moment. The subscription starts in Created, when the injected
 * models are there, and ends with the label's Lifetime.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Player;
using HoardQuest.Game.Slot.Effects;
using R3;

namespace HoardQuest.Game.Slot.Windows;

/// <summary>Says how much energy comes next, and when.</summary>
public sealed class EnergyCountdown : Label
{
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly IGameModel _gameModel = null!;

    public EnergyCountdown()
        : base("") => (Font, FontSize) = (Fonts.Counter, 58);

    protected override void Created()
    {
        base.Created();
        _player.RemainingTimeRestoreEnergy
            .Subscribe(remaining => SetKey(Texts.SlotSpinIn, EnergyTimer.Parameters(_gameModel.EnergyRecover, remaining)))
            .AddTo(Lifetime);
    }
}
