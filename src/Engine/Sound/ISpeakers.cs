namespace HoardQuest.Engine.Sound;

/// <summary>Everything the game lets be heard.</summary>
public interface ISpeakers
{
    ISource CreateSource();

    /// <summary>Fetches sounds from the disk in the background, so that their first start is as prompt as any other.</summary>
    void Preload(params ReadOnlySpan<string> sounds);

    /// <summary>Holds every sound and every fade where it is, until whoever has asked for it, each one of them, wants to go on.</summary>
    void Pause();

    void Resume();

    /// <summary>Call it once a frame, before the game's own updates.</summary>
    void Update(float realSeconds);
}
