using HoardQuest.Engine.Sound;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Tests.Foundation.Audio;

/// <summary>Silent speakers that let a test see what would be heard.</summary>
internal sealed class TestSpeakers(Log log) : ISpeakers
{
    private readonly Speakers _speakers = Speakers.Silent(Path.Combine(AppContext.BaseDirectory, "content", "sounds"), log.Warning);
    private readonly List<ISource> _sources = [];

    public bool IsSilent => true;

    /// <summary>The sounds that reach the ear now, with their volumes.</summary>
    public IEnumerable<(string Sound, float Volume)> Heard =>
        from source in _sources
        where source is { IsPlaying: true, IsMuted: false, Volume: > 0 }
        select (source.Sound!, MathF.Round(source.Volume, 2));

    public int Sources => _sources.Count;

    public ISource Find(Sounds sound) => _sources.Last(source => source.Sound == sound.Id());

    public ISource CreateSource()
    {
        var source = _speakers.CreateSource();
        _sources.Add(source);
        return source;
    }

    public void Preload(params ReadOnlySpan<string> sounds) => _speakers.Preload(sounds);

    public void Pause() => _speakers.Pause();

    public void Resume() => _speakers.Resume();

    public void Update(float realSeconds) => _speakers.Update(realSeconds);
}
