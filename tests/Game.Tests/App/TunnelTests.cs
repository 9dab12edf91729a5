/*
 * Sends a passenger through tunnels at each of the moments that Passenger names, once per seed.
 * The usual test takes two seeds and short tunnels; the long one runs only when asked for
 * explicitly.
 */
using System.Globalization;

namespace HoardQuest.Game.Tests.App;

public sealed class TunnelTests
{
    public static TheoryData<string> Moments => [.. Passenger.Moments];

    [Theory]
    [MemberData(nameof(Moments))]
    public void The_game_goes_on_behind_the_tunnel(string moment)
    {
        for (int seed = 1; seed <= 2; seed++)
        {
            Passenger.Ride(moment, seed, longest: 20);
        }
    }

    /// <summary>The long run, through tunnels of up to ten minutes. HOARDQUEST_RIDES sets the number of rides of each kind.</summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(Moments))]
    public void It_goes_on_behind_every_tunnel(string moment)
    {
        int rides = int.Parse(Environment.GetEnvironmentVariable("HOARDQUEST_RIDES") ?? "20", CultureInfo.InvariantCulture);
        // The first seed, so a ride that failed can be repeated alone: with HOARDQUEST_RIDE at
        // 1007 and HOARDQUEST_RIDES at 1, only seed 1007 runs. Without either, the seeds are 1000
        // to 1019.
        int first = int.Parse(Environment.GetEnvironmentVariable("HOARDQUEST_RIDE") ?? "1000", CultureInfo.InvariantCulture);
        for (int seed = first; seed < first + rides; seed++)
        {
            try
            {
                Passenger.Ride(moment, seed, longest: 600);
            }
            catch (Exception problem)
            {
                throw new InvalidOperationException($"Ride {seed} through a {moment} ended badly.", problem);
            }
        }
    }
}
