using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Shields that pop up in the middle of the machine and fly to their places; one that finds none melts into energy.</summary>
public sealed class ShieldFlights : Node
{
    private const float PopTime = 0.5f;
    private const float HoverTime = 1.2f;
    private const float FlightTime = 0.5f;
    private const float ShrinkTime = 0.7f;
    private const float FlashTime = 0.7f;
    private const int Sparks = 10;

    /// <summary>Where one, two and three shields hover, so far apart that no wing covers another shield or leaves the window.</summary>
    private static readonly (Vector2 Place, float Scale)[][] Formations =
    [
        [(Vector2.Zero, 1)],
        [(new(-216, 0), 0.75f), (new(216, 0), 0.75f)],
        [(new(0, 150), 0.7f), (new(-216, -165), 0.7f), (new(216, -165), 0.7f)],
    ];

    /// <summary>Keeps the new shield in the eye until the machine is free.</summary>
    private static readonly ParticleStyle Sparkle = new(Pictures.FxSpark)
    {
        Speed = (160, 520), Life = (0.7f, 1.5f), Size = (24, 56), EndSize = 0.5f, Drag = 3, Spin = (-90, 90), Light = 0.5f,
    };

    public static readonly Place Area = (156, 560, 768, 512);

    public ShieldFlights() => Place = Area;

    /// <summary>The place of the next shield.</summary>
    public required Func<Node> Target { get; init; }

    /// <summary>Lets one shield of several fly to its place, and calls back when it has arrived.</summary>
    public Sequence Fly(int number, int count, float delay, Motion? together, Action arrived)
    {
        var (shield, flight) = Appear(number, count);
        flight.Wait(delay + HoverTime).Append(Motions.To(0, 1, FlightTime, MoveTo(shield)).SetEase(Ease.QuadIn));
        if (together is not null)
        {
            flight.Join(together);
        }

        return flight
            .Join(Motions.To(() => shield.Scale, 0, ShrinkTime, scale => shield.Scale = scale).SetEase(Ease.QuadIn))
            .InsertCall(PopTime + delay + HoverTime + FlightTime, () => Flash(Target()))
            .Call(arrived)
            .Wait(ShrinkTime);
    }

    /// <summary>
    /// Shows all shields that find no place as a single one, which melts after the others have left. Calls <paramref name="melting"/> when
    /// that begins.
    /// </summary>
    public Sequence Melt(int number, int count, float delay, Motion together, Action melting)
    {
        var (shield, flight) = Appear(number, count);
        return flight
            .Wait(delay > 0 ? delay + HoverTime : 0.2f)
            .Call(melting)
            .Join(together)
            .Join(Motions.To(() => shield.Scale, 0, 0.5f, scale => shield.Scale = scale).SetDelay(0.5f));
    }

    private (Node Shield, Sequence Flight) Appear(int number, int count)
    {
        var formation = Formations[Math.Clamp(count, 1, Formations.Length) - 1];
        var (place, size) = formation[number % formation.Length];
        var shield = Add(new WingedShield { Position = place, Scale = 0 });
        var flight = Motions.Sequence()
            .Append(shield.ScaleTo(size, PopTime, from: 0).SetEase(Ease.BackOut))
            .OwnedBy(this)
            .OnComplete(shield.Destroy);
        return (shield, flight);
    }

    private Action<float> MoveTo(Node shield)
    {
        Vector2? start = null;
        return share =>
        {
            start ??= shield.Position;
            var target = Target();
            var way = shield.PositionAt(target.ToWindow(target.Rectangle.Center)) - start.Value;
            var aside = new Vector2(way.Y, -way.X) * (0.4f * share * (1 - share));
            shield.Position = start.Value + (way * share) + aside;
        };
    }

    private void Flash(Node place)
    {
        var ring = Add(new Picture(Pictures.FxRing) { Width = 260, Height = 260, Light = 0.5f });
        ring.Position = ring.PositionAt(place.ToWindow(place.Rectangle.Center));
        Add(new Emitter(Sparkle) { Position = ring.Position, EndsItself = true }).Burst(Sparks);
        Motions.To(0, 1, FlashTime, share => (ring.Scale, ring.Alpha) = (0.3f + share, 1 - share)).OwnedBy(ring).OnComplete(ring.Destroy);
    }
}
