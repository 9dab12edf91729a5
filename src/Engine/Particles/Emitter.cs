/*
 * Keeps the live particles packed in the first _count slots of an array that grows on demand.
 * Bursts and the stream both fill the next slot through Throw, a burst at once and the stream from
 * Update, as its time runs there. Each Update first emits, then moves the particles and drops
 * those whose life is over, and Paint derives size and opacity from the age alone.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Particles;

/// <summary>Throws particles from its rectangle, in bursts or as a stream. They move along with the node.</summary>
public class Emitter(ParticleStyle style) : Node
{
    [Inject] private readonly PictureStore _pictures = null!;
    private Particle[] _particles = new Particle[32];
    private int _count;
    private float _rate;
    private float _streamLeft;
    /// <summary>
    /// Particles owed by the stream, with the fraction carried over between frames: at 25 a second
    /// and frames of 0.02 s it gains 0.5 a frame, so one is thrown every second frame.
    /// </summary>
    private float _due;

    public bool IsPlaying => _count > 0 || _streamLeft > 0;

    /// <summary>Whether the node destroys itself when the last particle has run its course and none will follow.</summary>
    public bool EndsItself { get; init; }

    /// <summary>
    /// The default seed is fixed, so emitters with the same style and calls repeat the same throws
    /// unless given another generator.
    /// </summary>
    public Random Random { get; init; } = new(1);

    protected override Bounds PaintBounds => _count == 0 ? Bounds.Nothing : Bounds.Everything;

    public void Burst(int count)
    {
        for (int i = 0; i < count; i++)
        {
            Throw();
        }
    }

    /// <summary>Throws so many particles a second, until <see cref="Stop"/> if no length is given.</summary>
    public void Stream(float perSecond, float seconds = float.PositiveInfinity) => (_rate, _streamLeft) = (perSecond, seconds);

    /// <summary>No new particles; those in flight finish, unless they are to vanish at once.</summary>
    public void Stop(bool atOnce = false)
    {
        _streamLeft = 0;
        if (atOnce)
        {
            _count = 0;
        }
    }

    protected override void Update()
    {
        if (!IsPlaying)
        {
            return;
        }

        float seconds = GameLoop.Current.Delta;
        Emit(seconds);
        for (int i = 0; i < _count; i++)
        {
            if (!Move(ref _particles[i], seconds))
            {
                // The last live particle fills the gap, and stepping back moves it in this same
                // frame. The order of drawing may change.
                _particles[i--] = _particles[--_count];
            }
        }

        BoundsChanged();
        // An emitter that has not begun to play returned above, so it does not end itself before
        // its first burst.
        if (!IsPlaying && EndsItself)
        {
            Destroy();
        }
    }

    protected override void Paint(Canvas canvas)
    {
        for (int i = 0; i < _count; i++)
        {
            ref readonly var particle = ref _particles[i];
            float age = particle.Age / particle.Life;
            // The lower of two ramps: with fades of 0.05 and 0.4, opacity is a half at ages 0.025
            // and 0.8. The minimum of 0.001 avoids dividing by a fade of zero.
            float alpha = Math.Min(1, Math.Min(age / Math.Max(style.FadeIn, 0.001f), (1 - age) / Math.Max(style.FadeOut, 0.001f)));
            float size = particle.Size * MathHelper.Lerp(1, style.EndSize, age);
            canvas.Turned(
                particle.Sprite, particle.Position, size, particle.Rotation,
                new Color(style.Color, (int)(style.Color.A * alpha)), style.Light);
        }
    }

    private void Emit(float seconds)
    {
        if (_streamLeft <= 0)
        {
            return;
        }

        // The last frame counts only the time the stream had left. An endless stream stays
        // infinite when seconds are subtracted.
        _due += Math.Min(seconds, _streamLeft) * _rate;
        _streamLeft -= seconds;
        for (; _due >= 1; _due--)
        {
            Throw();
        }
    }

    private void Throw()
    {
        if (_count == _particles.Length)
        {
            Array.Resize(ref _particles, _count * 2);
        }

        var (sin, cos) = MathF.SinCos(MathHelper.ToRadians(style.Direction.Pick(Random)));
        var area = Rectangle;
        // Life stays above zero because Paint divides by it.
        _particles[_count++] = new Particle
        {
            Sprite = _pictures.Get(style.Pictures[Random.Next(style.Pictures.Length)]),
            Position = new Vector2(area.Left + area.Width * Random.NextSingle(), area.Bottom + area.Height * Random.NextSingle()),
            Velocity = new Vector2(cos, sin) * style.Speed.Pick(Random),
            Life = Math.Max(0.01f, style.Life.Pick(Random)),
            Size = style.Size.Pick(Random),
            Spin = style.Spin.Pick(Random),
            Rotation = style.Spin == default ? 0 : Random.NextSingle() * 360,
        };
        BoundsChanged();
    }

    private bool Move(ref Particle particle, float seconds)
    {
        particle.Age += seconds;
        // Without the floor of 0, strong drag in a long frame would turn the particle round: drag
        // 5 over 0.25 s gives -0.25.
        particle.Velocity = (particle.Velocity + style.Gravity * seconds) * MathF.Max(0, 1 - style.Drag * seconds);
        particle.Position += particle.Velocity * seconds;
        particle.Rotation += particle.Spin * seconds;
        return particle.Age < particle.Life;
    }

    private struct Particle
    {
        public Sprite Sprite;
        public Vector2 Position;
        public Vector2 Velocity;
        public float Age;
        public float Life;
        public float Size;
        public float Spin;
        public float Rotation;
    }
}
