namespace HoardQuest.Engine.Sound;

/// <summary>What makes sounds heard. Nothing here blocks or throws.</summary>
internal interface ISoundCard
{
    /// <summary>There is no card, or no longer.</summary>
    bool IsLost { get; }

    void Load(SoundFile file);

    /// <summary>Gives null as long as the file is not loaded.</summary>
    IVoice? Play(SoundFile file, float volume, bool loop);

    /// <summary>What went wrong in the background since the last question, or null.</summary>
    string? NextFault();
}

/// <summary>A sound that the card plays now.</summary>
internal interface IVoice
{
    void SetVolume(float volume);

    void Pause();

    void Resume();

    void Stop();
}
