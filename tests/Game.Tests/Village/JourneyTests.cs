/*
 * Sends the player to other villages and checks where he ends up when the answer is unusable, has
 * no buildings, or arrives while he is between screens. SetOut starts the visit, Strike attacks,
 * and GoHome returns; AssertHome then confirms that slot machine, own village and coins are in
 * order.
 */
using System.Net;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Village;
using R3;

namespace HoardQuest.Game.Tests.Village;

public sealed class JourneyTests
{
    /// <summary>
    /// Holds no village at all, unlike Unknown, which names one of level 999.
    /// </summary>
    private const string Empty = """{"multiplier":1}""";
    private const string Unknown = """{"village":{"level":999,"home":{"stage":1}}}""";

    [Theory]
    [InlineData(VillageType.Attack, "null")]
    [InlineData(VillageType.Raid, "null")]
    [InlineData(VillageType.Attack, Unknown)]
    [InlineData(VillageType.Raid, Unknown)]
    public void A_village_that_cant_be_shown_leaves_the_player_at_the_slot_machine(VillageType type, string answer) => PlayedGame.Play(
        visit =>
        {
            // Case is ignored because the type is written into the path as Attack or Raid.
            visit.Network.Trouble = (request, pass, cancellation) =>
                request.RequestUri!.AbsolutePath.EndsWith($"village/{type}", StringComparison.OrdinalIgnoreCase)
                    ? Network.Answer(HttpStatusCode.OK, answer) : pass(request, cancellation);
            int ends = 0, raids = 0;
            var events = visit.Container.Resolve<GlobalEventsModel>();
            // Either kind of visit must report its end exactly once, while the event that follows
            // a finished raid must not fire, as no raid took place.
            using var end = Observable.Merge(events.OnVillageAttackFinished, events.OnVillageRaidFinished).Subscribe(_ => ends++);
            using var raid = events.OnVillageRaidAfterFinished.Subscribe(_ => raids++);

            visit.SetOut(type);

            Assert.Equal((1, 0), (ends, raids));
            visit.AssertHome();
        });

    [Theory]
    [InlineData(VillageType.Attack)]
    [InlineData(VillageType.Raid)]
    public void A_village_without_buildings_is_replaced_by_one_that_pays(VillageType type) => PlayedGame.Play(visit =>
    {
        long before = visit.Coins;
        visit.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.EndsWith($"village/{type}", StringComparison.OrdinalIgnoreCase)
                ? Network.Answer(HttpStatusCode.OK, Empty) : pass(request, cancellation);

        visit.SetOut(type);
        Assert.True(visit.Enemy.IsFake);
        // The number of strikes depends on the kind of visit, so it goes on until an end is set.
        while (visit.End is null)
        {
            visit.Strike();
        }

        visit.GoHome();
        Assert.True(visit.Coins > before);
        visit.AssertHome();
    });

    [Theory]
    [InlineData(VillageType.Attack)]
    [InlineData(VillageType.Raid)]
    public void A_visit_fetches_a_player_who_is_between_two_screens(VillageType type) => PlayedGame.Play(visit =>
    {
        visit.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
        visit.Run(3);
        // Not awaited, so SetOut meets the screens on their way back to the reels.
        visit.Screens.MoveToSectorByName(ChunksSettings.SlotGame);

        visit.SetOut(type);

        Assert.Equal(ChunksSettings.PlayerVillage, visit.Screens.CurrentSectorName);
    });
}
