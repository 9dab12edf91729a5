using HoardQuest.Game.Accounts;
using R3;

namespace HoardQuest.Game.Player;

/// <summary>Changes what the player has.</summary>
public interface IPlayerController
{
    IPlayerModel Model { get; }

    /// <summary>Spins since the player began.</summary>
    ReadOnlyReactiveProperty<long> NumSpins { get; }

    /// <inheritdoc cref="IPlayerModel.FreeFeedTime"/>
    ReadOnlyReactiveProperty<DateTime> FreeFeedTime => Model.FreeFeedTime;

    void SetCoinsValue(long value);

    void SetGuardValue(int value);

    void SetEnergyValue(long value);

    /// <summary>Sets how far energy comes back by itself.</summary>
    void SetMaxEnergy(long value);

    void SetRatingValue(long value);

    void SetDuelTokensValue(long value);

    void SetNumSpins(long value);

    /// <summary>Sets when the next energy comes.</summary>
    void UpdateEnergyRestoringTime(DateTimeOffset next);

    /// <summary>Sets when a pet was last fed for free.</summary>
    void SetFreeFeedTime(DateTime value);

    void SetProfile(IProfileModel profile);

    void SetPayer(bool isPayer);
}
