/*
 * Checks that awaiting a cancelled task through the game throws, rather than returning as if the
 * work were done.
 */
namespace HoardQuest.Engine.Tests.Hosting;

public sealed class HeadlessGameTests
{
    [Fact]
    public void Cancelled_work_is_no_success()
    {
        using var game = TestGame.Create();
        var cancelled = Task.FromCanceled(new CancellationToken(canceled: true));

        Assert.Throws<TaskCanceledException>(() => game.Await(cancelled));
    }
}
