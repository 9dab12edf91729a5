namespace HoardQuest.Engine.Sound;

/// <summary>Plays all sounds of the game.</summary>
public interface ISpeakers
{
    ISource CreateSource();

    /// <summary>Fetches sounds from the disk in the background, so that their first start is as prompt as any other.</summary>
    void Preload(params ReadOnlySpan<string> sounds);

    /// <summary>Holds all sounds but the shortest, and all fades, until <see cref="Resume"/> has been called once for each pause.</summary>
    void Pause();

    void Resume();

    /// <summary>Call it once a frame, before the game's own updates.</summary>
    void Update(float realSeconds);
}
