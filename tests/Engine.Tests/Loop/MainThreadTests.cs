/*
 * Checks that MainThread spreads posted work over frames by a time budget.
 */
using HoardQuest.Engine.Loop;

namespace HoardQuest.Engine.Tests.Loop;

public sealed class MainThreadTests
{
    [Fact]
    public void Work_that_fills_a_frame_leaves_the_rest_to_the_next_in_its_order()
    {
        using MainThread thread = new();
        List<int> done = [];
        for (int i = 0; i < 3; i++)
        {
            // Each closure needs its own copy, as they would otherwise share i.
            int piece = i;
            thread.Post(
                _ =>
                {
                    Thread.SpinWait(10_000);
                    done.Add(piece);
                },
                null);
        }

        for (int frame = 1; frame <= 3; frame++)
        {
            // One tick is spent by a single piece, so the second RunPosted adds nothing.
            thread.BeginFrame(TimeSpan.FromTicks(1));
            thread.RunPosted();
            thread.RunPosted();

            Assert.Equal(Enumerable.Range(0, frame), done);
        }
    }
}
