using HoardQuest.Engine.Loop;

namespace HoardQuest.Engine.Hosting;

/// <summary>
/// Runs awaited work until the next frame is due. Where the screen sets the pace, each frame begins just early enough
/// to be ready when the screen asks for it, which also keeps the input lag short.
/// </summary>
internal sealed class FramePacer(MainThread mainThread, TimeProvider time)
{
    private const double Reserve = 0.003;
    private const double ShareOfPostedWork = 0.6;
    private const int HastyFramesToDoubt = 4;
    private const double ShortestSleep = 2;

    private long _frameBegan = time.GetTimestamp();
    private DateTimeOffset _frameBeganAt = time.GetUtcNow();
    private double _work;
    private int _hastyFrames;

    /// <summary>Frames a second that the game aims at.</summary>
    public double Rate { get; set; } = 60;

    /// <summary>Frames a second that are enough while the window is minimised or has no focus. The clock sets this pace.</summary>
    public double Limit { get; set; } = double.PositiveInfinity;

    private bool IsLimited => Limit < Rate;

    /// <summary>Begins a frame and says how many seconds have passed since the last one began.</summary>
    public double Begin()
    {
        long now = time.GetTimestamp();
        double passed = time.GetElapsedTime(_frameBegan, now).TotalSeconds;
        _frameBegan = now;
        mainThread.BeginFrame(TimeSpan.FromSeconds(ShareOfPostedWork / Math.Min(Rate, Limit)));

        if (!IsLimited)
        {
            // A hidden or virtual screen takes frames at any speed, so there the clock has to set the pace.
            _hastyFrames = passed < 0.9 / Rate ? _hastyFrames + 1 : Math.Max(0, _hastyFrames - (_hastyFrames < HastyFramesToDoubt ? 1 : 0));
        }

        return passed + Sleep(passed);
    }

    /// <summary>The frame is computed and only waits for the screen.</summary>
    public void Computed() => _work = Math.Max(_work * 0.95, time.GetElapsedTime(_frameBegan).TotalSeconds);

    /// <summary>Runs posted work until the next frame should begin.</summary>
    public void WaitForNext()
    {
        double reserve = IsLimited || _hastyFrames >= HastyFramesToDoubt ? 0 : _work + Reserve;
        while (true)
        {
            double left = 1 / Math.Min(Rate, Limit) - reserve - time.GetElapsedTime(_frameBegan).TotalSeconds;
            if (left <= 0)
            {
                return;
            }

            if (mainThread.WaitForWork(TimeSpan.FromSeconds(left)))
            {
                mainThread.RunPosted();
            }
        }
    }

    // The stopwatches of some systems stand still while the computer sleeps; its calendar doesn't.
    private double Sleep(double passed)
    {
        var now = time.GetUtcNow();
        double missing = (now - _frameBeganAt).TotalSeconds - passed;
        _frameBeganAt = now;
        return missing > ShortestSleep ? missing : 0;
    }
}
