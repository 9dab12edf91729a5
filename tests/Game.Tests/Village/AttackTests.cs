using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Tests.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Village;

public sealed class AttackTests
{
    [Fact]
    public Task Every_stone_pays_and_breaks_a_building_unless_a_shield_is_up() => VisitingGame.Play(visit =>
    {
        HashSet<bool> guards = [];
        while (guards.Count < 2)
        {
            long before = visit.Coins;
            visit.SetOut(VillageType.Attack, bet: 3);
            Assert.Equal("PlayerVillage", visit.Screens.CurrentSectorName);
            var (enemy, townHall) = (visit.Enemy, visit.Enemy.Model.HouseModels[HouseBonus.TownHall]);
            guards.Add(enemy.IsDefenceAvailable);

            Strike(visit, HouseBonus.TownHall);
            Strike(visit, HouseBonus.Wall);
            visit.GoHome();

            Assert.Equal(before + enemy.CoinsFor(HouseBonus.TownHall), visit.Coins);
            Assert.Equal(enemy.IsDefenceAvailable ? HouseStatus.Ok : HouseStatus.Broken, townHall.Status.CurrentValue);
            Assert.Equal(HouseStatus.Ok, enemy.Model.HouseModels[HouseBonus.Wall].Status.CurrentValue);
            visit.AssertHome();
        }
    });

    [Fact]
    public Task Coins_that_the_server_has_not_booked_go_back_until_a_second_try_succeeds() => VisitingGame.Play(visit =>
    {
        long before = visit.Coins;
        visit.SetOut(VillageType.Attack);
        long coins = visit.Enemy.CoinsFor(HouseBonus.Home);
        visit.Network.Trouble = static (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.Contains("village/attack/", StringComparison.Ordinal) ? Network.Refuse() : pass(request, cancellation);

        Strike(visit, HouseBonus.Home);
        var windows = visit.Container.Resolve<IWindowManager>();
        visit.Game.Until(() => windows.GetWindow(InternetDialogueWindow.Id) is not null && visit.End is not null, what: "a second try is offered");
        Assert.Equal(before, visit.Coins);

        visit.Network.Trouble = null;
        visit.Game.Run(1);
        visit.Game.Click(((InternetDialogueWindow)windows.GetWindow(InternetDialogueWindow.Id)!).Find<HoardQuest.Engine.Widgets.Button>()!);
        visit.Game.Run(1);
        Assert.Equal(before + coins, visit.Coins);
        windows.CloseAll();
        visit.GoHome();
        visit.AssertHome();
    });

    private static void Strike(VisitingGame visit, HouseBonus building) =>
        visit.Game.Click(visit.Village.HouseContainerViews.First(plot => plot.Bonus == building).TargetTransform);
}
