using HoardQuest.Engine.Sound;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>A sound in play, and how it treats the others. When it is over, the next one takes its place.</summary>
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

    /// <summary>The source belongs to whoever wanted the sound.</summary>
    public bool IsOnForeignSource { get; set; }

    /// <summary>In seconds of the game.</summary>
    public double EndsAt { get; set; }
}
