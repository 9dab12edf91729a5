namespace HoardQuest.Game.Duel;

/// <summary>Plays a duel from its first to its last throw.</summary>
public interface IDuelController
{
    /// <summary>Called when the arena has come into sight: the player is ready for the first round.</summary>
    void StartDuel();

    /// <summary>Joins the duel's room. Returns whether the duel can be played.</summary>
    Task<bool> Initialize();
}
