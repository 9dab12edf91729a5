/*
 * Checks single motions: how their value follows time, delay, loops, speed and clock, and how they
 * end by completion, kill, a lost owner or an exception. Most tests create motions on the shared
 * _motions, drive it with Run or Update, and look at _value and _log, which the setters and
 * handlers write. A new motion shows its start at its first update and moves from the next one on,
 * which is why Run makes two. Awaiting a motion is tested with a small synchronization context
 * whose queue is emptied by hand.
 */
using HoardQuest.Engine.Motion;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Tests.Motion;

public class TweenTests
{
    private readonly Motions _motions = new();
    private readonly List<string> _log = [];
    /// <summary>
    /// No tween here ends at -1 or starts from it, so -1 means that Set was not called.
    /// </summary>
    private float _value = -1;

    [Fact]
    public void A_tween_shows_its_start_then_eases_and_lands_exactly_on_its_end()
    {
        var tween = _motions.To(0.1f, 0.3f, 1, Set).OnComplete(() => _log.Add("done"));
        Assert.Equal(-1, _value);

        // The 5 seconds are more than the whole duration, yet only the start is shown. A long
        // frame before the motion begins must not swallow it.
        _motions.Update(5, 5);
        Assert.Equal(0.1f, _value);

        _motions.Update(0.5f, 0.5f);
        // Without SetEase the motion is at 0.75 of its way at half time, as with QuadOut: 0.1 +
        // 0.2 * 0.75 = 0.25.
        Assert.Equal(0.25f, _value, 1e-6f);
        Assert.False(tween.IsOver);

        _motions.Update(7, 7);
        // Compared without tolerance: the end is the given value, not a sum that was rounded.
        Assert.Equal(0.3f, _value);
        Assert.True(tween.IsOver);
        Assert.Equal(["done"], _log);
    }

    [Fact]
    public void What_the_end_of_a_motion_starts_is_never_drawn_as_it_was_before()
    {
        using var game = TestGame.Create();
        var motions = game.Loop.Motions;
        float awaited = -1;
        var first = motions.Wait(0.1f, () => motions.To(0, 1, 1, Set));
        var goesOn = GoOn();

        game.Until(() => first.IsOver);

        Assert.True(goesOn.IsCompletedSuccessfully);
        // Both followers, one started by the handler and one after the await, have already shown
        // their start of 0 by the time the first motion is seen to be over. A -1 would mean a
        // frame with the old value.
        Assert.Equal((0, 0), (_value, awaited));

        async Task GoOn()
        {
            await first;
            _ = motions.To(0, 1, 1, value => awaited = value);
        }
    }

    [Fact]
    public void Vectors_move_too()
    {
        Vector2 now = default;
        _motions.To(Vector2.Zero, new Vector2(2, 4), 1, value => now = value).SetEase(Ease.Linear);

        Run(0.5f);

        Assert.Equal(new Vector2(1, 2), now);
    }

    [Fact]
    public void A_start_given_as_function_is_read_once_when_the_tween_begins_after_its_delay()
    {
        _value = 5;
        _motions.To(() => _value, 15, 1, Set).SetEase(Ease.Linear).SetDelay(1);
        Run(0.5f);
        _value = 10;

        Run(0.5f);
        Run(0.5f);

        // The delay ends after the second Run, when _value is 10, and half way from there to 15 is
        // 12.5. The 5 from the time of creation would give 10.
        Assert.Equal(12.5f, _value);
    }

    /// <summary>
    /// At 1.25 the second pass is a quarter done, which is 2.5 forwards or 7.5 backwards. Two
    /// passes back and forth end at the start, 0. At 1000.25 an even number of passes is over, so
    /// the motion runs forwards again.
    /// </summary>
    [Theory]
    [InlineData(LoopKind.Restart, 3, 1.25f, 2.5f)]
    [InlineData(LoopKind.Restart, 3, 9, 10)]
    [InlineData(LoopKind.BackAndForth, 3, 1.25f, 7.5f)]
    [InlineData(LoopKind.BackAndForth, 2, 9, 0)]
    [InlineData(LoopKind.BackAndForth, -1, 1000.25f, 2.5f)]
    public void Loops_run_as_their_kind_says(LoopKind kind, int count, float seconds, float value)
    {
        _motions.To(0, 10, 1, Set).SetEase(Ease.Linear).SetLoops(count, kind);

        Run(seconds);

        Assert.Equal(value, _value);
    }

