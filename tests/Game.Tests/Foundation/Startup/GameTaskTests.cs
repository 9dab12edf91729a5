/*
 * Checks a queue that runs start-up tasks one at a time. A task wraps a Service and completes when
 * the service reports that it is ready; that starts the next task, and after the last one the
 * queue raises CompleteEvent, which the tests count. Service lets a test choose the moment of
 * readiness, while Errand never completes and only reports its disposal. Disposing the queue ends
 * it for good.
 */
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;

namespace HoardQuest.Game.Tests.Foundation.Startup;

public sealed class GameTaskTests : IDisposable
{
    private readonly Log _log = new(TimeProvider.System);
    private readonly GameTaskQueue _queue;
    private int _completed;

    public GameTaskTests()
    {
        _queue = new GameTaskQueue(_log);
        _queue.CompleteEvent += _ => _completed++;
    }

    public void Dispose()
    {
        // The queue holds the log, so it goes first.
        _queue.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void Services_start_one_after_the_other()
    {
        Service first = new(), second = new();
        Add(first, second);

        _queue.Start();
        // A second Start while a task is running neither restarts it nor moves on to the next one.
        _queue.Start();
        Assert.Equal((1, 0), (first.Starts, second.Starts));

        first.BecomeReady();
        Assert.Equal((1, 1, 0), (first.Starts, second.Starts, _completed));

        second.BecomeReady();
        // Raises ReadyEvent once more after the queue is complete. Neither this nor another Start
        // may raise CompleteEvent a second time.
        second.BecomeReady();
        _queue.Start();
        Assert.Equal(1, _completed);
    }

    [Fact]
    public void Services_that_are_ready_at_once_keep_nobody_waiting()
    {
        // Both become ready inside Initialize, so the whole queue runs through within the one call
        // of Start.
        Add(new Service { IsQuick = true }, new Service { IsQuick = true });
        _queue.Start();
        Assert.Equal(1, _completed);
    }

    [Fact]
    public void What_is_done_already_is_skipped()
    {
        var ready = new Service { IsQuick = true };
        // Initialized before the queue sees it, which brings Starts to 1. It must still be 1 at
        // the end: the task finds the service ready and does not initialize it again.
        ready.Initialize();
        var done = new GameTaskInitService(new Service { IsQuick = true }, _log);
        // This task is complete before it is added, so the queue passes over it and notes that in
        // the log. The log lines come in the order of the tasks.
        done.Start();
        _queue.Add(done);
        Add(ready);

        _queue.Start();

        Assert.Equal((1, 1), (_completed, ready.Starts));
        Assert.Equal(
            ["Task in Queue already completed.", "The Service is ready when the Task starts."],
            _log.Recent.Select(static line => line.Text));
    }

    [Fact]
    public void Ended_queue_starts_nothing_more()
    {
        Service running = new(), waiting = new();
        var task = new GameTaskInitService(running, _log);
        task.CompleteEvent += _ => _queue.Dispose();
        _queue.Add(task);
        Add(waiting);
        _queue.Start();

        // The listener above is called before the queue's own, and ends the queue.
        running.BecomeReady();
        // A queue that has ended takes no new work: neither Add nor Start sets anything going, and
        // it does not count as completed.
        Add(new Service());
        _queue.Start();

        Assert.Equal((0, 0), (waiting.Starts, _completed));
        Assert.False(_queue.Completed);
    }

    [Fact]
    public void Ended_queue_ends_first_what_waits_and_last_what_runs()
    {
        List<string> ended = [];
        foreach (string name in (string[])["running", "next", "last"])
        {
            _queue.Add(new Errand(() => ended.Add(name)));
        }

        _queue.Start();
        _queue.Dispose();
        _queue.Dispose();

        // Those that wait are disposed in the order they were added, and the running one after
        // them. The second Dispose adds nothing.
        Assert.Equal(["next", "last", "running"], ended);
    }

    private void Add(params Service[] services)
    {
        foreach (var service in services)
        {
            _queue.Add(new GameTaskInitService(service, _log));
        }
    }

    private sealed class Errand(Action end) : IGameTask, IDisposable
    {
        /// <summary>
        /// An Errand never completes, so there is nothing to raise and no handler needs keeping.
        /// Once started it remains the running task until the queue is disposed.
        /// </summary>
        public event GameTaskCompleteHandler? CompleteEvent
        {
            add { }
            remove { }
        }

        public bool Completed => false;

        public void Start()
        {
        }

        public void Dispose() => end();
    }

    private sealed class Service : IGameService
    {
        public event GameServiceReadyHandler? ReadyEvent;

        public bool IsQuick { get; init; }

        public int Starts { get; private set; }

        public bool IsReady { get; private set; }

        public void Initialize(params object[] args)
        {
            Starts++;
            if (IsQuick)
            {
                BecomeReady();
            }
        }

        public void BecomeReady()
        {
            // Set before the event is raised, so handlers already find the service ready.
            IsReady = true;
            ReadyEvent?.Invoke(this);
        }
    }
}
