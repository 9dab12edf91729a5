/*
 * Stands in for real sound hardware: Play adds a Voice to a list, and later calls on that voice
 * merely change the state that tests read back. Tests steer it through IsLoaded, IsLost and Fault.
 */
using HoardQuest.Engine.Sound;

namespace HoardQuest.Engine.Tests.Sound;

/// <summary>A sound card that notes what it is told to play.</summary>
internal sealed class RecordingCard : ISoundCard
{
    public List<Voice> Voices { get; } = [];

    public bool IsLoaded { get; set; } = true;

    public bool IsLost { get; set; }

    public string? Fault { get; set; }

    public void Load(SoundFile file)
    {
        // All files are there as soon as IsLoaded says so.
    }

    public IVoice? Play(SoundFile file, float volume, bool loop)
    {
        // Null means that nothing was started; no voice is noted, so the caller has to ask again
        // later.
        if (!IsLoaded)
        {
            return null;
        }

        Voices.Add(new Voice(Path.GetFileName(file.Path), loop) { Volume = volume });
        return Voices[^1];
    }

    public string? NextFault()
    {
        // A fault is handed out once, then cleared.
        string? fault = Fault;
        Fault = null;
        return fault;
    }

    internal sealed record Voice(string File, bool Loop) : IVoice
    {
        public float Volume { get; set; }

        public bool IsPaused { get; private set; }

        public bool IsStopped { get; private set; }

        public void SetVolume(float volume) => Volume = volume;

        public void Pause() => IsPaused = true;

        public void Resume() => IsPaused = false;

        public void Stop() => IsStopped = true;
    }
}
