/*
 * Checks that an exception in one subscriber is reported as a problem of the game while the next
 * subscriber still hears the event.
 */
using HoardQuest.Engine.Hosting;
using R3;

namespace HoardQuest.Game.Tests.App;

public sealed class GlobalEventsModelTests
{
    [Fact]
    public void Fault_of_one_listener_is_reported_and_stops_no_other()
    {
        using var game = new HeadlessGame { ToleratesProblems = true };
        using var events = new GlobalEventsModel();
        int heard = 0;
        // Subscribed first, so that its fault comes before the other listener's turn.
        events.OnVillageRaidFinished.Subscribe(static _ => throw new InvalidOperationException("The raid can't be counted."));
        events.OnVillageRaidFinished.Subscribe(_ => heard++);

        events.OnVillageRaidFinished.OnNext(Unit.Default);

        Assert.Equal(1, heard);
        Assert.Equal("The raid can't be counted.", Assert.Single(game.Problems).Message);
    }
}
