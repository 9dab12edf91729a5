/*
 * Answers four guest calls, one that tells what connecting Facebook pays and three that pay a
 * bonus. Both payments work alike: they test a flag in the player's gifts and, only if it is
 * unset, set it and add the coins and energy that InitialSettings names. The answer carries the
 * current balances either way, and its successful field tells whether this very call paid.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;

namespace HoardQuest.Backend.Accounts;

/// <summary>What the game pays once for connecting Facebook and once for rating it.</summary>
internal static class BonusCalls
{
    public static void Add(CallMap calls)
    {
        calls.Play("guest/facebook/connect/data", Describe);
        calls.Play("guest/receiveReward", PayForConnecting);
        // Shares handler and flag with the route above, so once either has paid, both answer
        // successful = false.
        calls.Play("guest/receiveReward/notSynch", PayForConnecting);
        calls.Play("guest/receiveRewardBeforeReview", PayForReview);
    }

    private static GetRewardDataForFacebookConnectResponse Describe(Player player)
    {
        var settings = player.Settings<InitialSettings>();
        return new() { coinsReward = settings.facebookConnectCoins, energyReward = settings.facebookConnectEnergy };
    }

    private static ReceiveRewardForMigratingToFacebookResponse PayForConnecting(Player player)
    {
        // Testing the flag first spares paid players the account lookup. Without a Facebook id the
        // flag stays unset, so a later call can still pay.
        bool isDue = !player.State.Gifts.ConnectRewardTaken && Friends.FacebookIdOf(player.Call, player.Uid) is not null;
        if (isDue)
        {
            var settings = player.Settings<InitialSettings>();
            player.State.Gifts.ConnectRewardTaken = true;
            player.AddCoins(settings.facebookConnectCoins);
            player.AddEnergy(settings.facebookConnectEnergy);
        }

        return new() { successful = isDue, coins = player.Coins, energy = player.VisibleEnergy };
    }

    private static ReceiveRewardBeforeReviewFacebookResponse PayForReview(Player player)
    {
        bool isDue = !player.State.Gifts.ReviewBonusTaken;
        if (isDue)
        {
            var settings = player.Settings<InitialSettings>();
            player.State.Gifts.ReviewBonusTaken = true;
            player.AddCoins(settings.rateUsCoinReward);
            player.AddEnergy(settings.rateUsEnergyReward);
            player.Call.SynchroniseBalances();
        }

        return new() { successful = isDue, coins = player.Coins, energy = player.VisibleEnergy };
    }
}
