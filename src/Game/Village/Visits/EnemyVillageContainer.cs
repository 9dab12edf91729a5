namespace HoardQuest.Game.Village.Visits;

/// <summary>Holds the village that the player visits, for everybody who has to do with the visit.</summary>
public sealed class EnemyVillageContainer
{
    public EnemyVillage? EnemyVillage { get; set; }
}
