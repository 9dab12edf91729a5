/*
 * Maps the calls with which a player claims a waiting reward, the calendar's uncollected days or
 * the great village present, and answers each with whether the claim went through.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.LiveEvents;

/// <summary>Rewards that wait for the player to claim them.</summary>
internal static class RewardCalls
{
    public static void Add(CallMap calls)
    {
        // The game adds this one to its balances itself, and opens the chests.
        calls.Play(
            "guest/GetReward/{reward}",
            player => new GetRewardResponse { success = RewardBook.Claim(player, player.Call.Text("reward")) });
        calls.Play("guest/marathon/receiveRewards", CollectCalendar);
        calls.Play("guest/greatvillage/collect", GrantGreatVillageReward);
    }

    private static GetMarathonRewardResponse CollectCalendar(Player player)
    {
        player.Call.SynchroniseBalances();
        return new() { success = Calendar.Collect(player) };
    }

    private static GreatVillageCollectResponse GrantGreatVillageReward(Player player)
    {
        if (!player.State.Gifts.GreatVillageIsDue)
        {
            return new();
        }

        // Cleared along with the grant, so that a repeated call finds nothing due and gets the
        // empty answer. GreatVillage.Keep sets it when the player moves on.
        player.State.Gifts.GreatVillageIsDue = false;
        RewardBook.Grant(player, GreatVillage.RewardId);
        return new() { successful = true };
    }
}
