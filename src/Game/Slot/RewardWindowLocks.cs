using R3;

namespace HoardQuest.Game.Slot;

/// <summary>Shows the chips that a spin has brought.</summary>
public interface IGameEventCoinsProcessor
{
    /// <summary>Its window is open or about to open, and no spin may begin.</summary>
    ReadOnlyReactiveProperty<bool> LockedByGetCoinsWindow { get; }
}

/// <summary>Hands out what a step of a tournament pays.</summary>
public interface ITournamentStepProcessor
{
    /// <inheritdoc cref="IGameEventCoinsProcessor.LockedByGetCoinsWindow"/>
    ReadOnlyReactiveProperty<bool> LockedByGetStepRewardWindow { get; }
}

/// <summary>Hands out what a tournament pays at its end.</summary>
public interface ITournamentController
{
    /// <inheritdoc cref="IGameEventCoinsProcessor.LockedByGetCoinsWindow"/>
    ReadOnlyReactiveProperty<bool> LockedByGetTournamentRewardWindow { get; }
}
