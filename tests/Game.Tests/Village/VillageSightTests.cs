/*
 * Checks by measuring that nothing drawn over a village hides or misses what it belongs to: attack
 * targets, stones in ruins and the sums above raid pits. Tests go through all village records, put
 * a view of each on the permanent stage of a headless game, fill its plots or pits, and destroy it
 * before the next. Positions are compared with the silhouettes of the houses, which give the
 * height of the roof for each vertical strip.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Game.Village.Visits;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Village;

/// <summary>What lies over a village leaves its buildings and pits in sight.</summary>
public sealed class VillageSightTests : IDisposable
{
    /// <summary>
    /// The test framework creates an instance of the class for each test case, so every case has a
    /// game of its own and disposes of it.
    /// </summary>
    private readonly HeadlessGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_target_of_every_building_touches_it_and_lies_under_no_card()
    {
        foreach (var record in _game.Container.Create<ScriptableVillageSettings>().Villages)
        {
            var village = _game.Stage.Permanent.Add(new VillageView(record));
            for (int stage = 1; stage <= VillageSettingsRecord.Stages; stage++)
            {
                foreach (var plot in village.HouseContainerViews)
                {
                    plot.Put(new HouseView(record.GetAsset(plot.Bonus, stage)!.Value, null) { Type = plot.Bonus });
                    // The target hangs below the attack particles, so they are started before
                    // Check looks for it.
                    plot.AttackParticles.Play();
                    Check(plot, $"{plot.Bonus} {stage} of {record.LocationId}");
                }
            }

            village.Destroy();
        }
    }

    [Fact]
    public void The_stone_in_a_ruin_never_hangs_in_the_air()
    {
        foreach (var record in _game.Container.Create<ScriptableVillageSettings>().Villages)
        {
            var village = _game.Stage.Permanent.Add(new VillageView(record));
            for (int stage = 1; stage <= VillageSettingsRecord.Stages; stage++)
            {
                foreach (var plot in village.HouseContainerViews)
                {
                    HouseView house = new(record.GetAsset(plot.Bonus, stage)!.Value, record.GetAsset(plot.Bonus, stage, isDamaged: true))
                    {
                        Type = plot.Bonus,
                    };
                    plot.Put(house);
                    house.SetBuildingDestroyed(true);
                    // Takes the hit point through root coordinates into those of the house, then
                    // measures from its lower left corner, where the strips of the silhouette
                    // begin.
                    var stone = house.FromRoot(house.HitPoint!.ToRoot(default)) - new Vector2(house.Rectangle.Left, house.Rectangle.Bottom);
                    var ruin = house.Silhouette;
                    Assert.True(
                        stone.Y < ruin.RoofAt((int)(stone.X * ruin.Strips / house.Width)),
                        $"A stone hangs beside {plot.Bonus} {stage} of {record.LocationId}.");
                }
            }

            village.Destroy();
        }
    }

    [Theory]
    [InlineData(4_000)]
    [InlineData(987_654_321)]
    public void The_sum_from_a_pit_is_whole_and_leaves_the_pit_in_sight(long coins)
    {
        foreach (var record in _game.Container.Create<ScriptableVillageSettings>().Villages)
        {
            var village = _game.Stage.Permanent.Add(new VillageView(record));
            foreach (var place in village.PitWorldTransforms)
            {
                place.Add(new RaidPitView(0) { Anchor = Anchor.Stretch }).ShowCoins(coins);
            }

            // Gives the sums time to appear, so that they are measured as the player sees them.
            _game.Run(0.4);
            foreach (var place in village.PitWorldTransforms)
            {
                var sum = place.Find<RaidPitCoinsTextView>()!;
                // X and Y are the middle of the sum, relative to the place of its pit.
                Bounds area = new(sum.X - (sum.Width / 2), sum.Y - (sum.Height / 2), sum.X + (sum.Width / 2), sum.Y + (sum.Height / 2));

                Assert.False(area.Meets(new(-70, -50, 70, 50)), $"The sum hides a pit of {record.LocationId}.");
                // Keeps the sum between the edges of the stage: if it reaches 150 to the left of
                // its pit, the pit must be at least 150 from the left edge.
                Assert.InRange(place.X, -area.Left, Stage.Width - area.Right);
            }

            village.Destroy();
        }
    }

    private static void Check(HouseContainerView plot, string building)
    {
        var target = plot.AttackParticles.Find<ClickListener>()!;
        var house = plot.House!.Silhouette;
        // The target's X counts from the middle of the plot, the strips from its left edge. On a
        // plot 200 wide with 50 strips, X = 0 gives strip 25.
        int strip = (int)((target.X + (plot.Width / 2)) * house.Strips / plot.Width);
        Assert.True(target.Y <= house.RoofAt(strip), $"The target floats above {building}.");

        var top = target.ToRoot(new(0, target.Height));
        // Heights count from the bottom of the stage, so the subtraction gives the distance from
        // the top, which must be at least as far down as the card reaches there.
        Assert.True(
            Stage.Height - top.Y >= VillageEnemyUIView.LowestAbove(top.X, target.Width - 24),
            $"The target of {building} lies under the card.");
    }
}
