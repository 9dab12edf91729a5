/*
 * Checks that a motion can be kept and played again with Replay. Prepare holds a new motion back
 * until its first Replay, while a sequence that has already played can be replayed as it is. All
 * tests write to _value and _log, and drive time through Run.
 */
using HoardQuest.Engine.Motion;

namespace HoardQuest.Engine.Tests.Motion;

public class ReplayTests
{
    private readonly Motions _motions = new();
    private readonly List<string> _log = [];
    private float _value = -1;

    [Fact]
    public void A_prepared_motion_plays_with_each_replay_and_begins_anew_in_the_middle_of_its_course()
    {
        var tween = _motions.To(() => _value, 10, 1, Set).SetEase(Ease.Linear)
            .OnComplete(() => _log.Add("completed")).OnKill(() => _log.Add("killed")).Prepare();
        Run(5);
        // Five seconds pass without a single call of Set, so _value still has its first -1.
        Assert.Equal((-1, true), (_value, tween.IsOver));

        _value = 0;
        tween.Replay();
        Run(0.5f);
        Assert.Equal(5, _value);

        tween.Replay().Replay();
        Run(0.5f);
        // The replay reads its start anew from _value, now 5, and half the way to 10 is 7.5. Two
        // replays in a row count as one.
        Assert.Equal(7.5f, _value);

        Run(0.5f);
        Run(5);
        Assert.Equal(10, _value);
        // Three replays add no further "killed", and the motion completes once.
        Assert.Equal(["killed", "completed"], _log);
    }

    [Fact]
    public void A_sequence_replays_all_its_parts_also_after_it_was_killed_and_out_of_its_own_end()
    {
        int rounds = 0;
        // Declared before it is built because its own completion handler refers to it.
        Sequence sequence = null!;
        sequence = _motions.Sequence()
            .Call(() => _log.Add("begin"))
            .Append(_motions.To(0, 10, 1, Set).SetEase(Ease.Linear))
            .Call(() => _log.Add("end"))
            .OnComplete(() =>
            {
                // The limit stops the sequence from restarting itself for ever.
                if (++rounds < 2)
                {
                    sequence.Replay();
                }
            });
        Run(0.5f);
        sequence.Kill();
        sequence.Replay();
        Run(0);
        Assert.Equal(0, _value);

        Run(1);
        Run(0.25f);
        // The replay out of the handler starts at zero, and 0.25 of the way to 10 is 2.5.
        Assert.Equal((2.5f, false), (_value, sequence.IsOver));

        Run(5);
        Assert.Equal((10, 2), (_value, rounds));
        Assert.Equal(["begin", "begin", "end", "begin", "end"], _log);
    }

    [Fact]
    public void Motions_that_are_replayed_allocate_nothing()
    {
        var sequence = _motions.Sequence().Append(_motions.To(0, 10, 1, Set)).Call(() => _value = 0).Wait(1).Prepare();
        var tween = _motions.To(() => _value, 10, 1, Set).OnComplete(() => _value = 0).Prepare();
        // The first play takes the one-time costs, so that the second can be measured alone.
        Play();

        long before = GC.GetAllocatedBytesForCurrentThread();
        Play();

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Play()
        {
            sequence.Replay();
            tween.Replay();
            Run(0.5f);
            // The tween is half way here, so a replay in mid-course is measured too.
            tween.Replay();
            Run(3);
        }
    }

    private void Run(float seconds)
    {
        // A motion spends its first update on showing its start, whatever time that update brings.
        _motions.Update(0, 0);
        _motions.Update(seconds, seconds);
    }

    private void Set(float value) => _value = value;
}
