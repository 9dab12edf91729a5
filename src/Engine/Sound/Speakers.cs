namespace HoardQuest.Engine.Sound;

/// <summary>Plays the sounds of one folder, and keeps their time when there is no sound card or it is lost.</summary>
public sealed class Speakers : ISpeakers
{
    // Music fades in and can wait for the disk; all of it together would take 20 MB.
    private const float LongestPreloaded = 15;

    private readonly SoundShelf _shelf;
    private readonly Action<string> _log;
    private readonly List<Source> _sources = [];
    private readonly List<Playback> _playbacks = [];
    private ISoundCard? _card;
    private int _pauses;

    internal Speakers(string folder, Action<string> log, ISoundCard? card)
    {
        _shelf = new SoundShelf(folder, log);
        _log = log;
        _card = card;
    }

    public bool IsSilent => _card is null;

    private bool IsPaused => _pauses > 0;

    /// <summary>Plays on the computer's sound card, which is opened in the background.</summary>
    public static Speakers Open(string folder, Action<string> log) => new(folder, log, new SoundCard());

    /// <summary>Plays nothing, but every sound takes its usual time.</summary>
    public static Speakers Silent(string folder, Action<string> log) => new(folder, log, null);

    public ISource CreateSource()
    {
        var source = new Source(this);
        _sources.Add(source);
        return source;
    }

    public void Preload(params ReadOnlySpan<string> sounds)
    {
        foreach (string sound in sounds)
        {
            foreach (var file in _shelf.All(sound).Where(static file => file.Seconds <= LongestPreloaded))
            {
                _card?.Load(file);
            }
        }
    }

    public void Pause()
    {
        _pauses++;
        foreach (var playback in _playbacks)
        {
            playback.Pause();
        }
    }

    public void Resume()
    {
        _pauses--;
        if (IsPaused)
        {
            return;
        }

        foreach (var playback in _playbacks)
        {
            playback.Resume();
        }
    }

    public void Update(float realSeconds)
    {
        WatchCard();
        if (IsPaused)
        {
            return;
        }

        UpdatePlaybacks(realSeconds);
        UpdateSources(realSeconds);
    }

    internal SoundFile? NextTake(string sound) => _shelf.Next(sound);

    internal Playback? Start(SoundFile file, float volume, bool loop)
    {
        if (_card is null)
        {
            return null;
        }

        _card.Load(file);
        var playback = new Playback(_card, file, volume, loop);
        _playbacks.Add(playback);
        if (!IsPaused)
        {
            playback.Start();
        }

        return playback;
    }

    private void WatchCard()
    {
        if (_card is null)
        {
            return;
        }

        bool isLost = _card.IsLost;
        while (_card.NextFault() is { } fault)
        {
            _log(fault);
        }

        if (!isLost)
        {
            return;
        }

        _card = null;
        _playbacks.Clear();
    }

    private void UpdatePlaybacks(float seconds)
    {
        for (int i = _playbacks.Count - 1; i >= 0; i--)
        {
            if (!_playbacks[i].IsOver)
            {
                _playbacks[i].Update(seconds);
            }

            if (_playbacks[i].IsOver)
            {
                _playbacks.RemoveAt(i);
            }
        }
    }

    // The end of a fade may create, start and dispose sources.
    private void UpdateSources(float seconds)
    {
        int count = _sources.Count;
        for (int i = 0; i < count; i++)
        {
            _sources[i].Update(seconds);
        }

        _sources.RemoveAll(source => source.IsDisposed);
    }
}
