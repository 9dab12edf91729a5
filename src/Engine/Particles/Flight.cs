using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Particles;

/// <summary>
/// Things that burst out of one place and fly to another in an arc, one after the other, such as won coins to their counter.
/// The target may move meanwhile.
/// </summary>
public class Flight(params PictureId[] pictures) : Node
{
    private readonly List<Flyer> _flyers = new(32);

    /// <summary>Seconds for which each of the pictures shows before the next one, so that a coin turns.</summary>
    public float PictureTime { get; init; } = 0.06f;

    public float BurstTime { get; init; } = 0.2f;

    public float FlightTime { get; init; } = 0.5f;

    /// <summary>How the way grows with the time. Usually the pictures set out slowly.</summary>
    public Func<float, float> Curve { get; init; } = Easing.Of(Ease.CubicIn);

    public float Apart { get; init; } = 0.04f;

    public float Spread { get; init; } = 130;

    public float PictureWidth { get; init; } = 72;

    /// <summary>How far a flight bends to the left of the straight line, as a share of half its length.</summary>
    public (float Least, float Most) Bend { get; init; } = (-0.35f, 0.35f);

    public Random Random { get; init; } = new(1);

    public bool IsPlaying => _flyers.Count > 0;

    protected override Bounds PaintBounds => IsPlaying ? Bounds.Everything : Bounds.Nothing;

    /// <summary>
    /// Sends so many pictures from a point of the window to the middle of a node. <paramref name="arrived"/> is called for each one that
    /// arrives, with true for the last.
    /// </summary>
    public void Fly(int count, Vector2 from, Node target, Action<bool>? arrived = null)
    {
        for (int i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(Random.NextSingle() * MathF.Tau);
            var away = new Vector2(cos, sin) * Spread * (0.4f + 0.6f * Random.NextSingle());
            float bend = MathHelper.Lerp(Bend.Least, Bend.Most, Random.NextSingle());
            _flyers.Add(new Flyer(from, away, target, bend, i == count - 1, arrived) { Age = -i * Apart });
        }

        BoundsChanged();
    }

    protected override void Update()
    {
        if (!IsPlaying)
        {
            return;
        }

        float seconds = GameLoop.Current.Delta;
        for (int i = 0; i < _flyers.Count; i++)
        {
            var flyer = _flyers[i] with { Age = _flyers[i].Age + seconds };
            if (flyer.Age < BurstTime + FlightTime)
            {
                _flyers[i] = flyer;
                continue;
            }

            _flyers.RemoveAt(i--);
            flyer.Arrived?.Invoke(flyer.IsLast);
        }

        BoundsChanged();
    }

    protected override void Paint(Canvas canvas)
    {
        foreach (var flyer in _flyers)
        {
            if (flyer.Age < 0)
            {
                continue;
            }

            var sprite = canvas.Pictures.Get(pictures[(int)(flyer.Age / PictureTime) % pictures.Length]);
            float grown = Math.Min(1, flyer.Age / BurstTime * 2);
            canvas.Turned(sprite, FromWindow(Where(flyer)), PictureWidth * grown, 0, Color.White, 0);
        }
    }

    private Vector2 Where(in Flyer flyer)
    {
        float burst = Math.Min(1, flyer.Age / BurstTime);
        var start = flyer.From + flyer.Away * (1 - (1 - burst) * (1 - burst));
        if (flyer.Age <= BurstTime || !flyer.Target.Exists)
        {
            return start;
        }

        float share = Curve(Math.Min(1, (flyer.Age - BurstTime) / FlightTime));
        var way = flyer.Target.ToWindow(flyer.Target.Rectangle.Center) - start;
        var aside = new Vector2(-way.Y, way.X) * flyer.Bend * 4 * share * (1 - share) / 2;
        return start + way * share + aside;
    }

    private readonly record struct Flyer(Vector2 From, Vector2 Away, Node Target, float Bend, bool IsLast, Action<bool>? Arrived)
    {
        /// <summary>Seconds since it set out; below 0 it still waits.</summary>
        public float Age { get; init; }
    }
}
