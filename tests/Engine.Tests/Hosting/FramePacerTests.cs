/*
 * Checks the time that FramePacer reports and how evenly it spreads frames over a screen's
 * pictures, on clocks that move only when told or read. LengthsOfFrames plays a screen and its
 * driver for 300 frames and returns for how many pictures each was shown. TimeOfWaits is the clock
 * for it: the simulation sets it forward for work and for waits in the driver, and the pacer's own
 * readings move it on. The first frames are skipped in the checks, since the pacer needs some to
 * settle.
 */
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

        // The first call reports the whole minute, and the second reports nothing, because the
        // clock stood still although the limit changed.
        Assert.Equal((60, 0), (away, back));
    }

    [Theory]
    [InlineData(50)]
    [InlineData(60)]
    [InlineData(75)]
    [InlineData(144)]
    [InlineData(240)]
    public void A_screen_shows_every_frame_for_equally_long(int screenRate) =>
        Assert.Single(LengthsOfFrames(screenRate, screenRate).Skip(20).Distinct());

    [Theory]
    [InlineData(120, false)]
    [InlineData(144, false)]
    [InlineData(240, false)]
    [InlineData(144, true)]
    public void A_screen_that_shows_fewer_pictures_than_it_says_still_shows_60_frames(int saidRate, bool waitsInDrawing) =>
        Assert.All(
            LengthsOfFrames(saidRate, screenRate: 60, waitsInDrawing).Skip(100), static length => Assert.Equal(1, length));

    [Theory]
    [InlineData(32)]
    [InlineData(50)]
    public void Frames_stand_for_equally_long_again_after_a_slow_second(int slowFrames) =>
        Assert.Single(LengthsOfFrames(144, 144, slowFrames: slowFrames).Skip(100).Distinct());

    [Fact]
    public void A_driver_that_stores_frames_doesnt_make_the_player_wait_for_them()
    {
        const double ScreenRate = 59.94;
        using MainThread thread = new();
        TimeOfWaits time = new(thread);
        FramePacer pacer = new(thread, time) { ScreenRate = 60 };
        // Two frames at picture 0 let the first pass look back as far as shown[^3].
        List<double> shown = [0, 0];
        List<double> waits = [];
        for (int frame = 0; frame < 2000; frame++)
        {
            pacer.Begin();
            double began = time.Seconds;
            time.Seconds += 0.004;
            pacer.Computed();
            // A frame appears with the first picture after it is computed, but at least one
            // picture after the frame before it.
            shown.Add(Math.Max(Math.Ceiling(time.Seconds * ScreenRate), shown[^1] + 1));
            waits.Add((shown[^1] / ScreenRate) - began);
            // The driver stores two frames and blocks until the one before them is shown.
            time.Seconds = Math.Max(time.Seconds, shown[^3] / ScreenRate);
            pacer.WaitForNext();
        }

        // 25 ms are about one and a half pictures, measured from the beginning of a frame until it
        // is seen.
        Assert.InRange(waits.Skip(1000).Average(), 0, 0.025);
    }

    /// <summary>For how many of its pictures a screen shows each frame.</summary>
    private static List<long> LengthsOfFrames(int saidRate, int screenRate, bool waitsInDrawing = false, int slowFrames = 0)
    {
        using MainThread thread = new();
        TimeOfWaits time = new(thread);
        FramePacer pacer = new(thread, time);
        List<long> lengths = [];
        long shown = 0;
        for (int frame = 0; frame < 300; frame++)
        {
            pacer.ScreenRate = saidRate;
            pacer.Begin();
            if (waitsInDrawing)
            {
                // This driver blocks after Begin, so the wait falls into the time in which the
                // frame is computed.
                WaitFor(shown);
            }

            time.Seconds += 0.004;
            pacer.Computed();

            // The driver holds the frame back until the last one has had its time.
            int pictures = frame >= slowFrames ? pacer.PicturesPerFrame : frame % 10 == 9 ? 40 : 4;
            // At 60 pictures a second, 0.055 s gives 3.3 and so picture 4. If the last frame began
            // at 4 and lasts one picture, it becomes 5.
            long next = Math.Max((long)Math.Ceiling(time.Seconds * screenRate), shown + pictures);
            if (!waitsInDrawing)
            {
                WaitFor(next);
            }

            lengths.Add(next - shown);
            shown = next;
            pacer.WaitForNext();
        }

        return lengths;

        // Moves the clock forward only; a picture that is already past costs no time.
        void WaitFor(long picture) => time.Seconds = Math.Max(time.Seconds, (double)picture / screenRate);
    }

    /// <summary>A clock on which time passes while somebody waits for it.</summary>
    private sealed class TimeOfWaits(MainThread thread) : TimeProvider
    {
        public double Seconds { get; set; }

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public override long GetTimestamp()
        {
            // Whoever waits for work is awake again immediately.
            thread.Post(static _ => { }, null);
            // Every reading takes 20 µs, so a wait that keeps reading the clock comes to its end
            // without real time passing.
            Seconds += 0.00002;
            return (long)(Seconds * TimeSpan.TicksPerSecond);
        }

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UnixEpoch.AddSeconds(Seconds);
    }
}
