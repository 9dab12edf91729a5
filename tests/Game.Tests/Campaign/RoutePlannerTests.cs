/*
 * Plans a way from each city to each of its neighbours and checks that it ends where it should,
 * has few points and keeps clear of all other cities.
 */
using HoardQuest.Game.Campaign.Map;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Campaign;

public sealed class RoutePlannerTests
{
    private static readonly CampaignMap Map = CampaignMap.Load();

    [Fact]
    public void Rivals_reach_every_neighbour_without_driving_through_a_city()
    {
        RoutePlanner routes = new(Map);
        // A fixed seed, so a failure can be repeated.
        Random random = new(1);
        // A way may cut into the outer tenth of a city's circle, but no deeper.
        float radius = Map.Geometry.CityRadius * CampaignMap.Unit * 0.9f;
        foreach (var city in Map.Cities)
        {
            foreach (int neighbour in city.NearbyCities)
            {
                Vector2 from = routes.GetRandomPointOverCity(city.CityID, random), to = routes.GetRandomPointOverCity(neighbour, random);
                RoadLine way = new(routes.GetFullPath(from, to));
                Assert.Equal(to, way.Points[^1]);
                Assert.InRange(way.Points.Count, 2, 12);
                // The cities at both ends are left out, as the way starts and ends over them.
                foreach (var other in Map.Cities.Where(other => other.CityID != city.CityID && other.CityID != neighbour))
                {
                    // The planner's points are shifted by the geometry's offset, so the city's
                    // position is shifted likewise before measuring.
                    var center = other.Position + Map.Geometry.Offset;
                    // Takes 200 evenly spaced points, from the start to just before the end, and
                    // keeps the smallest distance.
                    float nearest = Enumerable.Range(0, 200).Min(step => Vector2.Distance(way.PointAt(way.Length * step / 200), center));
                    Assert.True(nearest > radius, $"The way from {city.CityID} to {neighbour} leads through {other.CityID}.");
                }
            }
        }
    }
}
