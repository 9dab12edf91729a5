/*
 * Compares the names in the shipped settings files with lists written out here, so that a field
 * can't be added, dropped or renamed unnoticed. The first theory checks the top level of whole
 * documents, the second the entries of lists inside them, and both split one text into names and
 * compare it sorted. The last test walks through every document and checks the size of its
 * numbers. All of them read the raw entries in ShippedTuning and not the typed server tuning,
 * where a surplus name might not show.
 */
using System.Text.Json;
using HoardQuest.Backend.Tuning;
using static HoardQuest.Backend.Tests.Tuning.ShippedTuning;

namespace HoardQuest.Backend.Tests.Tuning;

/// <summary>Clients read the settings by name and take a misspelt or missing entry for 0.</summary>
public sealed class SettingsFieldTests
{
    /// <summary>
    /// Each row names a document and all of its top-level fields, parted by single spaces. Both
    /// sides are sorted, so order is free, but case and spelling count. A long list is joined from
    /// several texts, and each but the last must end with a space: without it "energy " and
    /// "rating" would become the one name "energyrating" and the row would fail. A double space
    /// fails too, as it yields an empty name. Whoever adds a field to a document must add it here
    /// as well.
    /// </summary>
    [Theory]
    [InlineData(
        "init",
        "maxEnergy energyRecover facebookConnectCoins facebookConnectEnergy facebookInviteCoins facebookInviteEnergy coins energy "
        + "rating petExpBooster food clientTestVersion maxSecondsForGameStartLoader carelaneEnabled carelaneFaqEnabled hintsList "
        + "chestMayBeOpen taxMayBeCreate taxMayBeCollect riotMayBeCreate riotAlreadyBe cityIsComplete rateUsMinLevel rateUsMaxLevel "
        + "rateUsCoinReward rateUsEnergyReward rateUsRaidBetMultiplierToShow")]
    [InlineData(
        "oneSignalSettings",
        "oneSignalAppId oneSignalRESTApiKey eventStartedTemplateId freeSpinTemplateId fullEnergyTemplateId "
        + "getTaxesTemplateId tournamentOverTemplateId tournamentStartedTemplateId villageRaidedTemplateId "
        + "villageUnderAttackTemplateId")]
    [InlineData(
        "slot",
        "freeEnergyLimit numSpinsForAutospinEnabled debugSpinsLimit energyMax energyMin singleCoinMoneyMin "
        + "singleCoinMoneyMax doubleCoinMoneyMin doubleCoinMoneyMax tripleCoinMoneyMin tripleCoinMoneyMax "
        + "singleChestMoneyMin singleChestMoneyMax doubleChestMoneyMin doubleChestMoneyMax tripleChestMoneyMin "
        + "tripleChestMoneyMax nothingWeight doubleChestWeight singleChestWeight doubleCoinWeight singleCoinWeight "
        + "bonusWeight energyWeight chestWeight coinsWeight campaignWeight raidWeight defenceWeight attackWeight")]
    [InlineData(
        "collections",
        "chests cards collections")]
    [InlineData(
        "village",
        "levelSettings")]
    [InlineData(
        "dynamicIapSettings",
        "shopSettings")]
    [InlineData(
        "mechanicsUnlockSettings",
        "unlockBetXNecessaryLevel unlockWheelNecessaryLevel unlockCardCollectionsNecessaryLevel "
        + "unlockPetCollectionsNecessaryLevel unlockChestsInShopNecessaryLevel")]
    [InlineData(
        "wheel",
        "energyPrice sectorsSettings freeSpinCooldownInMilliseconds levelSectorsSettings")]
    [InlineData(
        "campaign",
        "enemyHealth enemyInterval resistanceHealth coinsPerCity coinsInterval resistanceInterval resistancePercent "
        + "cities zoomingDuration zoomingPercentage unlockedCitiesLimit chestCoolDown")]
    [InlineData(
        "adsSettings",
        "energyMinimumThresholdForAds energyRewardAds energyMaxShowedADS energyTimeRestoring coinRewardAds "
        + "coinMaxShowedADS coinTimeRestoring buildingFixMinStageAds buildingFixMaxStageAds buildingFixMaxShowedADS "
        + "buildingFixMinVillageLevel buildingFixMaxVillageLevel buildingUpgradeMinStageAds buildingUpgradeMaxStageAds "
        + "buildingUpgradeMaxShowedADS buildingUpgradeMinVillageLevel buildingUpgradeMaxVillageLevel "
        + "buildingFixRewardsEnabled buildingUpgradeRewardsEnabled energyRewardOnEmptyEnergy energyOnEmptyEnergyMaxAdsCount "
        + "energyOnEmptyEnergyMinLevel energyOnEmptyEnergyMaxLevel energyMinLevel energyMaxLevel coinsMinLevel "
        + "coinsMaxLevel")]
    [InlineData(
        "duel",
        "availableFromLevel duelCost roundTime sessionTime searchingTime playerHp RestoreHPCost RestoreHPCount "
        + "CatapultDamage RiderDamage WarriorDamage LampHeal GatesCompensation Money LampCompensation NothingCompensation "
        + "DontDicePenalty StartCountdownTime DebugDiceLimit Rewards FirstTimeMoney FirstTimeEnergy")]
    [InlineData(
        "rewards",
        "resourceRewards purchaseRewards rewardLists")]
    [InlineData(
        "offers",
        "maxOffersVisible offers")]
    [InlineData(
        "events",
        "rewardEvents offerEvents gameEvents")]
    [InlineData(
        "triggers",
        "actionTriggers inAppPurchaseTriggers contentOpenedTriggers resourceTriggers metadataTriggers timeTriggers")]
    [InlineData(
        "marathons",
        "ShortMarathon LongMarathon")]
    public void Documents_have_exactly_their_fields(string document, string fields) =>
        Assert.Equal(fields.Split(' ').Order(), Files[document].Members.Keys.Order());

