using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Village;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Players;

/// <summary>Amounts that the game names itself: the coins of a visit that it had to make up, and the price of a chest.</summary>
internal static class GainCalls
{
    public static void Add(CallMap calls) => calls.Play<GainRequest>("guest/gain", Book);

    // The game understands an empty answer as a refusal, and then opens no chest.
    private static GainResponse? Book(Player player, GainRequest gain)
    {
        bool isRightful = gain is { addEnergy: 0, addFood: 0, addExperience: 0 }
            && (gain.addCoins < 0 ? BuyChest(player, -gain.addCoins) : PayVisit(player, gain.addCoins));
        if (!isRightful)
        {
            return null;
        }

        player.Call.SynchroniseBalances();
        return new()
        {
            nextValueOfCoins = player.Coins,
            nextValueOfEnergy = player.Energy,
            nextValueOfFood = player.State.Pets.Food,
            nextValueOfExperience = player.State.Pets.Experience,
        };
    }

    private static bool BuyChest(Player player, long price)
    {
        var chests =
            player.Settings<DynamicIapSettings>().shopSettings.chests[player.Level];
        int level = player.Settings<MechanicsUnlockSettings>().unlockChestsInShopNecessaryLevel;
        if (player.Level < level
            || chests.Values.FirstOrDefault(chest => chest.value == price) is not { } chest
            || !player.TakeCoins(price))
        {
            return false;
        }

        // The game opens the chest as soon as the reward arrives, or at its next start if it is closed before.
        RewardBook.Grant(player, RewardBook.RewardOf(chest.id));
        return true;
    }

    private static bool PayVisit(Player player, long coins)
    {
        var most = player.Call.Tuning.Server.GeneratedVisits;
        if (player.State.Visit is not { } visit
            || coins > (visit.Kind == SlotType.Attack ? most.AttackCoinsMax : most.RaidCoinsMax) * visit.Bet)
        {
            return false;
        }

        player.AddCoins(coins);
        Visits.End(player, visit);
        return true;
    }
}
