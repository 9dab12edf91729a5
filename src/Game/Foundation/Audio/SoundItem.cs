using HoardQuest.Engine.Sound;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>A sound in play, and how it treats the others.</summary>
internal sealed class SoundItem(int soundId, int priority, float muffle)
{
    private const float MuffleMinValue = 0.1f;
    private const float MuffleMaxValue = 0.99f;

    public int SoundId => soundId;

    public int Priority => priority;

    /// <summary>How much quieter it makes the others.</summary>
    public float Muffle => muffle;

    public bool Muffles => muffle >= MuffleMinValue;

    /// <summary>Nothing else is heard beside it.</summary>
    public bool Exclusive => muffle >= MuffleMaxValue;

    public required ISource Source { get; init; }

    /// <summary>The source belongs to whoever wanted the sound.</summary>
    public bool IsOnForeignSource { get; init; }

    /// <summary>In seconds of the game.</summary>
    public double EndsAt { get; set; } = double.PositiveInfinity;
}
