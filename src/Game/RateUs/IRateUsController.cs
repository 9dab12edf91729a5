namespace HoardQuest.Game.RateUs;

/// <summary>Asks players who have had a good time for a kind word.</summary>
public interface IRateUsController
{
    /// <summary>Whether a raid that is won now is a good moment to ask.</summary>
    bool CheckToShowAfterRaid();

    /// <summary>Begins to watch for good moments, anew for each player.</summary>
    Task Init();
}
