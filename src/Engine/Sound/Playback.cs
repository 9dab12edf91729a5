namespace HoardQuest.Engine.Sound;

/// <summary>A sound on its way through the card. It starts once its file is loaded, and can be stopped without a click.</summary>
internal sealed class Playback(ISoundCard card, SoundFile file, float volume, bool loop)
{
    private const float RampSeconds = 0.04f;

    // The card is some hundredths of a second behind our clock, so a sound that has reached its end may still ring.
    private const float RunOutSeconds = 0.25f;

    // A sound this short isn't paused: the click that begins a pause is heard at once, and not when the pause is over.
    private const float LongestClick = 0.4f;

    private IVoice? _voice;
    private float _volume = volume;
    private float _secondsLeft = float.PositiveInfinity;

    public bool Loops => loop;

    public bool IsOver { get; private set; }

    public void SetVolume(float volume)
    {
        if (volume == _volume)
        {
            return;
        }

        _volume = volume;
        _voice?.SetVolume(volume);
    }

    public void Pause()
    {
        if (file.Seconds > LongestClick)
        {
            _voice?.Pause();
        }
    }

    public void Resume() => _voice?.Resume();

    public void Start() => _voice ??= card.Play(file, _volume, loop);

    public void RunOut() => _secondsLeft = loop ? RampSeconds : RunOutSeconds;

    public void Leave()
    {
        _secondsLeft = RampSeconds;
        IsOver = _voice is null;
    }

    public void Update(float seconds)
    {
        Start();
        if (float.IsPositiveInfinity(_secondsLeft))
        {
            return;
        }

        if (_secondsLeft <= 0)
        {
            _voice?.Stop();
            IsOver = true;
            return;
        }
        // Silence comes one frame before the stop, so that the card has time to get there.
        _secondsLeft -= seconds;
        _voice?.SetVolume(_volume * Math.Clamp(_secondsLeft / RampSeconds, 0, 1));
    }
}
