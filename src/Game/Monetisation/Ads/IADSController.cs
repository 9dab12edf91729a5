using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>Shows ads that pay.</summary>
public interface IADSController
{
    /// <summary>Shows an ad, and tells whether the player has seen it to its end and has been paid.</summary>
    Task<bool> ShowAdsForEnergy();

    /// <inheritdoc cref="ShowAdsForEnergy"/>
    Task<bool> ShowAdsForCoin();

    /// <inheritdoc cref="ShowAdsForEnergy"/>
    Task<bool> ShowAdsForBuildingUpgrade(HouseBonus building);

    /// <inheritdoc cref="ShowAdsForEnergy"/>
    Task<bool> ShowAdsForBuildingFix(HouseBonus building);

    /// <summary>The same, for a duel that the player has won.</summary>
    Task<bool> ShowAdsForDuelReward(string duelId);

    /// <summary>The same, for a player who has no energy left.</summary>
    Task<bool> ShowAdsForEnergyOnEmptyEnergy();

    /// <summary>Counts the ads in this model from now on: somebody else may have signed in.</summary>
    void SetupAdsModel(ADSModel model);
}
