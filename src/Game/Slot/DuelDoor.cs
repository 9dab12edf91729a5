using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Slot;

/// <summary>The way to a duel, beside the reels. It takes in the tokens that they bring; who knows duels builds it.</summary>
public abstract class DuelDoor : Node
{
    /// <summary>Shows a won token above everything else in a node and lets it fly here; tells when it has arrived.</summary>
    public abstract void TakeToken(Node over, Action arrived);

    /// <summary>Invites a player without energy to his first duel, and tells whether he wants it.</summary>
    public abstract Task<bool> Invite();

    /// <summary>Opens or shuts with a motion, if the player's tokens have asked for it.</summary>
    public abstract void StartAnimation();
}
