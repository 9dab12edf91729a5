using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Slot;

/// <summary>The button that leads to a duel and collects the tokens that spins bring. The duel feature implements it.</summary>
public abstract class DuelDoor : Node
{
    /// <summary>
    /// Shows a won token above everything else in a node, lets it fly to this button, and calls back when it has arrived.
    /// </summary>
    public abstract void TakeToken(Node over, Action arrived);

    /// <summary>Invites a player who has never duelled to the first duel, and tells whether they want it.</summary>
    public abstract Task<bool> Invite();

    /// <summary>Opens the button if the player has got tokens, or shuts it if none is left.</summary>
    public abstract void StartAnimation();
}