    [Fact]
    public void A_motion_of_no_length_ends_at_the_next_update()
    {
        _motions.To(0, 10, 0, Set);
        _motions.Wait(0, () => _log.Add("waited"));

        _motions.Update(0, 0);

        // With no duration the first update shows the end instead of the start.
        Assert.Equal(10, _value);
        Assert.Equal(["waited"], _log);
    }

    [Fact]
    public void Speed_and_the_chosen_clock_decide_how_far_a_tween_gets()
    {
        float real = 0;
        _motions.To(0, 10, 1, Set).SetEase(Ease.Linear).SetSpeed(2);
        _motions.To(0, 10, 1, value => real = value).SetEase(Ease.Linear).SetRealTime();
        _motions.Update(0, 0);

        // The two clocks get different times: 0.25 at double speed makes 5, and 0.75 of real time
        // makes 7.5.
        _motions.Update(0.25f, 0.75f);

        Assert.Equal((5, 7.5f), (_value, real));
    }

    [Fact]
    public void Handlers_are_added_and_replaced()
    {
        void Second() => _log.Add("second");
        // The action given to Wait is itself a completion handler: OnComplete adds to it,
        // ReplaceComplete drops it, and null leaves none.
        _motions.Wait(0, () => _log.Add("first")).OnComplete(Second);
        _motions.Wait(0, () => _log.Add("never")).ReplaceComplete(Second);
        _motions.Wait(0, () => _log.Add("never")).ReplaceComplete(null);

        Run(0);

        Assert.Equal(["first", "second", "second"], _log);
    }

    [Theory]
    [InlineData(false, 2.5f, "killed")]
    [InlineData(true, 10, "completed")]
    public void Kill_leaves_the_value_or_completes_it(bool complete, float value, string heard)
    {
        var tween = _motions.To(0, 10, 1, Set).SetEase(Ease.Linear)
            .OnComplete(() => _log.Add("completed")).OnKill(() => _log.Add("killed"));
        Run(0.25f);

        tween.Kill(complete);
        // The motion is already over, so the opposite request changes neither the value nor the
        // log. Only one of the two handlers is ever heard.
        tween.Kill(!complete);
        Run(5);

        Assert.Equal(value, _value);
        Assert.Equal([heard], _log);
    }

    [Theory]
    [InlineData(1.25f, 10)]
    [InlineData(0, 10)]
    public void Completing_an_endless_tween_finishes_its_pass(float seconds, float value)
    {
        var tween = _motions.To(0, 10, 1, Set).SetLoops(-1);
        Run(seconds);

        tween.Complete();

        // The endless tween stops at the end of the pass it is in, even when that pass has only
        // shown its start.
        Assert.Equal(value, _value);
        Assert.True(tween.IsOver);
    }

    [Fact]
    public void A_motion_ends_with_its_owner()
    {
        Owner owner = new();
        var tween = _motions.To(0, 10, 1, Set).OwnedBy(owner).OnComplete(() => _log.Add("completed"));
        Run(0);
        owner.Exists = false;

        Run(5);

        // The value stays at the 0 shown before the owner was gone, and the completion handler is
        // not called.
        Assert.Equal((0, true), (_value, tween.IsOver));
        Assert.Empty(_log);
    }

    [Fact]
    public void Callbacks_may_create_kill_and_complete_motions_their_own_too()
    {
        // Declared ahead because the callbacks refer to motions that are created after them or
        // that they belong to.
        Tween later = null!, self = null!, hasty = null!;
        float created = -1, hastened = -1;
        _motions.Wait(0, () =>
        {
            later.Kill();
            _motions.To(3, 4, 1, value => created = value);
        });
        later = _motions.To(0, 10, 1, Set);
        self = _motions.To(0, 10, 1, _ => self.Kill()).OnComplete(() => _log.Add("never")).OnKill(() => _log.Add("killed"));
        hasty = _motions.To(0, 10, 1, value =>
        {
            hastened = value;
            hasty.Complete();
        }).OnComplete(() => _log.Add("hasty"));

        _motions.Update(0, 0);
        // "later" was killed by an earlier motion in the same update, before its first Set. The
        // motion created in the callback waits for the next update. "hasty" got 0, completed
        // itself and was called again with 10.
        Assert.Equal((-1, -1, 10), (_value, created, hastened));
        Assert.Equal(["killed", "hasty"], _log);

        _motions.Update(0.5f, 0.5f);
        Assert.Equal(3, created);
    }

