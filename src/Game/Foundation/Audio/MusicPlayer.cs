using HoardQuest.Engine.Sound;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>Plays one piece of music, and beside it the end of the last one. Its volume glides, so that nothing jumps.</summary>
internal sealed class MusicPlayer(ISpeakers speakers)
{
    private const float GlideTime = 0.15f;

    private Track? _current;
    private Track? _old;
    private float _level = 1;
    private float _oldLevel;

    /// <summary>How loud the music is to become. A piece that is fading out keeps its own volume.</summary>
    public float Volume { get; set; } = 1;

    public bool IsPlaying => _current is not null;

    /// <summary>Muting also ends a fade, so that the music is heard in full as soon as it is no longer muted.</summary>
    public bool IsMuted
    {
        get;
        set
        {
            field = value;
            if (value)
            {
                EndFade();
            }

            _current?.Mute(value);
        }
    }

    /// <summary>Goes over to another piece, or to none.</summary>
    public void Play(string? file, float fadeDuration)
    {
        bool fades = _current is not null && fadeDuration > 0 && !IsMuted;
        Drop(ref _old);
        (_old, _current, _oldLevel) = (_current, null, _level);
        if (file is not null)
        {
            if (_old is null)
            {
                _level = Volume;
            }

            _current = new Track(speakers.CreateSource(), fades ? 0 : 1);
            _current.Start(file, _level, IsMuted);
            _current.Fade(1, fadeDuration);
        }

        _old?.Fade(0, fadeDuration);
        if (!fades)
        {
            Drop(ref _old);
        }
    }

    /// <summary>Silences a piece whose file is no longer to be played; tells whether it was the present one.</summary>
    public bool Forget(string file)
    {
        if (_old?.File == file)
        {
            Drop(ref _old);
        }

        if (_current?.File != file)
        {
            return false;
        }

        Drop(ref _current);
        return true;
    }

    public void Update(float realSeconds)
    {
        float step = realSeconds / GlideTime;
        _level += Math.Clamp(Volume - _level, -step, step);
        _current?.Update(realSeconds, _level);
        _old?.Update(realSeconds, _oldLevel);
        if (_old is { IsSilent: true })
        {
            Drop(ref _old);
        }
    }

    public void Stop()
    {
        Drop(ref _current);
        Drop(ref _old);
    }

    private static void Drop(ref Track? track)
    {
        track?.Source.Dispose();
        track = null;
    }

    private void EndFade()
    {
        Drop(ref _old);
        _current?.Fade(1, 0);
    }

    private sealed class Track(ISource source, float share)
    {
        private float _share = share;
        private float _target = share;
        private float _perSecond = float.PositiveInfinity;

        public ISource Source => source;

        public string? File => source.Sound;

        public bool IsSilent => _share <= 0;

        public void Start(string file, float level, bool isMuted)
        {
            source.IsMuted = isMuted;
            source.Play(file, level * _share, loop: true);
        }

        public void Mute(bool isMuted) => source.IsMuted = isMuted;

        public void Fade(float target, float seconds)
        {
            _target = target;
            _perSecond = seconds > 0 ? Math.Abs(target - _share) / seconds : float.PositiveInfinity;
        }

        public void Update(float seconds, float level)
        {
            float step = float.IsPositiveInfinity(_perSecond) ? 1 : _perSecond * seconds;
            _share += Math.Clamp(_target - _share, -step, step);
            source.Volume = level * _share;
        }
    }
}
