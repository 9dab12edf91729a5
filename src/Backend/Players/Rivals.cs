using System.Globalization;
using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Storage;
using HoardQuest.Backend.Tuning;
using HoardQuest.Backend.Village;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Players;

/// <summary>Those whom a player attacks and raids: the rivals that the server plays, and the others who play here.</summary>
internal static class Rivals
{
    // Two friends on one server want to meet, though the server plays dozens of rivals.
    private const double ChanceOfAnotherPlayer = 0.5;

    private const int FacesRemembered = 3;

    private static readonly TimeSpan Peace = TimeSpan.FromHours(1);

    public static void ChooseAttackVictim(Player player) =>
        // Other players may have a shield up.
        player.State.Victims.Attack = Choose(player, IsBeforeFirstAttack(player) ? 0 : ChanceOfAnotherPlayer);

    public static void ChooseRaidVictim(Player player)
    {
        player.State.Victims.Raid = Choose(player, ChanceOfAnotherPlayer);
        player.State.Victims.RaidIsNew = true;
    }

    /// <summary>
    /// The rival of this id. A player whose village has nothing to visit, since they have just moved,
    /// is replaced by a rival that the server plays.
    /// </summary>
    public static Rival Find(Call call, string uid)
    {
        var bots = call.Tuning.Server.Bots;
        if (bots.FirstOrDefault(bot => bot.Uid == uid) is { } bot)
        {
            return Rival.Of(bot);
        }

        var neighbour = call.Documents.Find<Neighbour>(Player.StatePath(uid));
        if (neighbour is null && MovedGuests.AccountOf(call.Documents, uid) is { } account)
        {
            return Find(call, account);
        }

        return neighbour?.Village.HasTargets() == true
            ? new Rival(uid, neighbour.Name, neighbour.Avatar, Wealth: 1, VillageOffset: 0, IsPlayer: true)
            : Rival.Of(bots[0]);
    }

    /// <summary>The next raid's victim as shown on the card, with the coins before the bet.</summary>
    public static VictimResponse DescribeRaidVictim(Player player)
    {
        var rival = Find(player.Call, player.State.Victims.Raid);
        return rival.Describe(player.Call.Tuning.Server.Raid.Coins * rival.Wealth * player.CoinFactor);
    }

    /// <summary>The next attack's victim as shown on the card, with the coins for the best building, before the bet.</summary>
    public static VictimResponse DescribeAttackVictim(Player player)
    {
        var rival = Find(player.Call, player.State.Victims.Attack);
        var attack = player.Call.Tuning.Server.Attack;
        double best = Visits.VillageOf(player, rival).Buildings.Max(building => attack.StageShare[building.Stage]);
        return rival.Describe(attack.Coins * rival.Wealth * player.CoinFactor * best);
    }

    /// <summary>The friends whom a player can choose to visit.</summary>
    public static IReadOnlyList<Found<Neighbour>> FindFriends(Player player) => Visitable(player, AllFriends(player));

    /// <summary>The others who have played here lately and can be visited.</summary>
    public static IReadOnlyList<Found<Neighbour>> FindNeighbours(Player player) =>
        Visitable(player, AllNeighbours(player).Where(found => !IsTiredOfVisitors(player.Call, found.Document.VisitedAt)));

    /// <summary>The player's friends, whether or not they can be visited.</summary>
    public static IEnumerable<Found<Neighbour>> AllFriends(Player player) =>
        from friend in Friends.Of(player.Call, player.Uid).Keys
        let document = player.Call.Documents.Find<Neighbour>(Player.StatePath(friend))
        where document is not null
        select new Found<Neighbour>(friend, document);

    /// <summary>The others who have played here lately, whether or not they can be visited.</summary>
    public static IEnumerable<Found<Neighbour>> AllNeighbours(Player player) =>
        player.Call.Documents.Query<Neighbour>(new DocumentQuery("players", LatestFirst: true)).Where(found => found.Id != player.Uid);

