using HoardQuest.Engine.Sound;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>A playing sound, and how much it muffles the others.</summary>
internal sealed class SoundItem
{
    private const float MuffleMinValue = 0.1f;
    private const float MuffleMaxValue = 0.99f;

    public int SoundId { get; init; }

    public int Priority { get; init; }

    /// <summary>How much quieter it makes the others.</summary>
    public float Muffle { get; init; }

    public bool Muffles => Muffle >= MuffleMinValue;

    /// <summary>Nothing else is heard beside it.</summary>
    public bool Exclusive => Muffle >= MuffleMaxValue;

    public required ISource Source { get; init; }

    /// <summary>Whether the source belongs to the caller who wanted the sound, not to the pool.</summary>
    public bool IsOnForeignSource { get; init; }

    /// <summary>In seconds of game time.</summary>
    public double EndsAt { get; set; }
}
