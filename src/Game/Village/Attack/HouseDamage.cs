using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Attack;

/// <summary>What a shot leaves of a building.</summary>
public static class HouseDamage
{
    /// <summary>Takes a stage from the building for every level that it loses.</summary>
    /// <param name="house">The building that was hit.</param>
    /// <param name="nextLevel">Its level from now on.</param>
    /// <param name="stages">The highest stage that there are pictures of.</param>
    public static void Damage(this HouseModel house, long nextLevel, int stages)
    {
        int lost = (int)(house.Level.CurrentValue - nextLevel);
        int stage = Math.Max(0, Math.Min(house.Stage.CurrentValue - lost, stages));
        house.SetLevel(nextLevel);
        house.SetStatus(stage > 0 ? HouseStatus.Broken : HouseStatus.None);
        house.SetStage(stage);
        house.SetNextStage(stage < stages ? stage + 1 : 0);
        house.Change();
    }
}