    [Fact]
    public void A_failing_callback_ends_its_motion_and_nothing_else()
    {
        List<string> problems = [];
        _motions.Failed = problem => problems.Add(problem.Message);
        var broken = _motions.To(0, 10, 1, _ => throw new InvalidOperationException("set"));
        _motions.Wait(0, () => throw new InvalidOperationException("then")).OnComplete(() => _log.Add("second handler"));
        _motions.To(0, 10, 1, Set);

        Run(1);

        // "set" is reported once although Run makes two updates, because the first failure ended
        // that tween. The handler added after the failing one still runs, and so does the tween
        // created last.
        Assert.Equal(["set", "then"], problems);
        Assert.True(broken.IsOver);
        Assert.Equal(["second handler"], _log);
        Assert.Equal(10, _value);
    }

    [Fact]
    public void Without_anyone_to_hear_of_it_a_failure_leaves_the_update()
    {
        _motions.Wait(0, () => throw new InvalidOperationException("then"));

        Assert.Throws<InvalidOperationException>(() => _motions.Update(0, 0));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Await_goes_on_from_the_main_threads_queue_when_the_motion_is_over(bool complete)
    {
        async Task Follow(Tween tween)
        {
            await tween;
            _log.Add("went on");
        }

        var before = SynchronizationContext.Current;
        MainThreadQueue queue = new();
        // The await captures the current context, so this must be set before Follow starts.
        SynchronizationContext.SetSynchronizationContext(queue);
        try
        {
            var tween = _motions.To(0, 10, 1, Set);
            _ = Follow(tween);
            Run(0.5f);
            queue.Run();
            Assert.Empty(_log);

            tween.Kill(complete);
            // Killing only posts the continuation. It runs when the queue does, not inside the
            // call to Kill.
            Assert.Empty(_log);

            queue.Run();
            Assert.Equal(["went on"], _log);
            // Awaiting a motion that is over goes straight on, with nothing queued.
            Assert.True(Follow(tween).IsCompletedSuccessfully);
        }
        finally
        {
            // The context belongs to the thread, which other tests may use afterwards.
            SynchronizationContext.SetSynchronizationContext(before);
        }
    }

    [Fact]
    public void Kill_all_ends_what_plays_and_what_was_about_to()
    {
        _motions.To(0, 10, 1, Set);
        Run(0);
        // This one has not had an update yet. If KillAll missed it, Run would take _value to 10.
        _motions.To(0, 10, 1, Set);

        _motions.KillAll();
        Run(1);

        Assert.Equal(0, _value);
    }

    [Fact]
    public void Thousand_running_tweens_allocate_nothing()
    {
        for (int i = 0; i < 1000; i++)
        {
            _motions.To(0, 10, 1, Set).SetLoops(-1, LoopKind.BackAndForth);
        }

        for (int i = 0; i < 100; i++)
        {
            _motions.Sequence().Append(_motions.To(Vector2.Zero, Vector2.One, 1, static _ => { })).Call(static () => { }).SetLoops(-1);
        }

        // Begins all motions and takes the one-time costs before measuring.
        Run(1);

        long before = GC.GetAllocatedBytesForCurrentThread();
        // 100 frames of 0.016 are 1.6 s, more than a pass, so the turn from one pass to the next
        // is measured too.
        for (int frame = 0; frame < 100; frame++)
        {
            _motions.Update(0.016f, 0.016f);
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    // Lets what is new begin, then takes all the time in one big frame.
    private void Run(float seconds)
    {
        _motions.Update(0, 0);
        _motions.Update(seconds, seconds);
    }

    private void Set(float value) => _value = value;

    /// <summary>
    /// An owner whose end the test can decide.
    /// </summary>
    private sealed class Owner : IExisting
    {
        public bool Exists { get; set; } = true;
    }

    private sealed class MainThreadQueue : SynchronizationContext
    {
        private readonly Queue<Action> _work = [];

        /// <summary>
        /// Only stores the work, so that the test chooses the moment at which it runs.
        /// </summary>
        public override void Post(SendOrPostCallback callback, object? state) => _work.Enqueue(() => callback(state));

        public void Run()
        {
            // Also runs what is posted while the queue is being emptied.
            while (_work.TryDequeue(out var next))
            {
                next();
            }
        }
    }
}
