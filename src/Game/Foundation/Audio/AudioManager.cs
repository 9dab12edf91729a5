/*
 * Maps clip ids to files, keeps one piece of music and a limited set of sounds going, and stores
 * the player's volumes and mute switches. Play calls look the id up in the registry and hand the
 * file to the music player or the sound pool; the frame update then glides the music and ends
 * sounds whose time is up. Music and sounds meet in the muffling: when a sound starts or ends, the
 * mute flags are worked out again, and the pool's event has the volumes set anew.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Sound;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>Plays music and sounds with the player's settings, and muffles the others where a sound asks for it.</summary>
public sealed class AudioManager : IAudioManager, IClickSound, IFrameTask, IDisposable
{
    private const string AudioPersistKey = "audio_key";
    private const float LeastStoredChange = 0.01f;

    private readonly ISpeakers _speakers;
    private readonly Preferences _preferences;
    private readonly GameLoop _loop;
    private readonly Stage _stage;
    private readonly ClipRegistry _clips;
    private readonly MusicPlayer _music;
    private readonly SoundPool _sounds;
    private readonly Queue<string> _toPreload;
    private PersistentData _settings;
    private string _lastMusicId = "";
    private int _currentId;

    public AudioManager(ISpeakers speakers, Preferences preferences, GameLoop loop, Stage stage, Log log)
    {
        (_speakers, _preferences, _loop, _stage) = (speakers, preferences, loop, stage);
        (_clips, _music, _sounds) = (new ClipRegistry(log), new MusicPlayer(speakers), new SoundPool(speakers));
        _settings = PersistentData.Read(preferences.GetString(AudioPersistKey));
        // The pool raises this when its muffler comes or goes, and the music has to follow as well
        // as the sounds.
        _sounds.MuffleChanged += ApplyVolumes;
        _toPreload = new Queue<string>(Enum.GetValues<Sounds>().Select(static sound => sound.Id()));
        RegisterClips(_toPreload.Select(static sound => KeyValuePair.Create(sound, sound)));
        ApplyVolumes();
        UpdateMuting();
        loop.Add(this);
        stage.SceneEnding += ForgetScene;
    }

    public event MuteChangedHandler? MuteMusicChangedEvent;

    public event MuteChangedHandler? MuteSoundChangedEvent;

    public event VolumeChangedHandler? MusicVolumeChangedEvent;

    public event VolumeChangedHandler? SoundVolumeChangedEvent;

    public event SoundStateChangedHandler? PlaySoundEvent;

    public event SoundStateChangedHandler? StopSoundEvent;

    public bool MuteMusic
    {
        get => _settings.MuteMusic;
        set
        {
            if (value == MuteMusic)
            {
                return;
            }

            _settings = _settings with { MuteMusic = value };
            UpdateMuting();
            Save();
            MuteMusicChangedEvent?.Invoke(value);
        }
    }

    public bool MuteSound
    {
        get => _settings.MuteSound;
        set
        {
            if (value == MuteSound)
            {
                return;
            }

            _settings = _settings with { MuteSound = value };
            UpdateMuting();
            Save();
            MuteSoundChangedEvent?.Invoke(value);
        }
    }

    public float MusicVolume => _settings.MusicVolume;

    public float SoundVolume => _settings.SoundVolume;

    public void RegisterClips(IEnumerable<KeyValuePair<string, string>> clips, Language? language = null) =>
        _clips.Register(clips, language);

    public void UnregisterClips(IEnumerable<string> clipIds)
    {
        foreach (string file in clipIds.SelectMany(_clips.Remove))
        {
            if (_music.Forget(file))
            {
                _lastMusicId = "";
            }

            _sounds.Forget(file);
        }

        // A forgotten sound may have been an exclusive one, in which case the music and the other
        // sounds have to be heard again.
        UpdateMuting();
    }

    public bool HasClip(string id, Language? language = null) => _clips.Has(id, language);

    public void PlayMusic(string id, float fadeDuration = 1, Language? language = null, bool restart = true)
    {
        string? clip = _clips.Find(id, language);
        // The check is on the id alone, so asking for the same id in another language without a
        // restart also leaves the piece running.
        if (_music.IsPlaying && !restart && _lastMusicId == id)
        {
            return;
        }

        _music.Play(clip, fadeDuration);
        _lastMusicId = clip is null ? "" : id;
    }

    public int PlaySound(
        string id,
        float muffleOthersPercent = 0,
        int priority = 0,
        int loopCount = 1,
        Language? language = null,
        ISource? audioSource = null)
    {
        if (_clips.Find(id, language) is not { } clip)
        {
            return 0;
        }

        // A source plays one sound at a time. Left in the pool, the earlier one would stop the
        // source at its own end and cut off the new sound.
        if (audioSource is not null && _sounds.Find(audioSource) is { } earlier)
        {
            End(earlier);
        }

        // Counting starts at 1, which leaves 0 to say that nothing was started.
        int soundId = ++_currentId;
        // With eight sounds in play, a new one of priority 1 gets in only if the first in the pool
        // has 2 or more. Otherwise it isn't played, yet it has used up a number, which the caller
        // gets back.
        if (_sounds.IsCrowded(priority, out var surplus))
        {
            StopSoundEvent?.Invoke(soundId);
            PlaySoundEvent?.Invoke(soundId);
            return soundId;
        }

        if (surplus is not null)
        {
            End(surplus);
        }

        SoundItem sound = new()
        {
            SoundId = soundId,
            Priority = priority,
            Muffle = Math.Clamp(muffleOthersPercent, 0, 1),
            Source = audioSource ?? _sounds.Take(),
            IsOnForeignSource = audioSource is not null,
        };
        // A file without length fails here, and the pool has then taken its own source back
        // already.
        if (!_sounds.Start(sound, clip, SoundVolume, MuteSound, loopCount, _loop.GameTime.Seconds))
        {
            return 0;
        }

        // Start has muted the new sound if an exclusive one was playing; this mutes the rest and
        // the music if the new one is exclusive itself.
        UpdateMuting();
        PlaySoundEvent?.Invoke(soundId);
        return soundId;
    }

    public void StopSound(int soundId)
    {
        if (_sounds.Find(soundId) is { } sound)
        {
            End(sound);
        }
    }

    public void SetMusicVolume(float value)
    {
        float old = MusicVolume;
        value = Math.Clamp(value, 0, 1);
        _music.Volume = value * _sounds.Unmuffled;
        // Measured against the stored value, so small steps add up: from 0.5, a move to 0.505
        // isn't stored, but the next to 0.512 is, with 0.5 as the old value.
        if (Math.Abs(value - old) >= LeastStoredChange)
        {
            _settings = _settings with { MusicVolume = value };
            Save();
            MusicVolumeChangedEvent?.Invoke(value, old);
        }
    }

    public void SetSoundVolume(float value)
    {
        float old = SoundVolume;
        value = Math.Clamp(value, 0, 1);
        _sounds.SetVolume(value);
        if (Math.Abs(value - old) >= LeastStoredChange)
        {
            _settings = _settings with { SoundVolume = value };
            Save();
            SoundVolumeChangedEvent?.Invoke(value, old);
        }
    }

    void IClickSound.Click(string sound) => PlaySound(sound);

    void IFrameTask.Update()
    {
        // One a frame, so that no picture waits for them.
        if (_toPreload.TryDequeue(out string? next))
        {
            _speakers.Preload(next);
        }

        _music.Update(_loop.RealDelta);
        // Ending a sound changes the pool's list, so they are asked for one at a time until none
        // is over.
        while (_sounds.NextOver(_loop.GameTime.Seconds) is { } sound)
        {
            End(sound);
        }
    }

    public void Dispose()
    {
        _loop.Remove(this);
        _stage.SceneEnding -= ForgetScene;
        _music.Stop();
        _sounds.Dispose();
    }

    private void End(SoundItem sound)
    {
        // The sound leaves the pool first, so that muting is worked out from those that remain,
        // and handlers of the event find it gone.
        _sounds.End(sound);
        UpdateMuting();
        StopSoundEvent?.Invoke(sound.SoundId);
    }

    // Sounds end with their scene. Only the music goes on.
    private void ForgetScene(Scene scene)
    {
        // This goes past End, so StopSoundEvent isn't raised for these sounds.
        _sounds.Forget();
        UpdateMuting();
    }

    private void ApplyVolumes()
    {
        _sounds.SetVolume(SoundVolume);
        _music.Volume = MusicVolume * _sounds.Unmuffled;
    }

    private void UpdateMuting()
    {
        _music.IsMuted = MuteMusic || _sounds.HasExclusive;
        _sounds.Mute(MuteSound);
    }

    private void Save()
    {
        _preferences.SetString(AudioPersistKey, _settings.Write());
        _preferences.Save();
    }
}
