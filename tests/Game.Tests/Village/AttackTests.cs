using HoardQuest.Game.App.Screens;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Village;

public sealed class AttackTests
{
    [Fact]
    public Task A_stone_breaks_a_building_and_pays() => VisitingGame.Play(visit =>
    {
        visit.Grant(SlotType.Attack, bet: 3);
        long before = visit.Coins;
        visit.SetOut(VillageType.Attack);
        Assert.Equal("PlayerVillage", visit.Container.Resolve<ICameraMovementController>().CurrentSectorName);

        long coins = visit.Enemy.CoinsFor(HouseBonus.TownHall);
        visit.Game.Click(visit.Village.HouseContainerViews.First(plot => plot.Bonus == HouseBonus.TownHall).TargetTransform);
        visit.Game.Run(3);

        Assert.Equal(before + coins, visit.Coins);
        Assert.Equal(HouseStatus.Broken, visit.Enemy.Model.HouseModels[HouseBonus.TownHall].Status.CurrentValue);
    });
}
