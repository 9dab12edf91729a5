/*
 * Guards the JSON form of the settings documents by sending a sample of each through its record
 * and back. Each row pairs a record type with a document, and the single theory hands both to
 * RoundTrip.AssertLossless. There the text is read with strict options, written again with the
 * same options, and the two texts are compared as JSON trees. A record that drops, renames or
 * reformats something therefore fails on its own row, without a server or stored settings being
 * involved.
 */
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Protocol;

/// <summary>
/// A row can fail in two ways. A member that the record does not know makes the strict reading
/// throw before anything is compared. Everything else shows up in the comparison, whose failure
/// message is the written JSON: a value that changed, a name spelled with other capitals, or a
/// member that is written though the sample lacks it. The order of members in an object does not
/// matter, but the order of elements in an array does. A new member of a record may thus need a
/// place in its sample too.
/// </summary>
public class SettingsTests
{
    /// <summary>
    /// The samples are texts because attribute arguments must be constants. Several values are
    /// there to catch a lossy type or converter: 5000000000 does not fit a 32-bit integer, and
    /// three days must return as 3:00:00:00, not in the default .NET form 3.00:00:00. Enumerations
    /// appear by name in some documents, such as "ResourceType": "Coins". ReferenceValue is a
    /// number in most triggers but true in the metadata trigger. Numeric keys such as "6" in
    /// DayRewards must come back as member names, and capitals differ within one document, as with
    /// duelCost and RestoreHPCost.
    /// </summary>
    [Theory]
    [InlineData(typeof(InitialSettings), """
        {
          "maxEnergy": 50, "energyRecover": 1, "facebookConnectCoins": 500000, "facebookConnectEnergy": 25,
          "facebookInviteCoins": 250000, "facebookInviteEnergy": 25, "coins": 250000,
          "energy": 50, "rating": 0, "petExpBooster": 1000, "food": 2, "clientTestVersion": 0,
          "maxSecondsForGameStartLoader": 120, "carelaneEnabled": false, "carelaneFaqEnabled": false,
          "hintsList": ["loader.hint.1"], "chestMayBeOpen": true, "taxMayBeCreate": false, "taxMayBeCollect": true,
          "riotMayBeCreate": false, "riotAlreadyBe": true, "cityIsComplete": true, "rateUsMinLevel": 2, "rateUsMaxLevel": 19,
          "rateUsCoinReward": 1000000, "rateUsEnergyReward": 20, "rateUsRaidBetMultiplierToShow": 3
        }
        """)]
    [InlineData(typeof(MechanicsUnlockSettings), """
        {
          "unlockBetXNecessaryLevel": 1, "unlockWheelNecessaryLevel": 1, "unlockCardCollectionsNecessaryLevel": 2,
          "unlockPetCollectionsNecessaryLevel": 4, "unlockChestsInShopNecessaryLevel": 3
        }
        """)]
    [InlineData(typeof(OneSignalSettings), """
        {
          "oneSignalAppId": "", "oneSignalRESTApiKey": "", "eventStartedTemplateId": "", "freeSpinTemplateId": "",
          "fullEnergyTemplateId": "", "getTaxesTemplateId": "", "tournamentOverTemplateId": "",
          "tournamentStartedTemplateId": "", "villageRaidedTemplateId": "", "villageUnderAttackTemplateId": ""
        }
        """)]
    [InlineData(typeof(SlotMachineSettings), """
        {
          "freeEnergyLimit": 30, "numSpinsForAutospinEnabled": 12, "debugSpinsLimit": 60, "energyMax": 6, "energyMin": 2,
          "singleCoinMoneyMin": 8000, "singleCoinMoneyMax": 16000, "doubleCoinMoneyMin": 20000, "doubleCoinMoneyMax": 36000,
          "tripleCoinMoneyMin": 90000, "tripleCoinMoneyMax": 150000, "singleChestMoneyMin": 5000, "singleChestMoneyMax": 13000,
          "doubleChestMoneyMin": 24000, "doubleChestMoneyMax": 40000, "tripleChestMoneyMin": 140000,
          "tripleChestMoneyMax": 220000, "nothingWeight": 225, "doubleChestWeight": 50, "singleChestWeight": 120,
          "doubleCoinWeight": 95, "singleCoinWeight": 192, "bonusWeight": 20, "energyWeight": 40, "chestWeight": 20,
          "coinsWeight": 36, "campaignWeight": 20, "raidWeight": 54, "defenceWeight": 48, "attackWeight": 74
        }
        """)]
    [InlineData(typeof(WheelSettings), """
        {
          "energyPrice": 20, "sectorsSettings": [{"item": 0, "reward": 170000, "possibility": 17}],
          "freeSpinCooldownInMilliseconds": 21600000,
          "levelSectorsSettings": [{"level": 0, "sectorsSettings": [{"item": 0, "reward": 170000, "possibility": 17}]}]
        }
        """)]
    [InlineData(typeof(VillageSettings), """{"levelSettings": [{"level": 0, "skin": "Default"}]}""")]
    [InlineData(typeof(CollectionsSettings), """
        {
          "chests": {
            "chest_1": {
              "id": "chest_1", "chanceOfDropFirstCard": 40, "chanceOfDropSecondCard": 20, "chanceOfDropThirdCard": 24,
              "chanceOfDropForthCard": 16, "cardCount": 3, "firstCardRarity": 0, "secondCardRarity": 0, "thirdCardRarity": 1,
              "forthCardRarity": 2
            }
          },
          "cards": {"0": {"id": 0, "rarity": 0, "sprite": "card_old_lantern", "title": "card.old_lantern", "count": 0, "collectionId": 1}},
          "collections": [
            {
              "needCount": 5, "id": 1, "sprite": "collection_lantern_trail",
              "description": "collection.lantern_trail.description", "title": "collection.lantern_trail.title",
              "rewards": [{"type": 0, "value": "racoon"}]
            }
          ]
        }
        """)]
    [InlineData(typeof(CampaignSettings), """
        {
          "enemyHealth": 3, "enemyInterval": 86400, "resistanceHealth": 1, "coinsPerCity": 7000, "coinsInterval": 3600,
          "resistanceInterval": 43200, "resistancePercent": 25, "cities": [{"unlockCities": [1], "unlockCollections": []}],
          "zoomingDuration": 1.5, "zoomingPercentage": 30, "unlockedCitiesLimit": 1, "chestCoolDown": 86400
        }
        """)]
    [InlineData(typeof(DuelSettings), """
        {
          "availableFromLevel": 3, "duelCost": 1, "roundTime": 10000, "sessionTime": 240000, "searchingTime": 4000,
          "playerHp": 100, "RestoreHPCost": 0.1, "RestoreHPCount": 15, "CatapultDamage": 50, "RiderDamage": 35,
          "WarriorDamage": 20, "LampHeal": 10, "GatesCompensation": 0.02, "Money": 0.05, "LampCompensation": 0.02,
          "NothingCompensation": 0.01, "DontDicePenalty": 0, "StartCountdownTime": 4000, "DebugDiceLimit": 20,
          "Rewards": [{"reward": 5, "Chance": 30, "Count": 25}], "FirstTimeMoney": 2000000, "FirstTimeEnergy": 50
        }
        """)]
    [InlineData(typeof(Rewards), """
        {
          "resourceRewards": [{"Id": "StartAwardReward.Coins", "ResourceType": "Coins", "RewardType": "Unique", "Amount": 250000}],
          "purchaseRewards": [
            {
              "Id": "first_time_sale_pack.offer", "StorePackId": "first_time_sale_pack", "PurchaseType": "InAppPurchase",
              "Discount": 0.8, "GoodsRewardId": "first_time_sale_pack.goods"
            }
          ],
          "rewardLists": [{"Id": "StartAwardReward", "RewardType": "Unique", "Rewards": ["StartAwardReward.Coins"]}]
        }
        """)]
    [InlineData(typeof(Offers), """
        {
          "maxOffersVisible": 2,
          "offers": [
            {
              "Id": "first_time_sale_pack", "Priority": 100, "RewardId": "first_time_sale_pack.offer",
              "LifeTime": "3:00:00:00", "ResetInterval": "0:00:00:00", "ResetIntervalType": "FromOfferOpened", "Repeat": 1
            }
          ]
        }
        """)]
    [InlineData(typeof(Events), """
        {
          "rewardEvents": [{"Id": "Welcome", "Repeat": 1, "RewardId": "BarbarianStep1", "EventCondition": ["!PetFound"]}],
          "offerEvents": [{"Id": "Sale", "OfferId": "dream_pack", "OpenOfferEventIds": ["Rich"], "CloseOfferEventIds": []}],
          "gameEvents": [
            {
              "Id": "BarbarianGameEvent", "OpenGameEventIds": [{"EventId": "AncientGameEvent", "StartDelay": "0:12:00:00"}],
              "TerminateGameEventIds": [], "LifeTime": "2:00:00:00", "ChipsForAttack": 10, "ChipsForBlockedAttack": 10,
              "ChipsForRaid": 0, "ChipsForPerfectRaid": 0, "ChipsForHit3Symbols": 0, "ChipsForConquerCity": 0, "ShowBar": true,
              "Probability": 1.0, "Steps": [{"Condition": 30, "RewardId": "BarbarianStep1", "GroupId": "BarbarianGroup1"}],
              "IsListenerOnlyRewards": false
            }
          ]
        }
        """)]
    [InlineData(typeof(TournamentsSettings), """
        {"PowerTournament": {"Id": "PowerTournament", "GameEventId": "PowerGameEvent", "RewardIds": ["Place1", "Place2"]}}
        """)]
    [InlineData(typeof(Triggers), """
        {
          "actionTriggers": [
            {
              "Id": "SpinOften", "ActionType": "Spin", "ProcessCondition": ["BarbarianTime"], "ReferenceValue": 50,
              "Match": "MoreOrEquals"
            }
          ],
          "inAppPurchaseTriggers": [
            {"Id": "Bought", "StorePackId": "dream_pack", "ProcessCondition": [], "ReferenceValue": 1, "Match": "Equals"}
          ],
          "contentOpenedTriggers": [{"Id": "PetFound", "ContentType": "RaidPet"}],
          "resourceTriggers": [{"Id": "Rich", "ResourceType": "Coins", "ReferenceValue": 5000000000, "Match": "More"}],
          "metadataTriggers": [
            {"Id": "MapOpen", "MetaName": "campaignAvailable", "ReferenceValue": true, "ValueType": "Bool", "Match": "Equals"}
          ],
          "timeTriggers": [{"Id": "BarbarianTime", "InitialTime": "2024-01-01T00:00:00Z", "Repeat": 0, "Intervals": ["2:00:00:00"]}]
        }
        """)]
    [InlineData(typeof(MarathonSettings), """
        {
          "ShortMarathon": {"Levels": [{"DaysRewardListId": ["Calendar1Day1"]}]},
          "LongMarathon": {
            "Levels": [
              {"DayRewards": {"6": "Calendar1Month7", "13": "Calendar1Month14", "20": "Calendar1Month21", "29": "Calendar1Month30"}}
            ]
          }
        }
        """)]
    [InlineData(typeof(AdsSettings), """
        {
          "energyMinimumThresholdForAds": 5, "energyRewardAds": 10, "energyMaxShowedADS": 1, "energyTimeRestoring": 28800000,
          "coinRewardAds": 200000, "coinMaxShowedADS": 2, "coinTimeRestoring": 28800000, "buildingFixMinStageAds": 1,
          "buildingFixMaxStageAds": 5, "buildingFixMaxShowedADS": 1, "buildingFixMinVillageLevel": 1,
          "buildingFixMaxVillageLevel": 19, "buildingUpgradeMinStageAds": 1, "buildingUpgradeMaxStageAds": 1,
          "buildingUpgradeMaxShowedADS": 1, "buildingUpgradeMinVillageLevel": 1, "buildingUpgradeMaxVillageLevel": 19,
          "buildingFixRewardsEnabled": true, "buildingUpgradeRewardsEnabled": true, "energyRewardOnEmptyEnergy": 30,
          "energyOnEmptyEnergyMaxAdsCount": 1, "energyOnEmptyEnergyMinLevel": 1, "energyOnEmptyEnergyMaxLevel": 19,
          "energyMinLevel": 1, "energyMaxLevel": 19, "coinsMinLevel": 1, "coinsMaxLevel": 19
        }
        """)]
    [InlineData(typeof(DynamicIapSettings), """
        {
          "shopSettings": {
            "chests": [{"chest_1": {"level": 1, "id": "chest_1", "value": 930000, "type": 4}}],
            "coins": [{"gold_1": {"level": 1, "id": "gold_1", "value": 3500000, "type": 0}}],
            "energy": [{"energy_1": {"level": 1, "id": "energy_1", "value": 30, "type": 1}}],
            "food": [{"pet_food_1": {"level": 1, "id": "pet_food_1", "value": 1, "type": 2}}],
            "experience": [{"pet_experience_1": {"level": 1, "id": "pet_experience_1", "value": 9000, "type": 3}}]
          }
        }
        """)]
    public void Settings_pass_through_their_record_unchanged(Type record, string document) => RoundTrip.AssertLossless(record, document);
}
