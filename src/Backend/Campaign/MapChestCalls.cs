/*
 * Shows which quads of the campaign map hold a chest, and pays out a drawn reward when one is
 * opened. Chests aren't stored: HasChest works them out from the open cities and from ChestsAt,
 * the time from which each quad may have one again. Opening moves that time on, which is what
 * removes the chest.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.Campaign;

/// <summary>Lays chests on the map, one in each quad with a city that is open, and opens them.</summary>
internal static class MapChestCalls
{
    private const int Quads = 36;

    public static void Add(CallMap calls)
    {
        calls.Play("guest/campaign/getCampaignChests", Show);
        calls.Play("guest/campaign/OpenCampaignChest/{quad}", Open);
    }

    private static GetCampaignChestsResponse Show(Player player) =>
        new() { chests = [.. Enumerable.Range(0, Quads).Select(quad => HasChest(player, quad))] };

    private static OpenCampaignChestsResponse? Open(Player player)
    {
        long quad = player.Call.Number("quad");
        if (quad is < 0 or >= Quads)
        {
            return null;
        }

        // Without a wait left, the quad has no open city, and the answer is null.
        if (!HasChest(player, (int)quad))
        {
            // The player may have opened it on another computer. This one has to know when the next comes.
            long wait = player.State.Campaign.ChestsAt.GetValueOrDefault((int)quad) - player.Call.NowMilliseconds;
            // Rounded up, so that 1500 ms become 2 seconds and the game doesn't come back too
            // early.
            return wait > 0 ? new() { timeToNext = (int)Math.Ceiling(wait / 1000.0) } : null;
        }

        int pause = player.Settings<CampaignSettings>().chestCoolDown;
        player.State.Campaign.ChestsAt[(int)quad] = player.Call.NowMilliseconds + pause * 1000L;
        // At least one row must fit the level and have a weight above 0, or Draw finds none and
        // throws.
        MapChestTuning[] rows = [.. player.Call.Tuning.Server.Campaign.MapChests.Where(row => row.FromLevel <= player.Level)];
        var drawn = player.Call.Random.Draw(rows, row => row.Weight);
        // Next leaves out its upper bound, hence the + 1: Min 2 and Max 4 give 2, 3 or 4.
        CampaignChestData reward = new()
        {
            reward = drawn.Reward,
            count = player.Call.Random.Next(drawn.Min, drawn.Max + 1),
        };
        RewardBook.Pay(player, RewardItem.Of(reward));
        player.Call.SynchroniseBalances();
        return new() { reward = reward, timeToNext = pause };
    }

    private static bool HasChest(Player player, int quad)
    {
        var campaign = player.State.Campaign;
        var cityQuads = player.Call.Tuning.Server.Campaign.CityQuads;
        // A quad never opened has no entry and counts as 0, so its chest is there at once.
        // CityQuads needs an entry for each city that isn't closed.
        return campaign.Cities.Where((city, number) => city.Status != CityState.Closed && cityQuads[number] == quad).Any()
            && campaign.ChestsAt.GetValueOrDefault(quad) <= player.Call.NowMilliseconds;
    }
}
