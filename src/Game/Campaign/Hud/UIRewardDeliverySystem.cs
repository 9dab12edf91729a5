using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>Flies rewards across the window, one after the other.</summary>
/// <param name="picture">The picture of one reward.</param>
/// <param name="count">How many fly.</param>
/// <param name="from">A place of the window.</param>
/// <param name="to">Another place of the window.</param>
/// <param name="flight">Seconds that each is on its way.</param>
internal sealed class UIRewardDeliverySystem(PictureId picture, int count, Vector2 from, Vector2 to, float flight) : Node
{
    /// <summary>Seconds in which each reward appears before it sets off.</summary>
    public const float GrowTime = 0.5f;

    private const float WorldUnit = 40;
    private const float LongestDelay = 0.25f;
    private const float AllSetOffWithin = 1.4f;
    private const float FlyingScale = 0.6f;
    private const float IconSize = 140;

    [Inject] private readonly Random _random = null!;

    /// <summary>Whether the rewards turn on their way, as coins do.</summary>
    public bool Turns { get; init; }

    /// <summary>Called when the first is there, or at once if there is none.</summary>
    public required Action FirstArrived { get; init; }

    /// <summary>Called when the last has gone into its place.</summary>
    public required Action AllArrived { get; init; }

    protected override void Created()
    {
        Anchor = Anchor.BottomLeft;
        var all = Motions.Sequence();
        float delay = Math.Min(LongestDelay, AllSetOffWithin / Math.Max(count, 1));
        for (int i = 0; i < count; i++)
        {
            all.Insert(i * delay, Fly());
        }

        all.InsertCall(count > 0 ? GrowTime + flight : 0, FirstArrived).OwnedBy(this).OnComplete(() =>
        {
            AllArrived();
            Destroy();
        });
    }

    private Sequence Fly()
    {
        float turn = Turns ? 180 * _random.NextSingle() : 0;
        var icon = Add(new Picture(picture) { Position = from, Size = new Vector2(IconSize), Scale = 0, Rotation = turn });
        Vector3 start = new(from, 0), end = new(to, 0);
        var way = Paths.Bezier(
            start, start + (new Vector3(-8, 8 * _random.NextSingle(), 0) * WorldUnit), end + (new Vector3(10, -10, 0) * WorldUnit), end);
        var fly = Motions.Sequence()
            .Append(icon.ScaleTo(FlyingScale, GrowTime, from: 0))
            .Join(Tremble(icon, from))
            .Append(Motions.Along(way, flight, place => icon.Position = new Vector2(place.X, place.Y)).SetEase(Ease.Linear));
        if (Turns)
        {
            fly.Join(Motions.To(turn, turn + 180, flight, angle => icon.Rotation = angle));
        }

        return fly.Append(icon.ScaleTo(0, GrowTime, from: FlyingScale)).Join(Tremble(icon, to)).Call(icon.Destroy);
    }

    private Tween Tremble(Picture icon, Vector2 place) => Motions.Shake(
        GrowTime, new Vector3(WorldUnit, WorldUnit, 0), swing => icon.Position = place + new Vector2(swing.X, swing.Y), _random);
}
