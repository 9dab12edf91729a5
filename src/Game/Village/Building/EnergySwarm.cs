using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>Seven drops of energy that fly out of a chest, wait in an arc above it, and sink into the tray of the reels.</summary>
internal sealed class EnergySwarm : Node
{
    private const float FlightTime = 0.5f;
    private const float Apart = 0.04f;
    private const float TrailTime = 0.4f;
    private const float Bob = 8;
    private const float BobTime = 1.2f;
    private const float SunkScale = 0.35f;

    // In the window, y downward.
    private static readonly Vector2 Mouth = new(540, 1000);
    private static readonly Vector2 Tray = new(540, 1221);

    // Small ones far behind, large ones near.
    private static readonly (Vector2 Place, float Size, float Turn)[] Places =
    [
        (new(540, 540), 84, 0), (new(330, 603), 84, 24), (new(750, 603), 84, -24),
        (new(172, 760), 132, 40), (new(908, 760), 132, -40), (new(104, 980), 132, 62), (new(976, 980), 132, -62),
    ];

    private readonly List<Node> _drops = [];

    public EnergySwarm() => Anchor = Anchor.Stretch;

    public void FlyOut()
    {
        for (int i = 0; i < Places.Length; i++)
        {
            FlyOut(Places[i].Place, Places[i].Size, Places[i].Turn, i * Apart);
        }
    }

    /// <summary>All of them sink into the tray one after the other, and the sum with them.</summary>
    /// <param name="sum">The plate with the amount.</param>
    /// <param name="firstArrived">Called when the tray begins to fill.</param>
    /// <param name="allArrived">Called when nothing is left in the air.</param>
    public void Sink(Node sum, Action firstArrived, Action allArrived)
    {
        var all = Motions.Sequence();
        float start = 0;
        foreach (var drop in (Node[])[.. _drops, sum])
        {
            var from = drop.Position;
            var to = new Vector2(Tray.X, -Tray.Y);
            float size = drop.Scale;
            all.Insert(start, Motions.To(0, 1, FlightTime, share =>
            {
                drop.Position = Vector2.Lerp(from, to, share);
                drop.Scale = MathHelper.Lerp(size, SunkScale, share);
                drop.Alpha = Math.Min(1, (1 - share) * 8);
            }).SetEase(Ease.QuadIn));
            start += Apart;
        }

        all.InsertCall(FlightTime, firstArrived).OwnedBy(this).OnComplete(allArrived);
    }

    private void FlyOut(Vector2 place, float size, float turn, float delay)
    {
        Picture trail = new(Pictures.FxTrailEnergy) { Y = -1.06f * size, Width = 0.57f * size, Height = 1.9f * size };
        var drop = Add(new Node
        {
            Anchor = Anchor.TopLeft, Rotation = turn, Alpha = 0,
            Children = [trail, new Picture(Pictures.IconEnergy) { Width = size, Height = size }],
        });
        _drops.Add(drop);
        Vector2 from = new(Mouth.X, -Mouth.Y), to = new(place.X, -place.Y);
        Motions.Sequence()
            .Wait(delay)
            .Append(Motions.To(0, 1, FlightTime, share =>
            {
                drop.Position = Vector2.Lerp(from, to, share);
                drop.Scale = 0.4f + (0.6f * share);
                drop.Alpha = 1;
            }))
            .Append(trail.FadeTo(0, TrailTime, from: 1))
            .OwnedBy(drop).OnComplete(() =>
            {
                var picture = drop.Children[1];
                Motions.To(0, Bob, BobTime, y => picture.Y = y).SetEase(Ease.SineInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(drop);
            });
    }
}
