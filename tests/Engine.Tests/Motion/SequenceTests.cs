/*
 * Checks how a Sequence orders its parts and calls in time, and how looping, completing, killing
 * and failing affect them. Most tests build parts with Part and calls with Note, which write names
 * to _log, then let Play cut the time into frames and compare the log. Others move _value with
 * tweens and compare the number. A sequence can be built only until its first update, so each test
 * finishes building before it plays.
 */
using HoardQuest.Engine.Motion;

namespace HoardQuest.Engine.Tests.Motion;

public class SequenceTests
{
    private readonly Motions _motions = new();
    private readonly List<string> _log = [];
    private float _value = -1;

    // However the time is cut into frames, everything happens once and in its order.
    [Theory]
    [InlineData(100f)]
    [InlineData(0.7f)]
    [InlineData(0.016f)]
    public void Everything_happens_in_its_order_whatever_the_frames(float frame)
    {
        // "first" takes 0.5 s at double speed, "a" ends at 1.5 and "b" at 2.5. After the wait the
        // inner sequence starts at 3 and runs twice for 1 s, with "c" at 3.25 and 4.25. The joined
        // ones also start at 3, which puts "delayed" at 3.2 and "beside the inner" at 3.3.
        _motions.Sequence()
            .Append(Part("first", 1).SetSpeed(2))
            .Append(Part("a", 1))
            .Join(Part("b", 2))
            .InsertCall(2, Note("at 2"))
            .Call(Note("after b"))
            .Wait(0.5f)
            .Append(_motions.Sequence()
                .Append(Part("c", 0.25f))
                .Call(Note("inner"))
                .Append(Part("d", 0.75f))
                .SetLoops(2))
            .InsertCall(3.5f, Note("within the inner"))
            .Join(_motions.Sequence().Wait(0.3f).Call(Note("beside the inner")))
            .Join(_motions.Sequence().Call(Note("delayed")).SetDelay(0.2f))
            .OnComplete(Note("end"));

        Play(10, frame);

        Assert.Equal(
            [
                "first", "a", "at 2", "b", "after b", "delayed", "c", "inner", "beside the inner", "within the inner",
                "d", "c", "inner", "d", "end",
            ],
            _log);
    }

    [Fact]
    public void A_start_is_read_when_its_turn_comes()
    {
        _value = 5;
        _motions.Sequence()
            .Append(_motions.To(() => _value, 10, 1, Set))
            .Append(_motions.To(() => _value, 30, 1, Set).SetEase(Ease.Linear));

        Play(1.5f, 100);

        // The second tween starts from the 10 the first one left, so half way to 30 is 20. Reading
        // its start of 5 at the beginning would give 17.5.
        Assert.Equal(20, _value);
    }

    [Theory]
    [InlineData(2.5f, 5)]
    [InlineData(3.5f, 55)]
    public void Each_pass_begins_at_the_start(float seconds, float value)
    {
        // One jump over the end of a pass must give the same as many small steps.
        foreach (float frame in new[] { 100, 0.05f })
        {
            // Ends the endless sequence of the previous round, which would go on writing to
            // _value.
            _motions.KillAll();
            _motions.Sequence()
                .Append(_motions.To(0, 10, 1, Set).SetEase(Ease.Linear))
                .Append(_motions.To(10, 100, 1, Set).SetEase(Ease.Linear))
                .SetLoops(-1);

            Play(seconds, frame);

            Assert.Equal(value, _value, 0.01f);
        }
    }

    [Fact]
    public void Complete_runs_all_that_is_left_even_before_the_first_frame()
    {
        var sequence = _motions.Sequence().Append(Part("a", 1)).InsertCall(0, Note("start")).Call(Note("b")).OnComplete(Note("end"));

        sequence.Complete();

        // "start" comes first although it was added after "a", because its time is 0.
        Assert.Equal(["start", "a", "b", "end"], _log);
    }

    [Fact]
    public void Killing_a_sequence_ends_its_parts_and_killing_a_part_leaves_the_rest()
    {
        var part = Part("part", 1).OnKill(Note("part killed"));
        var sequence = _motions.Sequence().Append(part).Append(Part("next", 1)).Append(Part("last", 1).OnKill(Note("last killed")));
        Play(0.5f, 0.5f);

        part.Kill();
        Play(2, 0.5f);
        sequence.Kill();
        Play(5, 0.5f);

        // The killed part still takes up its second. At 2.5 s "next" is over, since 2, and "last"
        // is half way, so it is killed and does not log its name.
        Assert.Equal(["part killed", "next", "last killed"], _log);
    }

    [Fact]
    public void A_call_that_kills_or_fails_stops_the_sequence_there()
    {
        List<Exception> problems = [];
        // Without a handler here the exception would leave Update.
        _motions.Failed = problems.Add;
        // Kept in a variable first, so that the call can reach its own sequence.
        var killed = _motions.Sequence();
        killed.Call(() => killed.Kill()).Call(Note("never"));
        _motions.Sequence().Call(() => throw new InvalidOperationException()).Call(Note("never")).OnKill(Note("failed"));

        Play(1, 1);

        Assert.Equal(["failed"], _log);
        Assert.Single(problems);
    }

    [Fact]
    public void An_endless_sequence_that_takes_no_time_runs_once_a_frame_and_can_be_completed()
    {
        var sequence = _motions.Sequence().Call(Note("call")).SetLoops(-1);
        Play(2, 1);
        // Play makes one update of zero and two of one second, and each runs the call once.
        Assert.Equal(3, _log.Count);

        // Must return although there is no last pass to reach.
        sequence.Complete();

        Assert.True(sequence.IsOver);
    }

    [Fact]
    public void What_cannot_be_part_of_a_sequence_is_refused()
    {
        var playing = Part("playing", 1).SetDelay(5);
        var sequence = _motions.Sequence();
        var part = Part("part", 1);
        sequence.Append(part);
        // A single update of zero, enough to make everything above count as begun, even the motion
        // that still waits out its delay.
        Play(0, 1);

        Assert.Throws<InvalidOperationException>(() => _motions.Sequence().Append(playing));
        Assert.Throws<InvalidOperationException>(() => _motions.Sequence().Append(part));
        Assert.Throws<InvalidOperationException>(() => _motions.Sequence().Append(Part("endless", 1).SetLoops(-1)));
        // Once begun, neither the sequence nor its part can be changed.
        Assert.Throws<InvalidOperationException>(() => sequence.Call(Note("too late")));
        Assert.Throws<InvalidOperationException>(() => part.SetDelay(1));
    }

    /// <summary>
    /// Logs the name when the time is over, so the log shows the order of ends, not of starts.
    /// </summary>
    private Tween Part(string name, float seconds) => _motions.Wait(seconds, Note(name));

    private Action Note(string text) => () => _log.Add(text);

    private void Set(float value) => _value = value;

    private void Play(float seconds, float frame)
    {
        _motions.Update(0, 0);
        // The last frame is cut to what is left, so the steps add up to the given seconds. The
        // small limit keeps a rounding remainder from becoming a frame of its own.
        for (float rest = seconds; rest > 1e-4f; rest -= frame)
        {
            _motions.Update(Math.Min(frame, rest), 0);
        }
    }
}
