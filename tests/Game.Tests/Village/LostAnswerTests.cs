/*
 * Checks that client and server agree again when answers are lost, late or overtaken by newer
 * events. Handlers in Network.Trouble often let the server do its work first and then spoil or
 * hold back the answer, so the change is booked although the client hasn't heard of it. The tests
 * then let time run and compare what is shown with what is booked. Timing is part of each
 * scenario, so the lengths of Run can't be altered freely.
 */
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;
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
            // The request is passed on before the answer is replaced: the server books the shield,
            // and the client can learn of it only by another way.
            var answer = await pass(request, cancellation);
            return request.RequestUri!.AbsolutePath.Contains("random", StringComparison.Ordinal) ? await Network.RefuseToken() : answer;
        };

        ((SlotGameController)visit.Container.Resolve<ISlotGameController>())
            .Spin(new SlotMachineTurnDebugRequest { slotType = SlotType.Defence, multiplier = 1 });
        visit.Run(8);

        Assert.Equal(before + 1, player.GuardAmount.CurrentValue);
    });

    [Fact]
    public void A_shield_that_is_struck_down_on_its_way_from_the_reels_is_gone() => PlayedGame.Play(
        static visit =>
        {
            ((SlotGameController)visit.Container.Resolve<ISlotGameController>())
                .Spin(new SlotMachineTurnDebugRequest { slotType = SlotType.Defence, multiplier = 1 });
            // The spin must have reached the server before the shield is taken away. Half a second
            // later the reels haven't delivered it yet: 1 at the start, plus 1, minus 1 leaves 1,
            // whereas adding the win blindly would show 2.
            visit.Until(() => visit.Network.Count("random") == 1, what: "the shield is won");
            visit.Run(0.5);
            visit.Change(static player => player.State.Shields--);
            visit.Run(8);

            Assert.Equal(1, visit.Container.Resolve<IPlayerModel>().GuardAmount.CurrentValue);
        },
        newcomer: static player => player.State.Shields = 1);

    [Fact]
    public void Fame_that_was_won_before_a_stones_late_answer_stays() => PlayedGame.Play(static visit =>
    {
        var fame = visit.Container.Resolve<IPlayerModel>().RaitingAmount;
        visit.SetOut(VillageType.Attack);
        // The strike's answer is held back for 20 seconds, long enough to go home and gain fame by
        // building. It still carries the older fame, which must not replace the newer value.
        visit.DelayAnswers(TimeSpan.FromSeconds(20), to: "village/attack");
        visit.Strike();
        visit.GoHome();
        visit.Container.Resolve<VillageModel>().ContainerControllers[0].Controller.Upgrade();
        visit.Run(2);
        long built = fame.CurrentValue;
        // Runs past the delay, so the late answer has arrived by the time of the check.
        visit.Run(20);

        Assert.Equal(built, fame.CurrentValue);
    });

    [Fact]
    public void The_late_answer_to_a_visit_doesnt_tell_what_the_turning_reels_will_bring() => PlayedGame.Play(static visit =>
    {
        // Lets the test choose the moment of the answer: the report stays pending until SetResult
        // is called.
        TaskCompletionSource<ReportAnswer> late = new();
        var report = visit.Container.Create<VisitReport>();
        report.Send(() => late.Task).Forget();
        report.Earn(1000);
        ((SlotGameController)visit.Container.Resolve<ISlotGameController>())
            .Spin(new SlotMachineTurnDebugRequest { slotType = SlotType.Coins, multiplier = 1 });
        visit.Run(1.5);
        long before = visit.Coins;
        // Makes sure that the spin's win is booked but not yet shown; without that gap the check
        // below would prove nothing.
        Assert.True(visit.BookedCoins > before);

        late.SetResult(ReportAnswer.Accepted);
        visit.Run(0.2);

        // The reels must still be turning, and the accepted report must not have pulled the booked
        // win into the display.
        Assert.Equal((true, before), (visit.Container.Resolve<SlotGameModel>().SpinIsRoll.Value, visit.Coins));
        visit.Run(4);
        Assert.Equal(visit.BookedCoins, visit.Coins);
    });

    [Fact]
    public void Coins_that_were_won_while_nobody_told_of_changes_show_once_somebody_does() => PlayedGame.Play(visit =>
    {
        visit.SetOut(VillageType.Attack);
        visit.Network.Trouble = static (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath == "/stream" ? Network.Refuse() : pass(request, cancellation);
        // Drops the existing connection; the new attempt meets the handler above and is refused,
        // so no news arrives during the strike.
        visit.Container.Resolve<IFirestoreProvider>().DefaultInstance.Reconnect();
        visit.Run(1);
        long before = visit.BookedCoins;
        visit.Strike();
        // The stream may connect again from here on, and the ten seconds below give it time to
        // bring the missed coins.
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
        // Buys the cheapest step until the coins no longer cover it twice. At a price of 100 it
        // stops at 199 or less, so one more purchase leaves at most 99 and a repeated one couldn't
        // be paid. Prices change with the stage, hence the new search on each round.
        for (next = Cheapest(); visit.Coins >= 2 * next.Model.Price; next = Cheapest())
        {
            next.Controller.Upgrade();
            visit.Run(3);
        }

        int stage = next.Model.Stage.CurrentValue;
        visit.Network.Trouble = static async (request, pass, cancellation) =>
        {
            // The server takes the coins and raises the building before the connection is cut, so
            // only the answer is lost.
            var answer = await pass(request, cancellation);
            return request.RequestUri!.AbsolutePath.Contains("upgrade", StringComparison.Ordinal) ? await Network.Cut() : answer;
        };
        next.Controller.Upgrade();
        visit.Run(3);
        // Cleared before the second attempt, which would otherwise be cut as well.
        visit.Network.Trouble = null;
        visit.TryAgain();
        visit.Run(3);

        // Exactly one stage more: the retry must neither take the building back nor raise it
        // twice.
        Assert.Equal((stage + 1, HouseStatus.Ok), (next.Model.Stage.CurrentValue, next.Model.Status.CurrentValue));
        Assert.Equal(visit.BookedCoins, visit.Coins);

        HouseContainerController Cheapest() => houses.MinBy(static house => house.Model.Price)!;
    });

    [Fact]
    public void A_building_that_is_finished_while_the_village_is_read_after_an_absence_stays() => PlayedGame.Play(visit =>
    {
        var house = visit.Container.Resolve<VillageModel>().ContainerControllers[0];
        int stage = house.Model.Stage.CurrentValue;
        // Makes the two answers cross. The upgrade reaches the server after 2 seconds; the
        // village, asked for on the return at about 1, is read before that and held for 6. The old
        // stage thus arrives at about 7, after the building is finished, and must not undo it.
        visit.Network.Trouble = async (request, pass, cancellation) =>
        {
            string path = request.RequestUri!.AbsolutePath;
            if (path.Contains("upgrade", StringComparison.Ordinal))
            {
                await Wait(2);
            }

            var answer = await pass(request, cancellation);
            if (path.Contains("documents/villages", StringComparison.Ordinal))
            {
                await Wait(6);
            }

            return answer;
        };
        house.Controller.Upgrade();
        visit.Run(0.5);
        visit.Window.Minimise();
        visit.Run(0.5);
        visit.Window.Restore();
        // Ends at about 11 seconds, when both delayed answers are in.
        visit.Run(10);

        Assert.Equal(stage + 1, house.Model.Stage.CurrentValue);

        async Task Wait(double seconds)
        {
            // The delay follows the game loop's RealTime, not the system clock that Task.Delay
            // uses by default, and LetTimePass is held for as long as it lasts.
            using (visit.Game.Loop.LetTimePass())
            {
                await Task.Delay(TimeSpan.FromSeconds(seconds), visit.Game.Loop.RealTime);
            }
        }
    });
}
