using HoardQuest.Engine.Motion;
using R3;

namespace HoardQuest.Engine.Loop;

/// <summary>
/// The heart of the game: it turns time into frames, with a window or without one. One frame is input, fixed steps,
/// timers and awaited work, updates, motions, late updates. The window, if there is one, draws afterwards.
/// </summary>
public sealed class GameLoop : IDisposable
{
    /// <summary>High enough that all frames have nearly the same number of steps, whatever the screen's rate.</summary>
    public const int FixedStepsPerSecond = 600;

    private const double FixedStep = 1.0 / FixedStepsPerSecond;
    private const double UsualFrame = 1.0 / 60;
    private const double LongestPlayedFrame = 0.25;
    private const double LongestWakingFrame = 1;
    private const double WokeAfter = 30;

    [ThreadStatic]
    private static GameLoop? _current;

    private readonly SynchronizationContext? _before = SynchronizationContext.Current;
    private readonly List<IFrameTask> _tasks = [];
    private double _unstepped;
    private double _carriedOver;
    private int _errands;

    static GameLoop()
    {
        ObservableSystem.DefaultTimeProvider = new CurrentClock();
        ObservableSystem.DefaultFrameProvider = new CurrentFrames();
        ObservableSystem.RegisterUnhandledExceptionHandler(static problem => Current.Report(problem));
    }

    public GameLoop(DateTimeOffset now)
    {
        _current = this;
        GameTime = new LoopClock(now);
        RealTime = new LoopClock(now);
        WakingTime = new LoopClock(now);
        SynchronizationContext.SetSynchronizationContext(MainThread);
        MainThread.Failed = problem => Report(problem);
        Motions.Failed = problem => Report(problem);
    }

    /// <summary>The loop of the calling thread. Tests run several games side by side, each on a thread of its own.</summary>
    public static GameLoop Current => _current ?? throw new InvalidOperationException("This thread has no game loop.");

    public MainThread MainThread { get; } = new();

    /// <summary>Stands still while the game is paused.</summary>
    public LoopClock GameTime { get; }

    /// <summary>Never stops.</summary>
    public LoopClock RealTime { get; }

    /// <summary>Real time without what the computer slept. Time-outs use it, so that none runs out during a sleep.</summary>
    public LoopClock WakingTime { get; }

    public LoopFrames Frames { get; } = new();

    public Motions Motions { get; } = new();

    /// <summary>Game time stands still, as while the window is minimised; real time goes on.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Game seconds of the present frame.</summary>
    public float Delta { get; private set; }

    /// <summary>Real seconds of the present frame.</summary>
    public float RealDelta { get; private set; }

    /// <summary>Raised for every unexpected error that reaches the loop.</summary>
    public event Action<Exception>? Failed;

    /// <summary>The computer has slept, or something else has held the game up for long.</summary>
    public event Action? Woke;

    /// <summary>Work under way outside the process or on other threads. Clocks of tests stand still meanwhile.</summary>
    public bool IsOnErrand => Volatile.Read(ref _errands) > 0;

    public void Add(IFrameTask task) => _tasks.Add(task);

    public void Remove(IFrameTask task) => _tasks.Remove(task);

    /// <summary>Marks work that ends by itself, such as a call to the server, until the result is disposed.</summary>
    public IDisposable Errand()
    {
        Interlocked.Increment(ref _errands);
        return Disposable.Create(this, static loop => Interlocked.Decrement(ref loop._errands));
    }

    /// <summary>Lets the clocks of tests go on, until the result is disposed, while an errand only waits for time to pass.</summary>
    public IDisposable LetTimePass()
    {
        Interlocked.Decrement(ref _errands);
        return Disposable.Create(this, static loop => Interlocked.Increment(ref loop._errands));
    }

    /// <summary>Makes this the loop of the calling thread, so that work awaited there continues in this loop's frames.</summary>
    public void TakeThread()
    {
        SynchronizationContext.SetSynchronizationContext(MainThread);
        _current = this;
    }

    /// <summary>Runs one frame that stands for so many seconds.</summary>
    public void Step(double seconds)
    {
        TakeThread();
        seconds = Smooth(seconds);
        RealDelta = (float)seconds;
        double gameSeconds = IsPaused ? 0 : Math.Min(seconds, LongestPlayedFrame);
        Delta = (float)gameSeconds;

        Each(static task => task.ReadInput());
        StepFixed(gameSeconds);
        MainThread.RunPosted();
        RealTime.Advance(TimeSpan.FromSeconds(seconds));
        WakingTime.Advance(TimeSpan.FromSeconds(Math.Min(seconds, LongestWakingFrame)));
        GameTime.Advance(TimeSpan.FromSeconds(gameSeconds));
        MainThread.RunPosted();
        if (seconds > WokeAfter)
        {
            Woke?.Invoke();
        }

        Frames.Run();
        Each(static task => task.Update());
        Motions.Update(Delta, RealDelta);
        Each(static task => task.LateUpdate());
        MainThread.RunPosted();
        Motions.Begin();
    }

    /// <summary>Raises <see cref="Failed"/> for an unexpected error, and the game goes on. Throws if nobody listens.</summary>
    public void Report(Exception problem)
    {
        if (Failed is null)
        {
            throw new InvalidOperationException("An error that nobody listens to.", problem);
        }

        Failed(problem);
    }

    public void Dispose()
    {
        Motions.KillAll();
        if (_current == this)
        {
            _current = null;
        }

        SynchronizationContext.SetSynchronizationContext(_before);
    }

    private void StepFixed(double seconds)
    {
        _unstepped += seconds;
        while (_unstepped >= FixedStep - 1e-9)
        {
            _unstepped = Math.Max(0, _unstepped - FixedStep);
            Each(static task => task.FixedUpdate());
        }
    }

    // Frames of a 60 Hz screen never take exactly the same time. Rounding it, and carrying the remainder over, keeps motion from
    // stuttering.
    private double Smooth(double seconds)
    {
        double rounded = Math.Round(seconds / UsualFrame) * UsualFrame;
        if (rounded <= 0 || Math.Abs(seconds - rounded) > UsualFrame * 0.08 || seconds > LongestPlayedFrame)
        {
            return seconds;
        }

        _carriedOver += seconds - rounded;
        if (Math.Abs(_carriedOver) < UsualFrame / 4)
        {
            return rounded;
        }

        rounded += _carriedOver;
        _carriedOver = 0;
        return rounded;
    }

    private void Each(Action<IFrameTask> action)
    {
        for (int i = 0; i < _tasks.Count; i++)
        {
            // One broken task must not stop the others.
            try
            {
                action(_tasks[i]);
            }
            catch (Exception problem)
            {
                Report(problem);
            }
        }
    }

    private sealed class CurrentClock : TimeProvider
    {
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public override long GetTimestamp() => Current.RealTime.GetTimestamp();

        public override DateTimeOffset GetUtcNow() => Current.RealTime.GetUtcNow();

        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
            Current.RealTime.CreateTimer(callback, state, dueTime, period);
    }

    private sealed class CurrentFrames : FrameProvider
    {
        public override long GetFrameCount() => Current.Frames.GetFrameCount();

        public override void Register(IFrameRunnerWorkItem callback) => Current.Frames.Register(callback);
    }
}
