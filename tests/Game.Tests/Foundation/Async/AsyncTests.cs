/*
 * Checks three helpers: waiting for a condition, telling asynchronous subscribers in turn, and
 * comparing collections. The waiting test needs a HeadlessGame, whose loop moves the time; the
 * others run without one.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Foundation.Async;

namespace HoardQuest.Game.Tests.Foundation.Async;

public sealed class AsyncTests
{
    [Fact]
    public void Condition_is_asked_at_once_and_then_again_and_again()
    {
        using var game = new HeadlessGame();
        // A condition that holds at the first asking gives a finished task, without a turn of the
        // loop or the wait of 50 milliseconds.
        Assert.True(AsyncHelper.WaitUntilAsync(static () => true, 50).IsCompletedSuccessfully);

        int asked = 0;
        // Asked at 0, 100 and 200 milliseconds: after 0.15 seconds the count is 2, and the third
        // asking throws. The exception comes out of the awaited task, not out of the loop.
        var failing = AsyncHelper.WaitUntilAsync(() => ++asked == 3 ? throw new InvalidOperationException() : false, 100);
        game.Run(0.15);
        Assert.Equal(2, asked);
        Assert.Throws<InvalidOperationException>(() => game.Await(failing));
        Assert.InRange(game.Loop.RealTime.Seconds, 0.2, 0.25);
    }

    [Fact]
    public async Task Subscribers_take_turns()
    {
        var steps = new List<string>();
        var gate = new TaskCompletionSource();
        var hub = new ObservableAsync<int>();
        // The gate holds the first subscriber. The third could answer at once, so the empty list
        // shows that it waits for its turn.
        hub.Subscribe(async number =>
        {
            await gate.Task;
            steps.Add($"first {number}");
        });
        // Throws if it is called, so the test fails unless disposing really removes the
        // subscriber.
        hub.Subscribe(_ => throw new InvalidOperationException("It has left.")).Dispose();
        hub.Subscribe(number =>
        {
            steps.Add($"third {number}");
            return Task.CompletedTask;
        });

        var told = hub.Execute(7);
        Assert.Empty(steps);
        gate.SetResult();
        await told;
        Assert.Equal(["first 7", "third 7"], steps);
    }

    [Fact]
    public async Task Failure_ends_the_turns_of_all_later_subscribers()
    {
        var hub = new ObservableAsync<int>();
        bool isLaterCalled = false;
        // The failure lies in the returned task, and Execute has to pass it on to its caller.
        hub.Subscribe(static _ => Task.FromException(new InvalidOperationException()));
        hub.Subscribe(_ =>
        {
            isLaterCalled = true;
            return Task.CompletedTask;
        });
        await Assert.ThrowsAsync<InvalidOperationException>(() => hub.Execute(1));
        Assert.False(isLaterCalled);
    }

    /// <summary>
    /// Without order, duplicates still count: 1, 1, 2 and 1, 2, 2 have the same length and the same
    /// values but aren't equal. Two nulls are equal, a null and a list are not.
    /// </summary>
    [Theory]
    [InlineData(new[] { 1, 1, 2 }, new[] { 1, 2, 2 }, false, false)]
    [InlineData(new[] { 1, 2, 2 }, new[] { 2, 1, 2 }, false, true)]
    [InlineData(new[] { 1, 2 }, new[] { 2, 1 }, true, false)]
    [InlineData(new[] { 1 }, new[] { 1, 1 }, false, false)]
    [InlineData(new[] { 1 }, null, true, false)]
    [InlineData(null, null, true, true)]
    public void Lists_are_compared_with_or_without_their_order(int[]? a, int[]? b, bool comparePosition, bool isEqual) =>
        Assert.Equal(isEqual, CompareHelper.CompareList(a, b, comparePosition));

    [Fact]
    public void Dictionaries_are_compared_by_key_and_value()
    {
        var one = new Dictionary<string, int> { ["a"] = 1 };
        Assert.True(CompareHelper.CompareDictionary(one, new Dictionary<string, int> { ["a"] = 1 }));
        Assert.False(CompareHelper.CompareDictionary(one, new Dictionary<string, int> { ["b"] = 1 }));
        Assert.False(CompareHelper.CompareDictionary(one, new Dictionary<string, int> { ["a"] = 2 }));
        Assert.False(CompareHelper.CompareDictionary(one, null));
    }
}
