using System.Runtime.CompilerServices;

namespace HoardQuest.Engine.Motion;

/// <summary>Lets <c>await</c> wait for the end of a motion.</summary>
public readonly struct MotionAwaiter : INotifyCompletion
{
    private readonly Motion _motion;

    internal MotionAwaiter(Motion motion) => _motion = motion;

    public bool IsCompleted => _motion.IsOver;

    public void GetResult()
    {
    }

    // What waits goes on from the main thread's queue, not in the middle of whatever ended the motion.
    public void OnCompleted(Action continuation)
    {
        SynchronizationContext? context = SynchronizationContext.Current;
        _motion.Continue(context is null ? continuation : () => context.Post(_ => continuation(), null));
    }
}
