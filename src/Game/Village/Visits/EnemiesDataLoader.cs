/*
 * Fills a raid pair and an attack pair of model and controller from the main response, then binds
 * all four in the container.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Loads the players whom the next raid and the next attack visit.</summary>
internal sealed class EnemiesDataLoader(Container container) : BaseDataLoader("enemies_init", "enemies_inited")
{
    protected override async Task Load(RequiredData requiredData)
    {
        var response = requiredData.Get<GameModelMainResponse>();
        RaidEnemyModel raidModel = new();
        AttackEnemyModel attackModel = new();
        var raid = container.Create<RaidEnemyController>(raidModel);
        var attack = container.Create<AttackEnemyController>(attackModel);
        await raid.Initialization(response.raidVictimResponse);
        await attack.Initialization(response.attackVictimResponse);
        // Bound only after both awaits, so a load that fails on the way leaves the earlier
        // bindings in place, and a resolved model already has its values.
        container.Rebind(raidModel);
        container.Rebind(attackModel);
        container.Rebind(raid);
        container.Rebind(attack);
    }
}
