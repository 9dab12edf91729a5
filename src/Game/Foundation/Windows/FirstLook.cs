using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>
/// Lies over a window that nobody has asked for, until the player can have seen what it is. A press before that was meant for what he had
/// before him.
/// </summary>
public sealed class FirstLook : Node
{
    /// <summary>A window needs half of it to come in, a player the rest to hold back a finger that is on its way.</summary>
    private const float Seconds = 0.7f;

    private Motion? _look;

    public FirstLook()
    {
        Anchor = Anchor.Stretch;
        TakesTouch = true;
    }

    /// <summary>The window comes in now, and not when it was opened.</summary>
    public void Begin()
    {
        _look?.Kill();
        _look = Motions.Wait(Seconds, Destroy).OwnedBy(this).SetRealTime();
    }

    protected override void Started() => Begin();
}
