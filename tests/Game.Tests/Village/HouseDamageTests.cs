/*
 * Checks how HouseModel.Damage derives stage, next stage and status from a changed level.
 */
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Attack;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Village;

public sealed class HouseDamageTests
{
    /// <summary>
    /// Starting at level 12 and stage 3, level 11 costs one stage and leaves 2; level 9 costs three
    /// and leaves 0, with status None. A rise to 20 ends at the full 5, whose next stage is 0.
    /// </summary>
    [Theory]
    [InlineData(11, 2, 3, HouseStatus.Broken)]
    [InlineData(9, 0, 1, HouseStatus.None)]
    [InlineData(20, 5, 0, HouseStatus.Broken)]
    public void A_building_loses_a_stage_for_every_level(long nextLevel, int stage, int nextStage, HouseStatus status)
    {
        HouseModel house = new(HouseBonus.Statue);
        house.SetLevel(12);
        house.SetStage(3);
        house.SetStatus(HouseStatus.Ok);

        house.Damage(nextLevel, stages: 5);

        Assert.Equal(
            (nextLevel, stage, nextStage, status),
            (house.Level.CurrentValue, house.Stage.CurrentValue, house.NextStage.CurrentValue, house.Status.CurrentValue));
    }
}
