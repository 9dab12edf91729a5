/*
 * Wraps speakers made by Speakers.Silent so that a test can ask what is audible. CreateSource puts
 * an Ear around each new source and keeps it in _sources, where Heard and Find look. An Ear passes
 * its calls on to the source it wraps, and its Play also notes the sound in Started, one list that
 * the ears share. Nothing is taken out of _sources, so a disposed source still counts in Sources.
 */
using HoardQuest.Engine.Sound;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Tests.Foundation.Audio;

/// <summary>Silent speakers that let a test see what would be heard.</summary>
internal sealed class TestSpeakers(Log log) : ISpeakers
{
    private readonly Speakers _speakers = Speakers.Silent(Path.Combine(AppContext.BaseDirectory, "content", "sounds"), log.Warning);
    private readonly List<ISource> _sources = [];

    /// <summary>The sounds that reach the ear now, with their volumes.</summary>
    public IEnumerable<(string Sound, float Volume)> Heard =>
        from source in _sources
        where source is { IsPlaying: true, IsMuted: false, Volume: > 0 }
        /// <summary>
        /// Rounding comes after the filter, so a volume of 0.004 passes it and is reported as 0.
        /// </summary>
        select (source.Sound!, MathF.Round(source.Volume, 2));

    /// <summary>The sounds that were loud in their very first moment.</summary>
    public List<string> Started { get; } = [];

    public int Sources => _sources.Count;

    /// <summary>
    /// When several sources hold the same sound, the one created last wins; when none does, Last
    /// throws.
    /// </summary>
    public ISource Find(Sounds sound) => _sources.Last(source => source.Sound == sound.Id());

    public ISource CreateSource()
    {
        var source = new Ear(_speakers.CreateSource(), Started);
        _sources.Add(source);
        return source;
    }

    public void Preload(params ReadOnlySpan<string> sounds) => _speakers.Preload(sounds);

    public void Pause() => _speakers.Pause();

    public void Resume() => _speakers.Resume();

    public void Update(float realSeconds) => _speakers.Update(realSeconds);

    private sealed class Ear(ISource source, List<string> started) : ISource
    {
        public string? Sound => source.Sound;

        public bool IsPlaying => source.IsPlaying;

        public float Length => source.Length;

        public float Position => source.Position;

        public float Volume
        {
            get => source.Volume;
            set => source.Volume = value;
        }

        public bool IsMuted
        {
            get => source.IsMuted;
            set => source.IsMuted = value;
        }

        public bool Loop
        {
            get => source.Loop;
            set => source.Loop = value;
        }

        public void Play(string sound, float volume, bool loop)
        {
            // Judges by the volume given here, so a sound that starts at 0 and is then faded in
            // stays out of Started.
            if (!IsMuted && volume > 0)
            {
                started.Add(sound);
            }

            source.Play(sound, volume, loop);
        }

        public void Stop() => source.Stop();

        public void FadeTo(float volume, float seconds, Action? done) => source.FadeTo(volume, seconds, done);

        public void Dispose() => source.Dispose();
    }
}
