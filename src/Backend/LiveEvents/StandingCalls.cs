/*
 * Answers the ranking call by merging made-up rivals, friends and neighbours with the player into
 * one list sorted by rating. Each of the three lists is a filter over that order, and gives the
 * player's place and its top rows. The answer is the union of those rows plus the player, sorted
 * again.
 */
using System.Globalization;
using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.LiveEvents;

/// <summary>Ranks the player among rivals, friends and others who play on this server, in three lists.</summary>
internal static class StandingCalls
{
    private static readonly (string Name, Func<TournamentResponsePlayerInfo, bool> Holds)[] Lists =
    [
        ("friends", player => player.isFriend),
        ("country", player => player.sameCountry),
        ("global", player => player.isGlobal),
    ];

    public static void Add(CallMap calls) => calls.Play("guest/tournament/players", Rank);

    private static TournamentPlayersResponse Rank(Player player)
    {
        int rows = player.Call.Tuning.Server.Leaderboard.Rows;
        var self = Describe(player.Uid, player.State.Name, player.State.Avatar, player.State.Rating, isFriend: true);
        // The sort is stable and the player is appended last, so rivals with an equal rating stand
        // ahead.
        IReadOnlyList<TournamentResponsePlayerInfo> all = [.. FindRivals(player).Append(self).OrderByDescending(entry => entry.rating)];
        Dictionary<string, int> positions = [];
        HashSet<TournamentResponsePlayerInfo> shown = [];
        foreach ((string name, var holds) in Lists)
        {
            List<TournamentResponsePlayerInfo> list = [.. all.Where(holds)];
            // Counted from zero. Describe sets all three flags for the player, so the player is
            // found in each list.
            positions[name] = list.IndexOf(self);
            shown.UnionWith(list.Take(rows));
        }

        // The old entry must go before the copy is made: the copy carries positions, no longer
        // equals it, and the player would appear twice.
        shown.Remove(self);
        // With 50 rows, position 49 is still among those shown; 50 is not and sets the flag.
        self = self with { customPosition = positions.Values.Any(position => position >= rows), position = positions };
        return new() { players = [.. shown.Append(self).OrderByDescending(entry => entry.rating)] };
    }

    private static IEnumerable<TournamentResponsePlayerInfo> FindRivals(Player player)
    {
        // Made-up ratings grow with the time since the player began: a start of 1000 and 50.5 a
        // day give 1151 after three days, the fraction being cut off.
        double days = (player.Call.Now - player.State.Began).TotalDays;
        var bots = player.Call.Tuning.Server.Bots.Select(bot => new TournamentResponsePlayerInfo
        {
            uid = bot.Uid,
            name = bot.Name,
            avatarUrl = bot.Avatar.ToString(CultureInfo.InvariantCulture),
            rating = bot.RatingStart + (long)(bot.RatingPerDay * days),
            sameCountry = bot.SameCountry,
            isGlobal = true,
        });
        var friends = Friends.Of(player.Call, player.Uid);
        return bots.Concat(
            Rivals.AllFriends(player)
                .Concat(Rivals.AllNeighbours(player))
                .DistinctBy(static neighbour => neighbour.Id)
                .Select(neighbour => Describe(
                    neighbour.Id,
                    neighbour.Document.Name,
                    neighbour.Document.Avatar,
                    neighbour.Document.Rating,
                    friends.ContainsKey(neighbour.Id))));
    }

    private static TournamentResponsePlayerInfo Describe(string uid, string name, string avatar, long rating, bool isFriend) => new()
    {
        uid = uid,
        name = name,
        avatarUrl = avatar,
        rating = rating,
        isFriend = isFriend,
        sameCountry = true,
        isGlobal = true,
    };
}
