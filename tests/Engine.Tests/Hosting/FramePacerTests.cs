using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Loop;
using Microsoft.Extensions.Time.Testing;

namespace HoardQuest.Engine.Tests.Hosting;

public class FramePacerTests
{
    [Fact]
    public void Time_away_from_the_window_counts_once()
    {
        using MainThread thread = new();
        FakeTimeProvider time = new();
        FramePacer pacer = new(thread, time) { Limit = 10 };
        time.Advance(TimeSpan.FromMinutes(1));
        double away = pacer.Begin();

        pacer.Limit = double.PositiveInfinity;
        double back = pacer.Begin();

        Assert.Equal((60, 0), (away, back));
    }
}
