using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Village;

/// <summary>The villages that a player visits, and what a visit leaves behind there.</summary>
internal static class Visits
{
    /// <summary>Another player's village as it stands, or the one that the server makes up for a rival.</summary>
    public static VillageState VillageOf(Player visitor, Rival rival)
    {
        if (FindOwner(visitor.Call, rival) is { } owner)
        {
            return owner.State.Village;
        }

        var tuning = visitor.Call.Tuning.Server;
        int level = Math.Clamp(visitor.Level + rival.VillageOffset, 0, tuning.Villages.Count - 1);
        // Drawn from the rival's id and the level, so the village stays the same however often the game asks for it.
        Random random = new((rival.Uid.Sum(letter => letter) * tuning.Villages.Count) + level);
        return VillageState.Empty(level) with
        {
            Buildings =
            [
                .. Enum.GetValues<HouseBonus>()
                    .Select(_ => new BuildingState(random.Next(tuning.Attack.BotStageMin, tuning.Attack.BotStageMax + 1))),
            ],
        };
    }

    /// <summary>The player behind a rival; null for those that the server plays.</summary>
    public static Player? FindOwner(Call call, Rival rival) => rival.IsPlayer ? Player.Find(call, rival.Uid) : null;

    /// <summary>The player whom a visit harms; null if the server plays the victim, or if nobody may harm the victim any more.</summary>
    public static Player? FindVictim(Player visitor, VisitState visit) =>
        FindOwner(visitor.Call, Rivals.Find(visitor.Call, visit.Victim)) is { } owner
        && !Rivals.HasSufferedEnough(visitor.Call, owner.Uid, owner.State.News)
        && (!Rivals.IsTiredOfVisitors(visitor.Call, owner.State.VisitedAt)
            || Friends.Of(visitor.Call, visitor.Uid).ContainsKey(owner.Uid))
            ? owner
            : null;

    /// <summary>
    /// The visit that a game is about to show or to end. A player with two games open makes both, but two of one kind may change places.
    /// </summary>
    public static VisitState? TakeUp(Player player, SlotType kind, bool isShown = false)
    {
        var state = player.State;

        // One that no game has shown yet is shown first.
        var visit = new[] { state.Visit, state.EarlierVisit }.OfType<VisitState>()
            .Where(due => due.Kind == kind && (due.Offer is not null || !isShown))
            .MinBy(static due => due.Offer is not null);
        if (visit is not null && visit != state.Visit)
        {
            (state.Visit, state.EarlierVisit) = (state.EarlierVisit, state.Visit);
        }

        return visit;
    }

    /// <summary>Counts a visit that the player has made, and removes it.</summary>
    public static void End(Player player, VisitState visit)
    {
        if (visit.Kind == SlotType.Attack)
        {
            player.State.Counts.Attacks++;
        }
        else
        {
            player.State.Counts.Raids++;
        }

        MoveOn(player, visit);
    }

    /// <summary>
    /// Makes the visits that were still due when the last game was closed, since the reels have granted them. They aren't counted, so that
    /// an interrupted lesson is shown again.
    /// </summary>
    public static void LeaveByClosing(Player player)
    {
        while (player.State.Visit is { } visit)
        {
            if (visit.Kind == SlotType.Attack)
            {
                AttackCalls.StrikeForAbsent(player);
            }
            else
            {
                RaidCalls.DigForAbsent(player);
            }

            player.State.MadeForAbsent = visit.Kind;
            MoveOn(player, visit);
        }
    }

    /// <summary>
    /// Whether the visit that a game reports was made for it already, since its player has started another game meanwhile.
    /// </summary>
    public static bool WasMade(Player player, SlotType kind)
    {
        bool wasMade = player.State.MadeForAbsent == kind;
        player.State.MadeForAbsent = wasMade ? null : player.State.MadeForAbsent;
        return wasMade;
    }

    /// <summary>What an attack meets at this moment: first the owner's corgi, if it is awake and quick enough, then a shield.</summary>
    public static Guard GuardOf(Player owner, DateTimeOffset moment)
    {
        if (owner.State.Pets.AtWork(PetsState.Corgi, owner.Call, moment) is { } corgi && owner.Call.Random.Succeeds(corgi.Defence))
        {
            return Guard.Pet;
        }

        return owner.State.Shields > 0 ? Guard.Shield : Guard.None;
    }

    /// <summary>A standing building breaks; a broken one loses a stage.</summary>
    public static BuildingState Strike(BuildingState building) => building switch
    {
        { Stage: 0 } => building,
        { IsBroken: false } => building with { IsBroken = true },
        _ => new BuildingState(building.Stage - 1, building.Stage > 1),
    };

    /// <summary>Takes from the owner what a raid costs them.</summary>
    /// <returns>Whether there was anything to take.</returns>
    public static bool Rob(Player owner)
    {
        var tuning = owner.Call.Tuning.Server;
        double most = tuning.Absence.RaidCapInRaids * tuning.Raid.Coins * owner.CoinFactor;
        long loss = (long)Math.Round(Math.Min(owner.Coins * tuning.Absence.RaidShare, most));
        return loss > 0 && owner.TakeCoins(loss);
    }

    /// <summary>Adds to the news that the owner hasn't read yet. If there are too many, the oldest are dropped.</summary>
    public static void Tell(Player owner, NewsState news)
    {
        int kept = owner.Call.Tuning.Server.Absence.NewsKept;
        owner.State.News = [.. owner.State.News.Append(news).OrderBy(known => known.Time).TakeLast(kept)];
        owner.State.VisitedAt = [.. owner.State.VisitedAt.Append(news.Time).Order().TakeLast(kept)];
    }

    /// <summary>Removes a visit that is no longer due, and chooses the victim of the next one of its kind.</summary>
    private static void MoveOn(Player player, VisitState visit)
    {
        (player.State.Visit, player.State.EarlierVisit) = (player.State.EarlierVisit, null);
        player.State.Victims.Visited =
            [.. player.State.Victims.Visited.Append(visit.Victim).TakeLast(player.Call.Tuning.Server.Bots.Count / 2)];
        if (visit.Kind == SlotType.Attack)
        {
            Rivals.ChooseAttackVictim(player);
        }
        else
        {
            Rivals.ChooseRaidVictim(player);
        }
    }
}
