using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Slot;

/// <summary>The check that every button makes before it takes the player away from the reels.</summary>
public static class Leaving
{
    /// <summary>
    /// Ends automatic spinning and says whether the player may go. During a spin the button shakes and the answer is no, since the outcome
    /// may lead elsewhere.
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
