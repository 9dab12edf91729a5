/*
 * Checks that clicks added on one thread arrive complete and in order on another, by numbering
 * them in X.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Touch;

namespace HoardQuest.Engine.Tests.Desktop;

public sealed class ClickQueueTests
{
    [Fact]
    public void Loses_and_doubles_nothing_while_another_thread_adds()
    {
        const int Clicks = 100_000;
        var queue = new ClickQueue();
        var adding = new Thread(() =>
        {
            for (int i = 0; i < Clicks; i++)
            {
                queue.Add(new MouseClick(MouseButton.Left, IsDown: true, i, 0));
            }
        });
        adding.Start();

        int next = 0;
        bool isLastRound;
        do
        {
            // Asked before Take: if the thread has ended by now, this Take gets the rest. Asked
            // afterwards, clicks added in between would be missed.
            isLastRound = !adding.IsAlive;
            foreach (var click in queue.Take())
            {
                Assert.Equal(next++, click.X);
            }
        }
        while (!isLastRound);
        Assert.Equal(Clicks, next);
    }
}
