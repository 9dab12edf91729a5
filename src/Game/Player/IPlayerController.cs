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

    void SetRatingValue(long value);

    void SetDuelTokensValue(long value);

    void SetNumSpins(long value);

    /// <summary>Sets when the next energy comes.</summary>
    void UpdateEnergyRestoringTime(DateTimeOffset next);

    void SetProfile(IProfileModel profile);

    void SetPayer(bool isPayer);
}
