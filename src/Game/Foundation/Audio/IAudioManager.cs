using HoardQuest.Engine.Sound;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.Foundation.Audio;

public delegate void VolumeChangedHandler(float value, float oldValue);

public delegate void MuteChangedHandler(bool mute);

public delegate void SoundStateChangedHandler(int soundId);

/// <summary>Plays one piece of music at a time and up to eight sounds. Each is found by its id, in every language or in one.</summary>
public interface IAudioManager
{
    event MuteChangedHandler? MuteMusicChangedEvent;

    event MuteChangedHandler? MuteSoundChangedEvent;

    event VolumeChangedHandler? MusicVolumeChangedEvent;

    event VolumeChangedHandler? SoundVolumeChangedEvent;

    event SoundStateChangedHandler? PlaySoundEvent;

    /// <summary>A sound was stopped or is over.</summary>
    event SoundStateChangedHandler? StopSoundEvent;

    bool MuteMusic { get; set; }

    bool MuteSound { get; set; }

    float MusicVolume { get; }

    float SoundVolume { get; }

    /// <summary>Makes sounds known: which file plays under which id. Without a language, they belong to all.</summary>
    void RegisterClips(IEnumerable<KeyValuePair<string, string>> clips, Language? language = null);

    /// <summary>Forgets sounds in every language and ends them where they play.</summary>
    void UnregisterClips(IEnumerable<string> clipIds);

    /// <summary>Whether the sound is known in this language, or without one, in any.</summary>
    bool HasClip(string id, Language? language = null);

    /// <summary>Changes the music, fading from one piece to the next; an unknown id ends it.</summary>
    /// <param name="id">The id it was registered with.</param>
    /// <param name="fadeDuration">In seconds.</param>
    /// <param name="language">The language whose music is meant.</param>
    /// <param name="restart">Whether the piece starts again if it is playing already.</param>
    void PlayMusic(string id, float fadeDuration = 1, Language? language = null, bool restart = true);

    /// <summary>Starts a sound and returns its number, 0 if there is no such sound.</summary>
    /// <param name="id">The id it was registered with.</param>
    /// <param name="muffleOthersPercent">How much quieter all else becomes meanwhile, from 0 to 1.</param>
    /// <param name="priority">When there are too many sounds, the newest of the highest number gives way.</param>
    /// <param name="loopCount">How often it plays; 0 and less until it is stopped.</param>
    /// <param name="language">The language whose sound is meant.</param>
    /// <param name="audioSource">A source of the caller's own to play on.</param>
    int PlaySound(
        string id,
        float muffleOthersPercent = 0,
        int priority = 0,
        int loopCount = 1,
        Language? language = null,
        ISource? audioSource = null);

    void StopSound(int soundId);

    void SetMusicVolume(float value);

    void SetSoundVolume(float value);
}

public static class AudioManagerExtensions
{
    public static int PlaySound(this IAudioManager audio, Sounds sound, int loopCount = 1) =>
        audio.PlaySound(sound.Id(), loopCount: loopCount);

    public static void PlayMusic(this IAudioManager audio, Sounds music, float fadeDuration = 1) =>
        audio.PlayMusic(music.Id(), fadeDuration);
}
