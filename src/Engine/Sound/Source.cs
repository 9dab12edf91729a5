/*
 * Moves a sound's position on in `Update`, which `Speakers` calls while it isn't paused, and tells
 * from it when the sound ends or repeats. The `Playback` is only the audible side, and is null
 * without a card. `Stop` and `Finish` let go of it, and `Speakers` keeps updating it until it is
 * over.
 */
namespace HoardQuest.Engine.Sound;

/// <summary>Keeps the time of a sound by the game's own clock, so that it is the same with and without a sound card.</summary>
internal sealed class Source(Speakers speakers) : ISource
{
    private SoundFile? _file;
    private Playback? _playback;
    private Fade? _fade;
    private float _volume = 1;

    public string? Sound { get; private set; }

    public bool IsPlaying { get; private set; }

    public float Length => _file?.Seconds ?? 0;

    public float Position { get; private set; }

    public bool Loop { get; set; }

    public bool IsDisposed { get; private set; }

    public float Volume
    {
        get => _volume;
        set
        {
            // A volume set from outside ends a running fade, whose `Done` is then not called. The
            // fade itself goes through `ChangeVolume` instead.
            _fade = null;
            ChangeVolume(value);
        }
    }

    public bool IsMuted
    {
        get;
        set
        {
            field = value;
            _playback?.SetVolume(HeardVolume);
        }
    }

    private float HeardVolume => IsMuted ? 0 : _volume;

    public void Play(string sound, float volume = 1, bool loop = false)
    {
        if (IsDisposed)
        {
            return;
        }

        // The former playback must be let go before the volume is set, or it would jump to the new
        // volume while it dies away.
        Stop();
        Sound = sound;
        Volume = volume;
        Loop = loop;
        Position = 0;
        _file = speakers.NextTake(sound);
        IsPlaying = Length > 0;
        StartPlayback();
    }

    public void Stop()
    {
        _fade = null;
        _playback?.Leave();
        _playback = null;
        IsPlaying = false;
    }

    public void FadeTo(float volume, float seconds, Action? done = null)
    {
        _fade = new Fade(_volume, Math.Clamp(volume, 0, 1), seconds, done);
        if (seconds <= 0)
        {
            UpdateFade(0);
        }
    }

    public void Dispose()
    {
        Stop();
        IsDisposed = true;
    }

    public void Update(float seconds)
    {
        if (IsPlaying)
        {
            Advance(seconds);
        }

        // Comes last, as the end of a fade may play another sound, which this frame's time must
        // not move on.
        UpdateFade(seconds);
    }

    private void Advance(float seconds)
    {
        Position += seconds;
        if (Position < Length)
        {
            return;
        }

        if (!Loop)
        {
            Finish();
            return;
        }
        // Keeps the surplus: with a length of 2 s, a position of 2.3 s becomes 0.3 s.
        Position %= Length;
        // The card repeats a sound by itself only if it was started as a loop.
        if (_playback is not { Loops: false })
        {
            return;
        }

        // `Loop` was set after the start. The old playback rings out while a new one starts as a
        // loop, which the card then repeats.
        _playback.RunOut();
        StartPlayback();
    }

    private void StartPlayback() => _playback = IsPlaying && _file is not null ? speakers.Start(_file, HeardVolume, Loop) : null;

    private void Finish()
    {
        Position = Length;
        IsPlaying = false;
        _playback?.RunOut();
        _playback = null;
    }

    private void UpdateFade(float seconds)
    {
        if (_fade is not { } fade)
        {
            return;
        }

        fade.Elapsed += seconds;
        ChangeVolume(fade.Volume);
        if (fade.Elapsed < fade.Seconds)
        {
            return;
        }

        // Cleared before the call, because `Done` may start a new fade, which would be lost
        // otherwise.
        _fade = null;
        fade.Done?.Invoke();
    }

    private void ChangeVolume(float volume)
    {
        _volume = Math.Clamp(volume, 0, 1);
        _playback?.SetVolume(HeardVolume);
    }

    private sealed record Fade(float From, float To, float Seconds, Action? Done)
    {
        public float Elapsed { get; set; }

        public float Volume => Elapsed < Seconds ? float.Lerp(From, To, Elapsed / Seconds) : To;
    }
}
