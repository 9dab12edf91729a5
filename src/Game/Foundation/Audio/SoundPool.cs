using HoardQuest.Engine.Sound;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>The sounds in play and the sources that wait for the next ones.</summary>
internal sealed class SoundPool(ISpeakers speakers) : IDisposable
{
    private const int SoundsLimit = 8;
    private const float GlideTime = 0.1f;

    // A sound that has run out is taken away just after its last tone, so that nothing is cut.
    private const float RunOutTime = 0.005f;

    // The highest priority first, and of equal ones the newest: the first gives way when there are too many.
    private readonly List<SoundItem> _sounds = new(SoundsLimit + 1);
    private readonly Queue<ISource> _sndObjectPool = new(SoundsLimit);
    private SoundItem? _muffler;

    /// <summary>All volumes are to be set again.</summary>
    public event Action? MuffleChanged;

    /// <summary>The share of their volume that all others keep while one sound muffles them.</summary>
    public float Unmuffled => 1 - (_muffler?.Muffle ?? 0);

    public bool HasExclusive => _sounds.Exists(static sound => sound.Exclusive);

    public SoundItem? Find(int soundId) => _sounds.Find(sound => sound.SoundId == soundId);

    /// <summary>The sound that plays on a caller's own source.</summary>
    public SoundItem? Find(ISource source) => _sounds.Find(sound => sound.Source == source);

    /// <summary>Whether there is no room for a new sound, not even by ending one with a higher priority number.</summary>
    public bool IsCrowded(int priority, out SoundItem? surplus)
    {
        surplus = _sounds.Count >= SoundsLimit && _sounds[0].Priority > priority ? _sounds[0] : null;
        return _sounds.Count >= SoundsLimit && surplus is null;
    }

    /// <summary>Lets a sound be heard, unless all are mute; false if it has no file.</summary>
    public bool Start(SoundItem sound, string file, float volume, bool isMuted, int loopCount, double now)
    {
        sound.Source.IsMuted = isMuted || HasExclusive;
        sound.Source.Play(file, volume, loopCount != 1);
        if (sound.Source.Length <= 0)
        {
            Return(sound);
            return false;
        }

        sound.EndsAt = loopCount > 0 ? now + sound.Source.Length * loopCount + RunOutTime : double.PositiveInfinity;
        int place = 0;
        while (place < _sounds.Count && _sounds[place].Priority > sound.Priority)
        {
            place++;
        }

        _sounds.Insert(place, sound);
        if (sound.Muffles && _muffler is not { Exclusive: true })
        {
            _muffler = sound;
            MuffleChanged?.Invoke();
        }

        return true;
    }

    /// <summary>A source for a new sound, which gives it back when it ends.</summary>
    public ISource Take() => _sndObjectPool.TryDequeue(out var free) ? free : speakers.CreateSource();

    public void End(SoundItem sound)
    {
        _sounds.Remove(sound);
        sound.Source.Stop();
        Return(sound);
        if (_muffler == sound)
        {
            _muffler = null;
            MuffleChanged?.Invoke();
        }
    }

    /// <summary>A sound whose time is up, or null.</summary>
    public SoundItem? NextOver(double now)
    {
        foreach (var sound in _sounds)
        {
            if (now >= sound.EndsAt)
            {
                return sound;
            }
        }

        return null;
    }

    /// <summary>Ends all sounds of a file, or all there are.</summary>
    public void Forget(string? file = null)
    {
        foreach (var sound in _sounds.ToArray())
        {
            if (file is null || sound.Source.Sound == file)
            {
                End(sound);
            }
        }
    }

    public void SetVolume(float volume)
    {
        foreach (var sound in _sounds)
        {
            sound.Source.FadeTo(sound == _muffler ? volume : volume * Unmuffled, GlideTime);
        }
    }

    /// <summary>Mutes all sounds or none. While one wants to be heard alone, the others are muted in any case.</summary>
    public void Mute(bool isMuted)
    {
        var heard = _sounds.FindLast(static sound => sound.Exclusive);
        foreach (var sound in _sounds)
        {
            sound.Source.IsMuted = isMuted || (heard is not null && heard != sound);
        }
    }

    public void Dispose()
    {
        Forget();
        foreach (var source in _sndObjectPool)
        {
            source.Dispose();
        }
    }

    private void Return(SoundItem sound)
    {
        if (!sound.IsOnForeignSource)
        {
            _sndObjectPool.Enqueue(sound.Source);
        }
    }
}
