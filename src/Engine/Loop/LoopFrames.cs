/*
 * Counts frames and asks each registered work item once a frame whether it goes on. Register only
 * queues an item; Run, which GameLoop.Step calls, takes the queued items over and then calls them
 * in order. Pass turns such an item into a task that ends after some frames.
 */
using R3;

namespace HoardQuest.Engine.Loop;

/// <summary>Counts the frames and runs what watches every one of them.</summary>
public sealed class LoopFrames : FrameProvider
{
    private readonly List<IFrameRunnerWorkItem> _items = [];
    private readonly List<IFrameRunnerWorkItem> _added = [];
    private readonly Lock _lock = new();
    private long _count;

    public override long GetFrameCount() => _count;

    public override void Register(IFrameRunnerWorkItem callback)
    {
        lock (_lock)
        {
            _added.Add(callback);
        }
    }

    /// <summary>Completes after that many frames have begun.</summary>
    public Task Pass(int frames)
    {
        var done = new TaskCompletionSource();
        Register(new Countdown(frames, done));
        return done.Task;
    }

    internal void Run()
    {
        _count++;
        // The lock is released before the items run, so one that an item registers meanwhile first
        // runs next frame.
        lock (_lock)
        {
            _items.AddRange(_added);
            _added.Clear();
        }

        // Items that go on slide down over finished ones, keeping their order.
        int kept = 0;
        for (int i = 0; i < _items.Count; i++)
        {
            if (_items[i].MoveNext(_count))
            {
                _items[kept++] = _items[i];
            }
        }

        _items.RemoveRange(kept, _items.Count - kept);
    }

    private sealed class Countdown(int frames, TaskCompletionSource done) : IFrameRunnerWorkItem
    {
        private int _left = frames;

        public bool MoveNext(long frameCount)
        {
            // Zero or a negative count ends at the first run, just as 1 does.
            if (--_left > 0)
            {
                return true;
            }

            done.SetResult();
            return false;
        }
    }
}
