/*
 * Shows a building being destroyed in two ways at once: three emitters and a flash that run by
 * themselves once Play has started them, and eight blocks that are moved here frame by frame. Play
 * gives each block a start and a speed through Throw, and Update hands its entry in _flying to
 * Move until the blocks have faded. _age ties this together: it counts the seconds since Play, and
 * infinity means that nothing is to be moved. Play reads Width and Height, so the size must be set
 * before it is called.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Effects;

/// <summary>
/// A building is hit: a flash, dust that hides the moment in which it breaks, and pieces of its walls that fly, fall, bounce once and lie
/// there for a while.
/// </summary>
public sealed class ExplosionFx : VillageBuildingFx
{
    private const float FlashTime = 0.12f;
    /// <summary>
    /// Negative because up is positive here; Throw turns the sign round where it needs the plain
    /// strength.
    /// </summary>
    private const float Gravity = -2600;
    private const float Bounce = 0.35f;
    /// <summary>
    /// Counted from Play and not from a block's landing, so the flight is part of this time.
    /// </summary>
    private const float Lies = 2.5f;
    private const float Fades = 0.5f;

    // How far the plot reaches from the building's foot, as shares of its place.
    private static readonly Vector2 Plot = new(0.46f, 0.18f);

    private static readonly ParticleStyle Dust = new(Pictures.FxPuff)
    {
        Life = (0.45f, 0.9f), Speed = (100, 340), Direction = (-20, 200), Size = (90, 170), EndSize = 1.3f,
        Drag = 2.4f, Spin = (-60, 60), FadeOut = 0.6f,
    };

    // Thickest after half a second.
    private static readonly ParticleStyle Cloud = new(Pictures.FxPuff)
    {
        Life = (0.9f, 1.2f), Speed = (20, 110), Direction = (0, 360), Size = (150, 230), EndSize = 1.4f,
        Drag = 2, Spin = (-60, 60), FadeIn = 0.25f, FadeOut = 0.45f,
    };

    // They grow as they fly towards the player, but never beyond the size of their pictures.
    private static readonly ParticleStyle Debris = new(
        Pictures.FxBlock3, Pictures.FxBlock1, Pictures.FxBlock3, Pictures.FxBlock2, Pictures.FxBlock4)
    {
        Life = (0.45f, 0.75f), Speed = (350, 950), Direction = (0, 360), Size = (16, 43), EndSize = 2.2f,
        Gravity = new Vector2(0, -500), Spin = (-360, 360), FadeOut = 0.25f,
    };

    private static readonly PictureId[] Looks = [Pictures.FxBlock1, Pictures.FxBlock2, Pictures.FxBlock3, Pictures.FxBlock4];

    private readonly Picture _flash = new(Pictures.FxHit) { Anchor = Anchor.At(0.62f, 0.55f), Alpha = 0 };
    private readonly Emitter _dust = new(Dust) { Anchor = Anchor.At(0.5f, 0.14f) };
    private readonly Emitter _cloud = new(Cloud) { Anchor = Anchor.At(0.5f, 0.38f) };
    private readonly Emitter _debris = new(Debris) { Anchor = Anchor.At(0.6f, 0.5f), Width = 60, Height = 60 };
    /// <summary>
    /// Eight blocks share four pictures, so each look comes twice: number 4 starts again with the
    /// first.
    /// </summary>
    private readonly Picture[] _blocks =
    [
        .. Enumerable.Range(0, 8).Select(static number => new Picture(Looks[number % Looks.Length]) { Enabled = false }),
    ];

    /// <summary>
    /// Entry i belongs to _blocks[i], so both arrays need the same length. A default entry has no
    /// speed, which Move takes as lying still.
    /// </summary>
    private readonly Flying[] _flying = new Flying[8];
    /// <summary>
    /// The fixed seed gives each new effect the same series of numbers; a second Play goes on in
    /// that series and so throws differently.
    /// </summary>
    private readonly Random _random = new(4);
    private float _age = float.PositiveInfinity;

    public ExplosionFx() => Children = [_dust, _cloud, .. _blocks, _flash, _debris];

    public override void Play()
    {
        _dust.Size = new Vector2(Width * 0.7f, Height * 0.06f);
        _dust.Burst(12);
        _cloud.Size = new Vector2(Width * 0.55f, Height * 0.45f);
        _cloud.Burst(22);
        _debris.Burst(30);
        for (int i = 0; i < _blocks.Length; i++)
        {
            Throw(i);
        }

        _age = 0;
        Motions.Sequence()
            .Append(Motions.To(0.7f, 1.15f, FlashTime, scale => (_flash.Scale, _flash.Alpha) = (scale, 1)))
            .Append(_flash.FadeTo(0, 0.08f, from: 1))
            .OwnedBy(this);
    }

    public override void Stop()
    {
        _dust.Stop();
        _cloud.Stop();
        _debris.Stop();
        _age = float.PositiveInfinity;
        foreach (var block in _blocks)
        {
            block.Enabled = false;
        }
    }

    protected override void Update()
    {
        if (float.IsPositiveInfinity(_age))
        {
            return;
        }

        float seconds = GameLoop.Current.Delta;
        _age += seconds;
        for (int i = 0; i < _blocks.Length; i++)
        {
            Move(_blocks[i], ref _flying[i], seconds);
            // With these times a block is opaque until 2.5 seconds, half faded at 2.75 and gone at
            // 3.
            _blocks[i].Alpha = Math.Clamp((Lies + Fades - _age) / Fades, 0, 1);
        }

        if (_age > Lies + Fades)
        {
            Stop();
        }
    }

    // They come to rest on the plot, from its right edge round the front to the left one.
    private void Throw(int number)
    {
        // Each block gets its own eighth of the half circle and chance works only inside it, which
        // spreads them out: number 0 lands between 0 and 22.5 degrees, number 7 between 157.5 and
        // 180.
        float angle = MathF.PI * (number + _random.NextSingle()) / _blocks.Length;
        var start = new Vector2(0, Height * 0.1f);
        // Taking a half from the foot's share makes it count from the middle of the place, as the
        // blocks' positions do. The minus before the sine puts the end on the front side of the
        // plot.
        var end = (HouseView.Foot - new Vector2(0.5f) + (Plot * new Vector2(MathF.Cos(angle), -MathF.Sin(angle)))) * Size;
        // The speed at landing is the root of rise² + 2 · 2600 · drop. A rise of 500 and a drop of
        // 100 give the root of 770000, about 877.
        float rise = 500 + (500 * _random.NextSingle()), fall = MathF.Sqrt((rise * rise) - (2 * Gravity * (start.Y - end.Y)));
        // The hop after the bounce lasts 2 · Bounce · fall / 2600 seconds but at half the sideways
        // speed, so it counts once here and the block ends its second fall at end.X. In the same
        // example: (500 + 877 + 307) / 2600, about 0.65 seconds.
        float seconds = (rise + fall + (Bounce * fall)) / -Gravity;
        _blocks[number].Size = new Vector2(40 + (40 * _random.NextSingle()));
        _blocks[number].Position = start;
        _blocks[number].Enabled = true;
        _flying[number] = new Flying(new Vector2((end.X - start.X) / seconds, rise), end.Y, MathF.Sign(end.X) * -500);
    }

    private static void Move(Picture block, ref Flying flying, float seconds)
    {
        if (flying.Speed == default)
        {
            return;
        }

        var speed = flying.Speed + new Vector2(0, Gravity * seconds);
        block.Position += speed * seconds;
        block.Rotation += flying.Spin * seconds;
        // Only a block on its way down can land; one that still climbs flies on, even if it is not
        // above its ground.
        if (block.Y > flying.Ground || speed.Y > 0)
        {
            flying = flying with { Speed = speed };
            return;
        }

        block.Y = flying.Ground;
        // The first landing turns a fall of 800 into a climb of 280 and halves the sideways speed
        // and the spin. The second clears the speed, and from then on Move leaves the block alone.
        flying = flying.HasBounced
            ? flying with { Speed = default }
            : flying with { Speed = new Vector2(speed.X / 2, -speed.Y * Bounce), Spin = flying.Spin / 2, HasBounced = true };
    }

    /// <summary>How a piece moves, and how high the ground is on which it will lie.</summary>
    private readonly record struct Flying(Vector2 Speed, float Ground, float Spin, bool HasBounced = false);
}
