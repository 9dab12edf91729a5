/*
 * Spins the slot machine for a shield while the answer to the spin gets lost, and checks that the
 * player's shield count rises by one all the same.
 */
using HoardQuest.Game.App;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Tests.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Village;

public sealed class LostShieldsTests
{
    [Fact]
    public Task Shields_show_although_the_player_never_heard_that_he_won_them() => VisitingGame.Play(visit =>
    {
        var player = visit.Container.Resolve<IPlayerModel>();
        int before = player.GuardAmount.CurrentValue;
        visit.Network.Trouble = static async (request, pass, cancellation) =>
        {
            // The request is passed on before the line is cut, so the spin itself goes through and
            // only its answer is lost.
            var answer = await pass(request, cancellation);
            return request.RequestUri!.AbsolutePath.Contains("random", StringComparison.Ordinal) ? await Network.Cut() : answer;
        };

        ((SlotGameController)visit.Container.Resolve<ISlotGameController>()).Spin(new SlotMachineTurnDebugRequest { slotType = SlotType.Defence, multiplier = 1 });
        visit.Game.Run(8);

        Assert.Equal(before + 1, player.GuardAmount.CurrentValue);
    });
}
