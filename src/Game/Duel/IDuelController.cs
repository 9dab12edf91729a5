namespace HoardQuest.Game.Duel;

/// <summary>Plays a duel from its first to its last throw.</summary>
public interface IDuelController
{
    /// <summary>The curtain is open: the player is ready for the first round.</summary>
    void StartDuel();

    /// <summary>Comes to the room. Gives whether there are two to play.</summary>
    Task<bool> Initialize();
}
