/*
 * Plays an attack or a raid straight from its visit class, without turning the reels, and checks
 * that it pays and clears its village away.
 */
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Slot;

public sealed class VisitTests
{
    [Theory]
    [InlineData(SlotType.Attack)]
    [InlineData(SlotType.Raid)]
    public Task A_visit_that_the_reels_grant_pays_and_leads_back(SlotType kind) => PlayedGame.Play(game =>
    {
        IRESTService rest = game.Container.Resolve<IRESTService>();
        // The server has to grant the visit first. The money is read only afterwards, so that the
        // turn's own win doesn't count as the visit's pay.
        game.Await(rest.Post<SlotMachineTurnDebugRequest, SlotMachineTurnResponse>(new SlotMachineTurnDebugRequest { slotType = kind, multiplier = 1 }));
        long before = game.Container.Resolve<IPlayerModel>().MoneyAmount.CurrentValue;

        Task visit = kind == SlotType.Attack ? game.Container.Resolve<AttackVisit>().Play() : game.Container.Resolve<RaidVisit>().Play();
        game.Run(2);
        VillageSketch village = game.Stage.Foreground.Children.OfType<VillageSketch>().Single();
        Button[] choices = [.. village.FindAll<Button>().Where(button => button.IsOn)];
        // An attack takes one choice, while a raid gets a click on each button that was on at the
        // start.
        foreach (Button choice in kind == SlotType.Attack ? choices[..1] : choices)
        {
            game.Click(choice);
        }

        game.Await(visit);

        Assert.True(game.Container.Resolve<IPlayerModel>().MoneyAmount.CurrentValue > before);
        Assert.Empty(game.Stage.Foreground.Children.OfType<VillageSketch>());
    });
}
