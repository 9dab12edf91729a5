using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Slot;

/// <summary>What every button asks that takes the player away from the reels.</summary>
public static class Leaving
{
    /// <summary>
    /// Ends automatic spinning and says whether the player may go. A spin that is under way may have other plans for him; then the
    /// button shakes its head.
    /// </summary>
    public static bool LetsLeave(this ISlotGameController machine, Node button)
    {
        if (machine.DisableAutospin())
        {
            return true;
        }

        machine.View.Refuse(button);
        return false;
    }
}
