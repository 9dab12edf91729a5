using System.Text.Json.Serialization;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Players;

/// <summary>A village as it stands; its buildings are in the order of their numbers.</summary>
internal sealed record VillageState(int Level, IReadOnlyList<BuildingState> Buildings, bool ShowedCongrats = false)
{
    public BuildingState this[HouseBonus building] => Buildings[(int)building];

    /// <summary>
    /// The village's number among those that the game has now. If an operator has taken this one out, the player plays on in the last one,
    /// with the same buildings, until it returns.
    /// </summary>
    public int LevelAmong(IReadOnlyList<VillageTuning> villages) => Math.Min(Level, villages.Count - 1);

    public static VillageState Empty(int level) => new(level, new BuildingState[Enum.GetValues<HouseBonus>().Length]);

    public VillageState With(HouseBonus building, BuildingState state) =>
        this with { Buildings = [.. Buildings.Select((standing, number) => number == (int)building ? state : standing)] };

    /// <summary>Whether a visitor finds something to strike, and not only a wall.</summary>
    public bool HasTargets() => Buildings.Where((_, number) => number != (int)HouseBonus.Wall).Any(building => building.Stage > 0);

    public bool IsComplete(int stages) => Buildings.All(building => building.Stage >= stages && !building.IsBroken);
}

/// <summary>A building; at stage 0 there is none yet.</summary>
internal readonly record struct BuildingState(
    [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] int Stage,
    [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] bool IsBroken = false);
