using HoardQuest.Engine.Sound;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>A playing sound, and how much it muffles the others. When it is over, the object serves for another sound.</summary>
internal sealed class SoundItem
{
    private const float MuffleMinValue = 0.1f;
    private const float MuffleMaxValue = 0.99f;

    public int SoundId { get; set; }

    public int Priority { get; set; }

    /// <summary>How much quieter it makes the others.</summary>
    public float Muffle { get; set; }

    public bool Muffles => Muffle >= MuffleMinValue;

    /// <summary>Nothing else is heard beside it.</summary>
    public bool Exclusive => Muffle >= MuffleMaxValue;

    public required ISource Source { get; set; }

    /// <summary>Whether the source belongs to the caller who wanted the sound, not to the pool.</summary>
    public bool IsOnForeignSource { get; set; }

    /// <summary>In seconds of game time.</summary>
    public double EndsAt { get; set; }
}
