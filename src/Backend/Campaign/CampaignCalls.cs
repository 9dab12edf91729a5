/*
 * Answers the game's look at the map, its collecting of taxes and its question for news. The two
 * that report let CampaignClock bring taxes and riots up to date first, since time changes the map
 * only when asked to. Collecting doesn't advance the clock itself: it pays what already stands in
 * Taxes.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Backend.Campaign;

/// <summary>Tells how the campaign map stands, and pays its taxes.</summary>
internal static class CampaignCalls
{
    public static void Add(CallMap calls)
    {
        calls.Play("guest/campaign/checkForAttacks", CheckForAttacks);
        calls.Play("guest/campaign/collectTaxes", CollectTaxes);
        calls.Play("guest/campaign/ReadyToBadge", TellNews);
    }

    private static CheckForAttacksResponse CheckForAttacks(Player player)
    {
        CampaignClock.Advance(player);
        // The values are set in the order written, so walls are mended before Describe reads the
        // cities.
        return new()
        {
            reset = CampaignClock.MendWalls(player),
            timeToRebel = CampaignClock.TimeToRiot(player),
            campaign = player.State.Campaign.Describe(player.Call),
        };
    }

    private static CollectTaxesResponse CollectTaxes(Player player)
    {
        var campaign = player.State.Campaign;
        // Held before the reset, as the answer needs it too; at 0, nothing is paid and successful
        // is false.
        long taxes = campaign.Taxes;
        player.AddCoins(taxes);
        campaign.Taxes = 0;
        player.Call.SynchroniseBalances();
        return new() { successful = taxes > 0 };
    }

    private static ReadyToBadgeResponse TellNews(Player player)
    {
        CampaignClock.Advance(player);
        var campaign = player.State.Campaign;
        return new()
        {
            TaxesCanBeTaken = campaign.Taxes > 0,
            TaxesCanBeGenerated = campaign.HasCalmCity,
            RebelCanBeGenerated = CampaignClock.CanRiot(player),
            RebelAlreadyGenerated = campaign.HasRiot,
            VillageBuilt = campaign.HasEnemy && player.State.Village.IsComplete(player.Call.Tuning.Server.Building.Stages),
        };
    }
}
