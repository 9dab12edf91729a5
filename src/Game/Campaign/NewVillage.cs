/*
 * Applies the server's answer to an attack to the local game. TakeOver unlocks collections first,
 * then builds a village model from the answer and either starts the new village through Begin or
 * only refreshes the houses of the present one. Begin changes the shared VillageModel before it
 * calls UpdatePrices and starts the preloader, because what follows reads the level from that
 * model.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Content;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.LiveEvents.GreatVillage;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Campaign;

/// <summary>Moves the player to the village that a conquest brings, with all that depends on its level.</summary>
public sealed class NewVillage(
    Container container,
    VillageModel village,
    ISettingsRepository settings,
    IGlobalCollectionsController collections,
    GreatVillageGameEventService greatVillage,
    IPlayerController player,
    IAnalyticsController analytics)
{
    /// <summary>
    /// Levels count from zero, so level 2 is the third village.
    /// </summary>
    private const int ThirdVillage = 2;

    /// <summary>Takes over how the server sees the village after an attack.</summary>
    public async Task TakeOver(AttackResponse attack)
    {
        foreach (var collection in attack.unlockedCollections)
        {
            collections.UnlockCollection(collection);
        }

        // An answer without a village still unlocks its collections, but changes nothing else.
        if (attack.village is not { } next)
        {
            return;
        }

        var known = await settings.GetSettingsAsync<VillageSettings>();
        var built = new VillageParametersToVillageModelAdapter(container, known.levelSettings).Convert(next);

        // The player may have taken the city on another computer before.
        if (attack.isVillageUpdated || next.level != village.Level)
        {
            // A differing level is enough even when the server reports no update: with level 3 in
            // the answer and 2 here, the village still begins anew.
            Begin(attack, next, built);
        }
        else
        {
            // Somebody may have hit the village since the player came to the map.
            village.UpdateHouseModels(built.HouseModels);
        }
    }

    private void Begin(AttackResponse conquest, VillageParameters next, VillageModel built)
    {
        // This must be asked before the model takes the new village's data, as it concerns the
        // village being left.
        if (village.Level == 0)
        {
            analytics.LogAppEvent(AnalyticsAppEvent.OBSStartCapturedCity);
        }

        village.SetHouseModels(built.HouseModels.Values);
        village.SetSkin(built.Level);
        village.SetShowedCongrats(next.showedCongrats);
        if (conquest.showGreatVillageReward)
        {
            greatVillage.TurnOnReward();
        }

        // Zero or less leaves the player's maximum as it is.
        if (conquest.maxEnergy > 0)
        {
            player.SetMaxEnergy(conquest.maxEnergy);
        }

        UpdatePrices(conquest);
        // The preloader wants a new instance for each use, hence Create and not Resolve. Nobody
        // waits for the download, so the map stays usable meanwhile.
        container.Create<AddressableAssetsPreloader>().PreDownload().Forget();
        analytics.LogAppEvent(AnalyticsAppEvent.VillageLevelUp, ("level", next.level));
        if (village.Level == ThirdVillage)
        {
            analytics.LogAppEvent(AnalyticsAppEvent.OBSStartEnteredThirdVillage);
        }
    }

    private void UpdatePrices(AttackResponse conquest)
    {
        // Both victim requests run on their own, and the lines below don't depend on their
        // answers.
        container.Resolve<RaidEnemyController>().VictimRequest().Forget();
        container.Resolve<AttackEnemyController>().VictimRequest().Forget();
        container.Resolve<IWheelModel>().UpdateSectors(village.Level);
        container.Resolve<IIAPModel>().UpdateProductsParameters();
        // If the answer brings no ad parameters, the present ones stay in force.
        if (conquest.adsRewardParameters is { } ads)
        {
            var parameters = container.Resolve<AdsRewardParameters>();
            parameters.UpdateCoinReward(ads.coinRewardAds);
            parameters.UpdateRequiredCoinAmountToShow(ads.coinRequiredAmountToShow);
        }
    }
}