    /// <summary>
    /// Whether an absent player has as many visits to read about as are kept. After that, nothing more happens, so that every loss is in
    /// the news.
    /// </summary>
    public static bool HasSufferedEnough(Call call, string uid, IReadOnlyList<NewsState> news) =>
        news.Count >= call.Tuning.Server.Absence.NewsKept && !call.Services.Streams.IsOpenSince(uid, call.Now);

    /// <summary>
    /// Whether a player has had as many visits within an hour. Then only friends who choose to may come, or somebody who never stops
    /// spinning would leave nothing standing.
    /// </summary>
    public static bool IsTiredOfVisitors(Call call, IReadOnlyList<DateTimeOffset> visitedAt) =>
        visitedAt.Count(time => (call.Now - time).Duration() < Peace) >= call.Tuning.Server.Absence.NewsKept;

    /// <summary>
    /// Whether the player has yet to make a first attack, which should hit. This ends with the first village, because abandoned attacks
    /// aren't counted.
    /// </summary>
    public static bool IsBeforeFirstAttack(Player player) => player is { Level: 0, State.Counts.Attacks: 0 };

    // Nobody is hit twice in a row, not even by an attack and then a raid.
    private static string Choose(Player player, double chanceOfAnotherPlayer)
    {
        var random = player.Call.Random;
        var victims = player.State.Victims;
        string[] due = [victims.Attack, victims.Raid];
        if (random.NextDouble() < chanceOfAnotherPlayer
            && FindNeighbours(player).Where(neighbour => !due.Contains(neighbour.Id)).ToArray() is { Length: > 0 } neighbours)
        {
            return neighbours[random.Next(neighbours.Length)].Id;
        }

        // The server remembers neither the ruins nor the losses of those whom it plays,
        // so they are left alone until the player has forgotten, too.
        var all = player.Call.Tuning.Server.Bots;
        BotTuning[] bots = [.. all.Where(bot => !due.Contains(bot.Uid) && !victims.Visited.Contains(bot.Uid))];

        // There are fewer faces than rivals, and two in a row with the same face would look like one rival.
        string[] seen = [.. due, .. victims.Visited.TakeLast(FacesRemembered)];
        int[] faces = [.. all.Where(bot => seen.Contains(bot.Uid)).Select(bot => bot.Avatar)];
        if (bots.Where(bot => !faces.Contains(bot.Avatar)).ToArray() is { Length: > 0 } others)
        {
            bots = others;
        }

        return bots.Length > 0 ? bots[random.Next(bots.Length)].Uid : victims.Attack;
    }

    // Players who are still learning the reels are left in peace.
    private static IReadOnlyList<Found<Neighbour>> Visitable(Player player, IEnumerable<Found<Neighbour>> others)
    {
        int lessons = player.Settings<SlotMachineSettings>().numSpinsForAutospinEnabled;
        return
        [
            .. others.Where(found => found.Document.CanBeVisited(lessons)
                && !HasSufferedEnough(player.Call, found.Id, found.Document.News)),
        ];
    }
}

/// <summary>The little that others need to know of a player. What an earlier build hasn't kept is read as null.</summary>
internal sealed record Neighbour(string Name, string Avatar, long Rating, SpinsState Spins, VillageState Village)
{
    /// <summary>What others have done to the village and its owner hasn't read yet.</summary>
    public IReadOnlyList<NewsState> News { get; init => field = value ?? []; } = [];

    public IReadOnlyList<DateTimeOffset> VisitedAt { get; init => field = value ?? []; } = [];

    public bool CanBeVisited(int lessons) => Spins.Count >= lessons && Village.HasTargets();
}

/// <summary>A rival: how rich they are, and how far their village is ahead of the player's.</summary>
internal sealed record Rival(string Uid, string Name, string Avatar, double Wealth, int VillageOffset, bool IsPlayer = false)
{
    public static Rival Of(BotTuning bot) =>
        new(bot.Uid, bot.Name, bot.Avatar.ToString(CultureInfo.InvariantCulture), bot.Wealth, bot.VillageOffset);

    public VictimResponse Describe(double reward) => new() { name = Name, avatar = Avatar, reward = (long)Math.Round(reward) };
}
