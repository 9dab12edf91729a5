using HoardQuest.Engine.Loop;

namespace HoardQuest.Engine.Hosting;

/// <summary>
/// Runs awaited work until the next frame is due. The screen sets the pace and shows every frame for the same number of its pictures, so
/// that motion is even. If the driver doesn't wait for the screen, the clock sets the pace.
/// </summary>
internal sealed class FramePacer(MainThread mainThread, TimeProvider time)
{
    private const double Reserve = 0.003;
    private const double ShareOfPostedWork = 0.6;
    private const int HastyFramesToDoubt = 4;
    private const int HeldFramesToDoubt = 30;
    private const int HeldFramesToTrust = 5;
    private const int FramesOfTrial = 20;
    private const double ShortestSleep = 2;

    /// <summary>A screen of 120 Hz may report 119.</summary>
    private const double RateTolerance = 0.1;

    /// <summary>
    /// The clock's frames are a little longer than the screen's. Otherwise the driver's queue would never empty, and every frame would show
    /// late.
    /// </summary>
    private const double ClockSlack = 1.002;

    private long _frameBegan = time.GetTimestamp();
    private DateTimeOffset _frameBeganAt = time.GetUtcNow();
    private double _work;
    private double _late;
    private int _hastyFrames;
    private int _heldFrames;
    private double _heldFor;
    private double _lastPassed;
    private double _untrueRate;

    // Frames until a doubted rate is tried once more, then those that this trial still lasts.
    private int _trial;

    /// <summary>Frames a second that the game aims at. A screen that can't show them evenly gets a few more.</summary>
    public double Rate { get; set; } = 60;

    /// <summary>Pictures a second that the screen says it shows; 0 if that isn't known or has turned out to be too many.</summary>
    public double ScreenRate
    {
        get;
        set => field = value == _untrueRate ? 0 : value;
    }

    /// <summary>For how many of its pictures the screen should show each frame.</summary>
    public int PicturesPerFrame => Math.Max(1, (int)((ScreenRate / Rate) + RateTolerance));

    /// <summary>Frames a second that are enough while the window is minimised or has no focus. The clock sets this pace.</summary>
    public double Limit { get; set; } = double.PositiveInfinity;

    private bool IsLimited => Limit < Rate;

    private bool IsClocked => IsLimited || _hastyFrames >= HastyFramesToDoubt;

    private double Interval => IsLimited ? 1 / Limit : PicturesPerFrame / Math.Max(ScreenRate, Rate);

    /// <summary>Begins a frame and says how many seconds have passed since the last one began.</summary>
    public double Begin()
    {
        long now = time.GetTimestamp();
        double passed = time.GetElapsedTime(_frameBegan, now).TotalSeconds;
        _frameBegan = now;
        mainThread.BeginFrame(TimeSpan.FromSeconds(ShareOfPostedWork * Interval));

        if (!IsLimited)
        {
            // A hidden or virtual screen takes frames at any speed. Once that has shown, the clock sets the pace for good.
            if (_hastyFrames < HastyFramesToDoubt)
            {
                _hastyFrames = passed < 0.9 * Interval ? _hastyFrames + 1 : Math.Max(0, _hastyFrames - 1);
            }

            DoubtScreen(passed);
        }

        // The system wakes the game a little late each time, which would add up to a lost frame every second or so.
        _late = IsClocked ? Math.Clamp(_late + passed - (Interval * ClockSlack), 0, Reserve) : 0;
        return passed + Sleep(passed);
    }

    /// <summary>The frame is computed and only waits for the screen.</summary>
    public void Computed() => _work = Math.Max(_work * 0.95, time.GetElapsedTime(_frameBegan).TotalSeconds);

    /// <summary>Runs posted work until the next frame should begin.</summary>
    public void WaitForNext()
    {
        double reserve = IsClocked ? _late : _work + Reserve;
        while (true)
        {
            double left = Interval - reserve - time.GetElapsedTime(_frameBegan).TotalSeconds;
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

    // A screen that was set to a lower rate while the game runs may still report the old one, and would then show each frame for too long.
    // If frames stay as slow without the reported rate, the computer was slow, and the reported rate counts again. If they don't, the
    // computer may have become fast just now, so the reported rate is tried once more.
    private void DoubtScreen(double passed)
    {
        bool isDoubted = _untrueRate > 0;
        _heldFrames = passed > (isDoubted ? 0.8 * _heldFor : 1.2 / Rate) ? _heldFrames + 1 : 0;
        _trial--;
        if (isDoubted && (_heldFrames >= HeldFramesToTrust || _trial == 0))
        {
            _trial = _trial == 0 ? FramesOfTrial : 0;
            (_untrueRate, _heldFrames) = (0, 0);
        }
        else if (!isDoubted && PicturesPerFrame > 1 && _heldFrames >= (_trial > 0 ? HeldFramesToTrust : HeldFramesToDoubt))
        {
            // A single frame may have taken much longer than the others.
            (_untrueRate, _heldFor, _heldFrames) = (ScreenRate, Math.Min(passed, _lastPassed), 0);
            _trial = _trial > 0 ? 0 : FramesOfTrial;
            ScreenRate = 0;
        }

        _lastPassed = passed;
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
