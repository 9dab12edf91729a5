using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Particles;

/// <summary>A range from which every particle gets a random value.</summary>
public readonly record struct Span(float From, float To)
{
    public static implicit operator Span(float value) => new(value, value);

    public static implicit operator Span((float From, float To) span) => new(span.From, span.To);

    public float Pick(Random random) => From + (To - From) * random.NextSingle();
}

/// <summary>What the particles of an <see cref="Emitter"/> look like and how they fly.</summary>
public sealed record ParticleStyle(params PictureId[] Pictures)
{
    public Span Life { get; init; } = (0.5f, 0.9f);

    /// <summary>Units a second.</summary>
    public Span Speed { get; init; } = (100, 300);

    /// <summary>Degrees, anticlockwise; 90 is up.</summary>
    public Span Direction { get; init; } = (0, 360);

    /// <summary>Width of the picture in units when the particle appears. At its end it is <see cref="EndSize"/> times as wide.</summary>
    public Span Size { get; init; } = (24, 40);

    public float EndSize { get; init; }

    /// <summary>Degrees a second.</summary>
    public Span Spin { get; init; } = 0;

    public Vector2 Gravity { get; init; }

    /// <summary>How strongly particles are slowed down: 1 takes almost two thirds of their speed in a second.</summary>
    public float Drag { get; init; }

    public Color Color { get; init; } = Color.White;

    /// <summary>1 adds light to what lies below.</summary>
    public float Light { get; init; }

    /// <summary>Share of its life in which a particle fades in; <see cref="FadeOut"/> is the share in which it fades out.</summary>
    public float FadeIn { get; init; } = 0.05f;

    public float FadeOut { get; init; } = 0.4f;
}
