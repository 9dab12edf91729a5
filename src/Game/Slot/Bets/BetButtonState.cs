namespace HoardQuest.Game.Slot.Bets;

/// <summary>A step on the ladder of bets.</summary>
/// <param name="BetValue">The energy that a spin costs, and what every win is multiplied by.</param>
/// <param name="MinEnergy">The energy that the player must hold to choose it.</param>
/// <param name="Animate">True for the higher bets, which the bet button's animation advertises.</param>
public sealed record BetButtonState(int BetValue, long MinEnergy, bool Animate = true);
