using HoardQuest.Game.Player;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Village;

public sealed class LostAnswerTests
{
    [Fact]
    public void Shields_show_although_the_player_never_heard_that_he_won_them() => PlayedGame.Play(visit =>
    {
        var player = visit.Container.Resolve<IPlayerModel>();
        int before = player.GuardAmount.CurrentValue;
        visit.Network.Trouble = static async (request, pass, cancellation) =>
        {
            var answer = await pass(request, cancellation);
            return request.RequestUri!.AbsolutePath.Contains("random", StringComparison.Ordinal) ? await Network.RefuseToken() : answer;
        };

        ((SlotGameController)visit.Container.Resolve<ISlotGameController>()).Spin(new SlotMachineTurnDebugRequest { slotType = SlotType.Defence, multiplier = 1 });
        visit.Run(8);

        Assert.Equal(before + 1, player.GuardAmount.CurrentValue);
    });

    [Fact]
    public void Coins_that_were_won_while_nobody_told_of_changes_show_once_somebody_does() => PlayedGame.Play(visit =>
    {
        visit.SetOut(VillageType.Attack);
        visit.Network.Trouble = static (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath == "/stream" ? Network.Refuse() : pass(request, cancellation);
        visit.Container.Resolve<IFirestoreProvider>().DefaultInstance.Reconnect();
        visit.Run(1);
        long before = visit.BookedCoins;
        visit.Strike();
        visit.Network.Trouble = null;
        visit.GoHome();
        visit.Run(10);

        Assert.True(visit.BookedCoins > before);
        Assert.Equal(visit.BookedCoins, visit.Coins);
    });

    [Fact]
    public void A_building_that_took_the_last_coins_stands_although_the_answer_got_lost() => PlayedGame.Play(visit =>
    {
        var houses = visit.Container.Resolve<VillageModel>().ContainerControllers;
        HouseContainerController next;
        for (next = Cheapest(); visit.Coins >= 2 * next.Model.Price; next = Cheapest())
        {
            next.Controller.Upgrade();
            visit.Run(3);
        }

        int stage = next.Model.Stage.CurrentValue;
        visit.Network.Trouble = static async (request, pass, cancellation) =>
        {
            var answer = await pass(request, cancellation);
            return request.RequestUri!.AbsolutePath.Contains("upgrade", StringComparison.Ordinal) ? await Network.Cut() : answer;
        };
        next.Controller.Upgrade();
        visit.Run(3);
        visit.Network.Trouble = null;
        visit.TryAgain();
        visit.Run(3);

        Assert.Equal((stage + 1, HouseStatus.Ok), (next.Model.Stage.CurrentValue, next.Model.Status.CurrentValue));
        Assert.Equal(visit.BookedCoins, visit.Coins);

        HouseContainerController Cheapest() => houses.MinBy(static house => house.Model.Price)!;
    });
}
