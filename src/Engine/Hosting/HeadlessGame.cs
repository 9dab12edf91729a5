using System.Diagnostics;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Typing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Hosting;

/// <summary>
/// The game without a window and with a clock of its own: an hour of play takes as long as its frames take to compute.
/// The clock stands still while the game waits for its server or for a scene's pictures.
/// </summary>
public sealed class HeadlessGame : IDisposable
{
    private const double UsualFrame = 1.0 / 60;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    private readonly List<Exception> _problems = [];

    public HeadlessGame(Surroundings? around = null)
    {
        Systems = new GameSystems(around ?? new Surroundings());
        Systems.Loop.Failed += _problems.Add;
    }

    public GameSystems Systems { get; }

    public GameLoop Loop => Systems.Loop;

    public Stage Stage => Systems.Stage;

    public Container Container => Systems.Container;

    /// <summary>Unexpected errors so far. While there are any, each step fails, unless <see cref="ToleratesProblems"/> is set.</summary>
    public IList<Exception> Problems => _problems;

    public bool ToleratesProblems { get; set; }

    /// <summary>Seconds that a frame stands for. With more than usual, the game runs as on a slow computer.</summary>
    public double Frame { get; set; } = UsualFrame;

    public void Step()
    {
        FinishErrands();
        Loop.Step(Frame);
        if (_problems.Count > 0 && !ToleratesProblems)
        {
            throw new AggregateException("Something went wrong inside the game.", _problems);
        }
    }

    public void Run(double seconds)
    {
        for (double end = Loop.RealTime.Seconds + seconds - UsualFrame / 2; Loop.RealTime.Seconds < end;)
        {
            Step();
        }
    }

    /// <summary>Plays on until the condition holds, for so many seconds at most.</summary>
    public void Until(Func<bool> condition, double seconds = 60, string? what = null)
    {
        for (double end = Loop.RealTime.Seconds + seconds; !condition(); Step())
        {
            if (Loop.RealTime.Seconds > end)
            {
                var troubles = Systems.Log.Recent.Where(static line => line.Level > LogLevel.Info).TakeLast(5);
                throw new TimeoutException(
                    $"After {seconds} seconds still not: {what ?? "what the test waits for"}.\n{string.Join('\n', troubles)}".TrimEnd());
            }
        }
    }

    /// <summary>Plays on until the task is over, then returns its result or throws its exception.</summary>
    public T Await<T>(Task<T> task, double seconds = 60)
    {
        Until(() => task.IsCompleted, seconds, "the awaited work is over");
        return task.GetAwaiter().GetResult();
    }

    public void Await(Task task, double seconds = 60)
    {
        Until(() => task.IsCompleted, seconds, "the awaited work is over");
#pragma warning disable RS0030 // The task is over, so this blocks nothing.
        task.GetAwaiter().GetResult();
#pragma warning restore RS0030
    }

    /// <summary>Presses and releases at a point of the window.</summary>
    public void Click(Vector2 window, double held = 0)
    {
        Stage.Touches.Press(window);
        Step();
        Run(held);
        Stage.Touches.Release(window);
        Step();
    }

    /// <summary>Clicks on a node where the player sees it; whatever lies above it gets the click.</summary>
    public void Click(Node node, double held = 0)
    {
        if (!node.IsOn)
        {
            throw new InvalidOperationException($"{node.GetType().Name} is not there to be clicked.");
        }

        Click(node.ToWindow(node.Rectangle.Center), held);
    }

    public void Drag(Vector2 from, Vector2 to, double seconds = 0.2)
    {
        Stage.Touches.Press(from);
        Step();
        int steps = Math.Max(1, (int)(seconds / Frame));
        for (int i = 1; i <= steps; i++)
        {
            Stage.Touches.Move(Vector2.Lerp(from, to, (float)i / steps));
            Step();
        }

        Stage.Touches.Release(to);
        Step();
    }

    /// <summary>Writes into whatever has the focus.</summary>
    public void Type(string text)
    {
        Stage.Keyboard.Type(text);
        Step();
    }

    public void Press(TypingKey key)
    {
        Stage.Keyboard.Press(key);
        Step();
    }

    public void Dispose() => Systems.Dispose();

    /// <summary>Waits for the server and for a scene's pictures, as every step does first.</summary>
    public void FinishErrands()
    {
        // Several games may take turns on one thread.
        Loop.TakeThread();
        long began = Stopwatch.GetTimestamp();
        while (Loop.IsOnErrand)
        {
            Systems.Pictures.Update(Loop.RealTime.Seconds);
            if (Loop.MainThread.WaitForWork(TimeSpan.FromMilliseconds(1)))
            {
                Loop.MainThread.RunPosted();
            }

            if (Stopwatch.GetElapsedTime(began) > Patience)
            {
                throw new TimeoutException("Work outside the game's clock doesn't end.");
            }
        }
    }
}
