namespace HoardQuest.Engine.Sound;

/// <summary>Plays one sound at a time. A disposed source stays silent.</summary>
public interface ISource : IDisposable
{
    /// <summary>The sound that was started last, also after its end.</summary>
    string? Sound { get; }

    bool IsPlaying { get; }

    /// <summary>Of one round, in seconds; 0 for a sound that has no file.</summary>
    float Length { get; }

    float Position { get; }

    /// <summary>From 0 to 1. Setting it ends a fade, whose <c>done</c> is then not called.</summary>
    float Volume { get; set; }

    bool IsMuted { get; set; }

    bool Loop { get; set; }

    /// <summary>Starts a sound by its name, in place of the present one. If there are several takes of it, they come in turn.</summary>
    void Play(string sound, float volume = 1, bool loop = false);

    /// <summary>Ends the sound, and with it a fade.</summary>
    void Stop();

    /// <summary>Moves the volume evenly in real time, in place of an earlier fade, and then calls <paramref name="done"/>.</summary>
    void FadeTo(float volume, float seconds, Action? done = null);
}
