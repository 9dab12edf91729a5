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

    public void OnCompleted(Action continuation) => _motion.Continue(continuation);
}
