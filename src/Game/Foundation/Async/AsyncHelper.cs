using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using R3;

namespace HoardQuest.Game.Foundation.Async;

/// <summary>Ways to wait: <c>Until</c> for an observable value, <c>WaitUntilAsync</c> for a condition that has to be polled.</summary>
public static class AsyncHelper
{
    /// <summary>Goes on once the condition holds. It is asked at once and then again and again, in real time.</summary>
    public static async Task WaitUntilAsync(Func<bool> func, int millisecondDelay)
    {
        while (!func())
        {
            await Task.Delay(TimeSpan.FromMilliseconds(millisecondDelay), GameLoop.Current.RealTime);
        }
    }

    /// <summary>Goes on once the value fits, at once if it does already, and also when nothing more will come.</summary>
    public static Task Until<T>(this Observable<T> value, Func<T, bool> fits)
    {
        TaskCompletionSource reached = new(TaskCreationOptions.RunContinuationsAsynchronously);
        value.Where(fits).Take(1).Subscribe(_ => reached.TrySetResult(), _ => reached.TrySetResult());
        return reached.Task;
    }

    /// <summary>Lets a task run without waiting for it. Its errors are still reported.</summary>
    public static void Forget(this Task task) => _ = Watch(task);

    /// <summary>Goes on when the motion has completed or was ended some other way.</summary>
    public static async Task WaitEndTween(Motion motion) => await motion;

    private static async Task Watch(Task task)
    {
        try
        {
            await task;
        }
        catch (Exception problem)
        {
            GameLoop.Current.Report(problem);
        }
    }
}
