/*
 * Runs small loaders through a DataLoaderQueue and checks retries, progress and the time it
 * reports. The constructor collects stage names in _stages and handled exceptions in _failures,
 * and a fake clock moves only when a test advances it. Loader wraps a piece of work given by the
 * test, while Chatterbox reports its progress from inside a step.
 */
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Loading;
using Microsoft.Extensions.Time.Testing;
using R3;

namespace HoardQuest.Game.Tests.Foundation.Loading;

public sealed class DataLoaderQueueTests
{
    private readonly FakeTimeProvider _time = new();
    private readonly Log _log;
    private readonly DataLoaderQueue _queue;
    private readonly List<string> _stages = [];
    private readonly List<Exception> _failures = [];

    public DataLoaderQueueTests()
    {
        _log = new Log(_time);
        _queue = new DataLoaderQueue(_log, _time);
        _queue.OnEventHappened += _stages.Add;
        _queue.OnHandledException += _failures.Add;
    }

    [Fact]
    public async Task A_run_goes_on_where_it_failed_with_everything_that_was_loaded_before()
    {
        _queue.Add(Step("first", data => data.Add("a village")));
        int tries = 0;
        // Throws on tries 1 and 2; the third reads what "first" stored two runs earlier, so the
        // data must outlive a failed run.
        _queue.Add(Step("second", data => Assert.Equal("a village", ++tries < 3 ? throw new TimeoutException() : data.Get<string>())));
        _queue.Add(Step("third", _ => { }));

        // A failing loader does not make Run throw: the exception goes to OnHandledException, and
        // the next Run takes up the failed step.
        await _queue.Run();
        await _queue.Run();
        Assert.Equal(2, _failures.Count);
        await _queue.Run();

        // A name with a dot marks the end of a step. "second" begins three times but ends once,
        // and "first" is not repeated.
        Assert.Equal(["first", "first.", "second", "second", "second", "second.", "third", "third."], _stages);
        Assert.Equal(1, _queue.Progress.CurrentValue);
    }

    [Fact]
    public async Task Progress_grows_step_by_step_and_never_past_its_end()
    {
        List<float> progress = [];
        _queue.Progress.Subscribe(progress.Add);
        _queue.Add(Step("first", _ => { }));
        _queue.Add(new Chatterbox());

        await _queue.Run();

        // Each of the two loaders owns half the range, so 0.5 within the second gives 0.5 + 0.25 =
        // 0.75, and 0.8 gives 0.9. The leading 0 is the current value, sent on subscribing.
        Assert.Equal([0, 0, 0.5f, 0.5f, 0.75f, 0.9f, 1], progress);
    }

    [Fact]
    public async Task The_time_that_the_player_takes_to_try_again_is_not_counted()
    {
        bool isBack = false;
        _queue.Add(Step("slow", _ =>
        {
            _time.Advance(TimeSpan.FromSeconds(2));
            if (!isBack)
            {
                throw new TimeoutException();
            }
        }));

        await _queue.Run();
        _time.Advance(TimeSpan.FromSeconds(30));
        isBack = true;
        await _queue.Run();

        // Both tries count, 2 + 2 seconds, but the 30 seconds between the runs do not.
        Assert.Contains("total time took: 00:00:04", _log.Recent.Select(static line => line.Text));
    }

    private static Loader Step(string name, Action<RequiredData> work) => new(name, work);

    private sealed class Loader(string name, Action<RequiredData> work) : BaseDataLoader(name, name + ".")
    {
        protected override async Task Load(RequiredData requiredData)
        {
            // Makes the work finish, or fail, after Load has returned its task, so the queue has
            // to await it.
            await Task.Yield();
            work(requiredData);
        }
    }

    /// <summary>Reports again and again how far it is.</summary>
    private sealed class Chatterbox() : BaseDataLoader("", "")
    {
        protected override Task Load(RequiredData requiredData)
        {
            SetProgress(0.5f);
            SetProgress(0.8f);
            return Task.CompletedTask;
        }
    }
}
