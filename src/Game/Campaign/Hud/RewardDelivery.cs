using HoardQuest.Engine.Drawing;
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
/// <param name="firstArrived">Called when the first is there.</param>
/// <param name="allArrived">Called when the last is there.</param>
internal sealed class RewardDelivery(PictureId picture, int count, Vector2 from, Vector2 to, Action firstArrived, Action allArrived) : Node
{
    private const float Delay = 0.07f;
    private const float Flight = 0.8f;
    private const float GrowTime = 0.2f;
    private const float IconSize = 84;
    private const float Bend = 320;

    protected override void Created()
    {
        Anchor = Anchor.BottomLeft;
        var all = Motions.Sequence();
        for (int i = 0; i < count; i++)
        {
            all.Insert(i * Delay, Fly(i));
        }

        all.InsertCall(GrowTime + Flight, firstArrived).OwnedBy(this).OnComplete(() =>
        {
            allArrived();
            Destroy();
        });
    }

    private Sequence Fly(int number)
    {
        var icon = Add(new Picture(picture) { Position = from, Size = new Vector2(IconSize, IconSize), Scale = 0 });
        var start = new Vector3(from, 0);
        var end = new Vector3(to, 0);
        var way = Paths.Bezier(start, start + new Vector3(-Bend, Bend * (number % 4) / 3, 0), end - new Vector3(Bend / 2, Bend, 0), end);
        return Motions.Sequence()
            .Append(icon.ScaleTo(1, GrowTime, from: 0))
            .Append(Motions.Along(way, Flight, place => icon.Position = new Vector2(place.X, place.Y)).SetEase(Ease.QuadInOut))
            .Call(icon.Destroy);
    }
}
