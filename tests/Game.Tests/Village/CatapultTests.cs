/*
 * Checks the catapult, its stones and the archers' arrows on a headless stage, without server or
 * player. The game is advanced by Run or frame by frame with Step, and callbacks count releases or
 * note arrivals. xUnit creates a new instance for each case, so stage, catapult and counter start
 * afresh.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Village.Catapult;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Village;

public sealed class CatapultTests : IDisposable
{
    /// <summary>
    /// Turns the distances, lifts and depths of the test data into stage coordinates.
    /// </summary>
    private const float WorldUnit = 40;

    private readonly HeadlessGame _game = new();
    private readonly CatapultView _catapult = new() { Place = (100, 1500, 300, 300) };
    private int _releases;

    public CatapultTests() => _game.Stage.Permanent.Add(_catapult);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void It_throws_once_until_it_is_loaded_again()
    {
        // The second shot comes without Restart and must not release, so the count stays at 1
        // until the catapult has been loaded again.
        for (int shot = 0; shot < 2; shot++)
        {
            _catapult.PlayAnimation(isDefendedByPet: false, () => _releases++);
            _game.Run(1);
        }

        Assert.Equal(1, _releases);
        _catapult.Restart();
        _game.Run(1);
        _catapult.PlayAnimation(isDefendedByPet: false, () => _releases++);
        _game.Run(1);
        Assert.Equal(2, _releases);
    }

    [Fact]
    public void In_a_siege_it_loads_itself_and_tells_of_each_release_once()
    {
        _catapult.PlayAttackAnimation(() => _releases++);
        _game.Run(2);
        _catapult.PlayAttackAnimationIncreaseSpeed();
        _game.Run(2);
        // Speeding up must not repeat the release: the total over all four seconds is 1.
        Assert.Equal(1, _releases);
    }

    [Theory]
    [InlineData(10, 0, false, 3, 0)]
    [InlineData(8, 6, false, 2.4, -1.8)]
    [InlineData(8, 6, true, 2.4, 1.8)]
    public void A_stone_passes_above_the_middle_of_its_way_and_comes_nearer_when_it_rises(
        float x, float y, bool revert, float lift, float depth)
    {
        Vector2 start = new(300, 300), way = new(x * WorldUnit, y * WorldUnit);
        var stone = _game.Stage.Permanent.Add(new CatapultStoneView { Anchor = Anchor.BottomLeft, Position = start });
        bool hasArrived = false;
        stone.MoveTo(start + way, 10, () => hasArrived = true, revert);

        // For (8, 6) the way is (320, 240), and a lift of 2.4 adds 96, so the apex is (460, 516).
        // A depth of -1.8 gives the scale 1 + 72/420, about 1.17; reverted, it is about 0.83.
        var apex = start + (way / 2) + new Vector2(0, lift * WorldUnit);
        List<(float Distance, float Scale)> flight = [];
        for (int frame = 0; frame < 55; frame++)
        {
            _game.Step();
            flight.Add((Vector2.Distance(apex, stone.Position), stone.Scale));
        }

        // Frames seldom fall exactly on the apex, so the closest one is taken, within 5.
        var nearest = flight.MinBy(static moment => moment.Distance);
        Assert.InRange(nearest.Distance, 0, 5);
        Assert.Equal(1 - (depth * WorldUnit / 420), nearest.Scale, 0.02f);
        Assert.False(hasArrived);

        _game.Run(0.2);
        Assert.True(hasArrived);
    }

    [Fact]
    public void A_stone_that_is_gone_hits_nothing_and_an_arrow_points_where_it_flies()
    {
        bool hasHit = false;
        var stone = _catapult.StoneRootInCatapult.Add(new CatapultStoneView());
        stone.MoveTo(new Vector2(900, 1500), 45, () => hasHit = true);
        var arrow = _game.Stage.Permanent.Add(new ArcherArrowView { Anchor = Anchor.BottomLeft, Position = new Vector2(100, 300) });
        arrow.MoveTo(new Vector2(900, 300), 20);
        _game.Run(0.1);
        // Destroyed in flight; its callback must stay silent although the game runs on well past
        // the landing.
        stone.Destroy();
        // The arrow points upwards while it climbs and, at the second check, downwards.
        Assert.InRange(arrow.Rotation, 10, 80);
        _game.Run(0.8);
        Assert.InRange(arrow.Rotation, -80, -10);
        _game.Run(1);
        Assert.False(hasHit);
    }
}
