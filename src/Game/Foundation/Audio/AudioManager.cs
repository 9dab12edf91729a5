using System.Text.Json;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Sound;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>The game's ears: volumes, switches, who may be heard while others are silent.</summary>
public sealed class AudioManager : IAudioManager, IClickSound, IFrameTask, IDisposable
{
    private const int SoundsLimit = 8;
    private const string AudioPersistKey = "audio_key";
    private const float LeastMuffle = 0.1f;
    private const float Exclusive = 0.99f;
    private const float LeastStoredChange = 0.01f;

    private readonly ISpeakers _speakers;
    private readonly Preferences _preferences;
    private readonly GameLoop _loop;
    private readonly List<SoundItem> _sounds = [];
    private readonly Stack<ISource> _pool = new();
    private ISource? _musicSource;
    private ISource? _musicOldSource;
    private string _lastMusicId = "";
    private Settings _settings = new(false, false, 1, 1);
    private SoundItem? _muffler;
    private int _currentId;

    public AudioManager(ISpeakers speakers, Preferences preferences, GameLoop loop)
    {
        (_speakers, _preferences, _loop) = (speakers, preferences, loop);
        _settings = Settings.Read(preferences.GetString(AudioPersistKey)) ?? _settings;
        loop.Add(this);
    }

    public event Action<bool>? MuteMusicChangedEvent;

    public event Action<bool>? MuteSoundChangedEvent;

    public event Action<int>? PlaySoundEvent;

    public event Action<int>? StopSoundEvent;

    public bool MuteMusic
    {
        get => _settings._muteMusic;
        set
        {
            if (value == MuteMusic)
                return;

            Store(_settings with { _muteMusic = value });
            MuteMusicChangedEvent?.Invoke(value);
        }
    }

    public bool MuteSound
    {
        get => _settings._muteSound;
        set
        {
            if (value == MuteSound)
                return;

            Store(_settings with { _muteSound = value });
            MuteSoundChangedEvent?.Invoke(value);
        }
    }

    public float MusicVolume => _settings._musicVolume;

    public float SoundVolume => _settings._soundVolume;

    private bool IsExclusivePlaying => _sounds.Exists(sound => sound.Muffle >= Exclusive);

    private float Unmuffled => 1 - (_muffler?.Muffle ?? 0);

    public void PlayMusic(string id, float fadeDuration = 1, bool restart = true)
    {
        if (_musicSource is not null && !restart && _lastMusicId == id)
            return;

        _musicOldSource?.Dispose();
        (_musicOldSource, _musicSource) = (_musicSource, _speakers.CreateSource());
        _lastMusicId = id;
        bool fades = _musicOldSource is not null && fadeDuration > 0 && !MuteMusic;
        _musicSource.Play(id, fades ? 0 : MusicVolume * Unmuffled, loop: true);
        Mute();
        if (!fades)
        {
            EndOldMusic();
            return;
        }

        _musicSource.FadeTo(MusicVolume * Unmuffled, fadeDuration);
        _musicOldSource!.FadeTo(0, fadeDuration, EndOldMusic);
    }

    public int PlaySound(string id, float muffleOthersPercent = 0, int priority = 0, int loopCount = 1)
    {
        var source = _pool.TryPop(out var idle) ? idle : _speakers.CreateSource();
        source.Play(id, SoundVolume, loopCount != 1);
        if (source.Length <= 0)
        {
            _pool.Push(source);
            return 0;
        }

        double end = loopCount > 0 ? _loop.GameTime.Seconds + source.Length * loopCount : double.PositiveInfinity;
        var sound = new SoundItem(++_currentId, source, priority, Math.Clamp(muffleOthersPercent, 0, 1), end);
        _sounds.Add(sound);
        if (_sounds.Count > SoundsLimit)
            End(_sounds.OrderByDescending(item => item.Priority).ThenByDescending(item => item.Id).First());

        if (sound.Muffle >= LeastMuffle && _sounds.Contains(sound) && !(_muffler?.Muffle >= Exclusive))
            _muffler = sound;

        ApplyVolumes();
        PlaySoundEvent?.Invoke(sound.Id);
        return sound.Id;
    }

    public void StopSound(int soundId)
    {
        if (_sounds.Find(sound => sound.Id == soundId) is { } found)
            End(found);
    }

    public void SetMusicVolume(float value)
    {
        value = Math.Clamp(value, 0, 1);
        if (_musicSource is not null)
            _musicSource.Volume = value * Unmuffled;

        if (Math.Abs(value - MusicVolume) >= LeastStoredChange)
            Store(_settings with { _musicVolume = value });
    }

    public void SetSoundVolume(float value)
    {
        value = Math.Clamp(value, 0, 1);
        if (Math.Abs(value - SoundVolume) >= LeastStoredChange)
            Store(_settings with { _soundVolume = value });
    }

    void IClickSound.Click(string sound) => PlaySound(sound);

    void IFrameTask.Update()
    {
        for (int i = _sounds.Count - 1; i >= 0; i--)
            if (_loop.GameTime.Seconds >= _sounds[i].End)
                End(_sounds[i]);
    }

    public void Dispose()
    {
        _loop.Remove(this);
        _musicSource?.Dispose();
        _musicOldSource?.Dispose();
        foreach (var source in _sounds.Select(sound => sound.Source).Concat(_pool))
            source.Dispose();
    }

    private void End(SoundItem sound)
    {
        _sounds.Remove(sound);
        sound.Source.Stop();
        _pool.Push(sound.Source);
        if (_muffler == sound)
            _muffler = null;

        ApplyVolumes();
        StopSoundEvent?.Invoke(sound.Id);
    }

    private void EndOldMusic()
    {
        _musicOldSource?.Dispose();
        _musicOldSource = null;
    }

    private void Store(Settings settings)
    {
        _settings = settings;
        _preferences.SetString(AudioPersistKey, JsonSerializer.Serialize(settings));
        _preferences.Save();
        ApplyVolumes();
    }

    private void ApplyVolumes()
    {
        foreach (var sound in _sounds)
            sound.Source.Volume = SoundVolume * (sound == _muffler ? 1 : Unmuffled);

        // A piece that is fading in reaches its volume by itself.
        if (_musicSource is not null && _musicOldSource is null)
            _musicSource.Volume = MusicVolume * Unmuffled;

        Mute();
    }

    // One exclusive sound is heard, and nothing beside it.
    private void Mute()
    {
        bool isExclusive = IsExclusivePlaying;
        if (_musicSource is not null)
            _musicSource.IsMuted = MuteMusic || isExclusive;

        if (_musicOldSource is not null)
            _musicOldSource.IsMuted = MuteMusic || isExclusive;

        var heard = isExclusive ? _sounds.Find(sound => sound.Muffle >= Exclusive) : null;
        foreach (var sound in _sounds)
            sound.Source.IsMuted = MuteSound || (isExclusive && sound != heard);
    }

    private sealed record SoundItem(int Id, ISource Source, int Priority, float Muffle, double End);

    /// <summary>What is remembered; the names are those of the stored text.</summary>
    private sealed record Settings(bool _muteSound, bool _muteMusic, float _soundVolume, float _musicVolume)
    {
        public static Settings? Read(string text)
        {
            try
            {
                return text.Length == 0 ? null : JsonSerializer.Deserialize<Settings>(text);
            }
            catch (JsonException)
            {
                // Settings that can't be read are those of a new player.
                return null;
            }
        }
    }
}
