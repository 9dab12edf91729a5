using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Says which object does which job for visits to other villages.</summary>
public static class VisitsInstaller
{
    public static void Install(Container container)
    {
        container.Bind<EnemyVillageContainer>().ToSelf();
        container.Bind<VisitorNews>().ToSelf();
        container.Bind<AttackEnemyModel>().ToSelf();
        container.Bind<AttackEnemyController>().ToSelf();
        container.Bind<RaidEnemyModel>().ToSelf();
        container.Bind<RaidEnemyController>().ToSelf();
    }
}
