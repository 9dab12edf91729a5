/*
 * Checks the loaded map's roads against the lengths stored with them, the walk along a RoadLine,
 * and that rafts lie on water while cities don't.
 */
using HoardQuest.Game.Campaign.Map;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Campaign;

public sealed class RoadTests
{
    private static readonly CampaignMap Map = CampaignMap.Load();

    [Fact]
    public void Roads_and_the_ways_of_their_catapults_are_as_long_as_they_were_drawn()
    {
        Assert.Equal(19, Map.Waypoints.Count);
        Assert.All(Map.Waypoints, road =>
        {
            var city = Map.Cities.Single(city => city.CityID == road.CityID);
            var line = RoadLine.Along(road);
            // The catapult stops short of the city, where the road comes within its radius.
            var siege = line.Until(city.Position, city.CatapultRadius * CampaignMap.Unit);
            // Lines are measured in the map's scaled units and the stored lengths in plain ones,
            // so both sides are compared after dividing by Unit.
            Assert.Equal(road.PathLength, line.Length / CampaignMap.Unit, 0.02f);
            Assert.Equal(road.CatapultPathLength, siege.Length / CampaignMap.Unit, 0.02f);
            Assert.Equal(city.CatapultRadius, Vector2.Distance(siege.Points[^1], city.Position) / CampaignMap.Unit, 0.01f);
        });
    }

    /// <summary>
    /// The line runs 10 to the right, then 10 up. A way of 14 uses up the first 10 and climbs 4,
    /// giving (10, 4); ways below 0 or beyond 20 stay at the ends.
    /// </summary>
    [Theory]
    [InlineData(-5, 0, 0)]
    [InlineData(0, 0, 0)]
    [InlineData(5, 5, 0)]
    [InlineData(10, 10, 0)]
    [InlineData(14, 10, 4)]
    [InlineData(99, 10, 10)]
    public void A_traveller_is_where_his_way_has_led_him(float way, float x, float y)
    {
        RoadLine line = new([new(0, 0), new(10, 0), new(10, 10)]);

        Assert.Equal(new Vector2(x, y), line.PointAt(way));
    }

    [Fact]
    public void Catapults_need_rafts_on_their_way_over_water_only()
    {
        Assert.All(Map.Cities, static city => Assert.False(Map.IsWater(city.Position)));
        // A raft's span is a stretch of its city's road, so its middle, taken as a way along that
        // road, must be over water.
        Assert.All(Map.Rafts, static raft =>
            Assert.True(Map.IsWater(RoadLine.Along(Map.Waypoints.Single(road => road.CityID == raft.CityID))
                .PointAt((raft.Span.X + raft.Span.Y) / 2))));
    }
}