    /// <summary>
    /// Each row names a document, a list in it and the fields that every entry of the list must
    /// have. No field is optional: a resource reward without its Amount fails, and so does one with
    /// a fifth field. Entries are checked one by one, so the failure tells which of them differ. An
    /// empty list passes, because there is no entry to compare. Only names are compared here, not
    /// the kinds or ranges of the values.
    /// </summary>
    [Theory]
    [InlineData("rewards", "resourceRewards", "Id ResourceType RewardType Amount")]
    [InlineData("rewards", "purchaseRewards", "Id StorePackId PurchaseType Discount GoodsRewardId")]
    [InlineData("rewards", "rewardLists", "Id RewardType Rewards")]
    [InlineData("offers", "offers", "Id Priority RewardId LifeTime ResetInterval ResetIntervalType Repeat")]
    [InlineData("triggers", "timeTriggers", "Id InitialTime Repeat Intervals")]
    [InlineData(
        "events",
        "gameEvents",
        "Id OpenGameEventIds TerminateGameEventIds LifeTime ChipsForAttack ChipsForBlockedAttack ChipsForRaid "
        + "ChipsForPerfectRaid ChipsForHit3Symbols ChipsForConquerCity ShowBar Probability Steps IsListenerOnlyRewards")]
    [InlineData("collections", "collections", "needCount id sprite description title rewards")]
    [InlineData("village", "levelSettings", "level skin")]
    [InlineData("campaign", "cities", "unlockCities unlockCollections")]
    public void Entries_have_exactly_their_fields(string document, string list, string fields) =>
        Assert.All(Files[document][list].Items, entry => Assert.Equal(fields.Split(' ').Order(), entry.Members.Keys.Order()));

    [Fact]
    public void Whole_numbers_fit_the_clients_fields()
    {
        // Names comes from the JSON files in the folder, so a new document is checked without
        // being listed here.
        foreach (string name in Names)
        {
            AssertFits(Files[name]);
        }
    }

    /// <summary>
    /// Goes down through objects and lists until it meets a number. It calls itself inside
    /// Assert.All, which gathers the failures of one level, so a single run reports all numbers
    /// that are too big and not just the first.
    /// </summary>
    private static void AssertFits(TuningEntry entry)
    {
        // The JSON kind decides the way down. Texts, booleans and nulls match no branch and end
        // the walk without a check.
        if (entry.Value.ValueKind == JsonValueKind.Object)
        {
            Assert.All(entry.Members.Values, AssertFits);
        }
        else if (entry.Value.ValueKind == JsonValueKind.Array)
        {
            Assert.All(entry.Items, AssertFits);
        }
        else if (entry.Value.ValueKind == JsonValueKind.Number)
        {
            // Taking the absolute value gives one bound for both signs: 2147483647 and -2147483647
            // pass, 2147483648 fails. The number is read as a fraction, so 0.5 can be checked as
            // well as a whole number.
            Assert.True(Math.Abs(entry.Fraction) <= int.MaxValue, $"{entry} needs more than 32 bits.");
        }
    }
}
