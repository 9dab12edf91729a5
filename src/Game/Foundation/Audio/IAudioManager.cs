namespace HoardQuest.Game.Foundation.Audio;

/// <summary>Plays one piece of music at a time and up to eight sounds.</summary>
public interface IAudioManager
{
    event Action<bool>? MuteMusicChangedEvent;

    event Action<bool>? MuteSoundChangedEvent;

    event Action<int>? PlaySoundEvent;

    /// <summary>A sound was stopped or is over.</summary>
    event Action<int>? StopSoundEvent;

    bool MuteMusic { get; set; }

    bool MuteSound { get; set; }

    float MusicVolume { get; }

    float SoundVolume { get; }

    /// <summary>Changes the music, fading from one piece to the next. Without a restart, the piece that plays goes on.</summary>
    void PlayMusic(string id, float fadeDuration = 1, bool restart = true);

    /// <summary>Starts a sound and returns its number, 0 if there is no such sound.</summary>
    /// <param name="id">The sound's file name.</param>
    /// <param name="muffleOthersPercent">How much quieter all else becomes meanwhile, from 0 to 1.</param>
    /// <param name="priority">When there are too many sounds, the newest of the highest number gives way.</param>
    /// <param name="loopCount">How often it plays; 0 and less until it is stopped.</param>
    int PlaySound(string id, float muffleOthersPercent = 0, int priority = 0, int loopCount = 1);

    void StopSound(int soundId);

    void SetMusicVolume(float value);

    void SetSoundVolume(float value);
}

public static class AudioManagerExtensions
{
    public static int PlaySound(this IAudioManager audio, Sounds sound, int loopCount = 1) => audio.PlaySound(sound.Id(), loopCount: loopCount);

    public static void PlayMusic(this IAudioManager audio, Sounds music, float fadeDuration = 1) => audio.PlayMusic(music.Id(), fadeDuration);
}
