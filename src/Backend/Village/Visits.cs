using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Village;

/// <summary>The villages that a player visits, and what a visit leaves behind there.</summary>
internal static class Visits
{
    /// <summary>Another player's village as it stands, or the one that the server plays for a rival.</summary>
    public static VillageState VillageOf(Player visitor, Rival rival)
    {
        if (Player.Find(visitor.Call, rival.Uid) is { } owner)
        {
            return owner.State.Village;
        }

        ServerTuning tuning = visitor.Call.Tuning.Server;
        int level = Math.Clamp(visitor.Level + rival.VillageOffset, 0, tuning.Villages.Count - 1);
        // Drawn from the rival's name, so his village looks the same at every visit.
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

    /// <summary>A standing building breaks; a broken one loses a stage.</summary>
    public static BuildingState Strike(BuildingState building) => building switch
    {
        { Stage: 0 } => building,
        { IsBroken: false } => building with { IsBroken = true },
        _ => new BuildingState(building.Stage - 1, building.Stage > 1),
    };

    /// <summary>Keeps the news for the owner until he starts the game again; the oldest go first.</summary>
    public static void Tell(Player owner, Player visitor, InteractionType type)
    {
        NewsState news = new(type, visitor.State.Name, visitor.State.Avatar, owner.Call.Now);
        owner.State.News = [.. owner.State.News.Append(news).TakeLast(owner.Call.Tuning.Server.Absence.NewsKept)];
    }
}
