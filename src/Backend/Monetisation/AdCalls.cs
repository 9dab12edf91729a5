/*
 * Answers the calls with which the game reads its ad counts and claims the reward for a watched
 * ad. Each claim is put to Player.WatchAd, which checks the limit of that AdKind and books the ad
 * in one step; its result decides whether energy, coins or building work is paid. Counts and
 * pauses are read after that, so the answer already includes the new ad. A refused claim gets the
 * same fields, filled with the unchanged values and the refused flag.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Village;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Monetisation;

/// <summary>
/// Pays for ads that were watched to their end, as often as the tuning allows. A refusal answers with what the player has.
/// </summary>
internal static class AdCalls
{
    public static void Add(CallMap calls)
    {
        calls.Play("guest/adsData", Count);
        calls.Play("guest/energyRewardForAds", PayEnergy);
        calls.Play("guest/coinRewardForAds", PayCoins);
        calls.Play("guest/energyRewardOnEmptyEnergyForAdsRequest", FillEmptyStore);
        calls.Play("guest/buildingFixRewardForAds/{building}", player => Build(player, AdKind.Fix));
        calls.Play("guest/buildingUpgradeRewardForAds/{building}", player => Build(player, AdKind.Upgrade));
    }

    /// <summary>
    /// The value nextChange is the shortest pause among the kinds that have an ad counting. Kinds
    /// without one are left out, since PauseOfAds would give a whole period for them, and 0 means
    /// that nothing is counting. With 5 minutes left for Coins and 2 for Fix it is 120000.
    /// </summary>
    private static AdsDataResponse Count(Player player) => new()
    {
        adsShowedCount = player.CountAds(AdKind.Coins),
        coinTimeRestoring = player.PauseOfAds(AdKind.Coins),
        adsBuildingUpgradeShowedCount = player.CountAds(AdKind.Upgrade),
        adsBuildingFixShowedCount = player.CountAds(AdKind.Fix),
        adsShowedCountOnEmptyEnergy = player.CountAds(AdKind.EmptyEnergy),
        emptyEnergyTimeRestoring = player.PauseOfAds(AdKind.EmptyEnergy),
        adsShowedCountForEnergy = player.CountAds(AdKind.Energy),
        nextChange = Enum.GetValues<AdKind>().Where(kind => player.CountAds(kind) > 0).Select(player.PauseOfAds).DefaultIfEmpty(0).Min(),
    };

    private static RewardForAdsResponse PayEnergy(Player player)
    {
        bool isPaid = player.WatchAd(AdKind.Energy);
        player.AddEnergy(isPaid ? player.Settings<AdsSettings>().energyRewardAds : 0);
        return Answer(player, AdKind.Energy) with { refused = !isPaid };
    }

    private static RewardForAdsResponse PayCoins(Player player)
    {
        bool isPaid = player.WatchAd(AdKind.Coins);
        // The rounding is that of DescribeAds, so the game is paid what it was told while the
        // factor stays the same. Math.Round takes halves to the even number: 2.5 gives 2.
        player.AddCoins(isPaid ? (long)Math.Round(player.Settings<AdsSettings>().coinRewardAds * player.CoinFactor) : 0);
        return Answer(player, AdKind.Coins) with { refused = !isPaid };
    }

    private static EnergyRewardOnEmptyEnergyAdsResponse FillEmptyStore(Player player)
    {
        bool isPaid = player.WatchAd(AdKind.EmptyEnergy);
        player.AddEnergy(isPaid ? player.Settings<AdsSettings>().energyRewardOnEmptyEnergy : 0);
        player.Call.SynchroniseBalances();
        return new()
        {
            refused = !isPaid,
            adsShowedCount = player.CountAds(AdKind.EmptyEnergy),
            timeRestoring = player.PauseOfAds(AdKind.EmptyEnergy),
            nextEnergyValue = player.Energy,
        };
    }

    private static BuildingRewardForAdsResponse Build(Player player, AdKind kind)
    {
        var building = player.Call.Choice<HouseBonus>("building");
        // The offer is checked first because WatchAd books the ad: in the other order, a building
        // outside the offered stages would use up one of the player's ads.
        bool isPaid = IsOffered(player, player.State.Village[building], kind) && player.WatchAd(kind);
        if (isPaid)
        {
            VillageCalls.Build(player, building);
        }

        return new()
        {
            refused = !isPaid,
            model = new VillageRecords(player.Call.Tuning).Describe(player.State.Village, building),
            adsShowedCount = player.CountAds(kind),
            timeRestoring = player.PauseOfAds(kind),
            rating = (int)player.State.Rating,
        };
    }

    private static bool IsOffered(Player player, BuildingState building, AdKind kind)
    {
        var settings = player.Settings<AdsSettings>();
        // A fix needs a broken building and an upgrade a whole one, each within its own range of
        // stages, both ends included. The upgrade's range is also capped below the last stage:
        // with Stages at 5 and a maximum of 7, stage 4 is still offered and stage 5 isn't.
        return kind == AdKind.Fix
            ? building.IsBroken && building.Stage >= settings.buildingFixMinStageAds && building.Stage <= settings.buildingFixMaxStageAds
            : !building.IsBroken
                && building.Stage >= settings.buildingUpgradeMinStageAds
                && building.Stage <= Math.Min(settings.buildingUpgradeMaxStageAds, player.Call.Tuning.Server.Building.Stages - 1);
    }

    private static RewardForAdsResponse Answer(Player player, AdKind kind) => new()
    {
        nextEnergyValue = player.VisibleEnergy,
        nextCoinValue = player.Coins,
        adsShowedCount = player.CountAds(kind),
        coinTimeRestoring = player.PauseOfAds(kind),
    };
}
