namespace HoardQuest.Engine.Sound;

/// <summary>What makes sounds heard. Nothing here blocks or throws.</summary>
internal interface ISoundCard
{
    /// <summary>Whether the card has failed for good.</summary>
    bool IsLost { get; }

    void Load(SoundFile file);

    /// <summary>Gives null if the sound can't start yet, such as while its file is loading.</summary>
    IVoice? Play(SoundFile file, float volume, bool loop);

    /// <summary>The next fault that happened in the background, or null if there is none left.</summary>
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
