/*
 * Makes lights with fading tails run along a ring or a row of bulbs. Ring and Row only work out
 * the positions; Update moves _place at the speed that IsRunning selects, and sets the alpha of
 * each bulb by how far the light has passed it.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>A light that runs from bulb to bulb, slowly to invite and fast while the wheel turns.</summary>
public sealed class WheelLights : Node
{
    private const float BulbSize = 110;
    private const int Apart = 4;
    private const float Calm = 3;
    private const float Excited = 14;

    private float _place;

    private WheelLights(IEnumerable<Vector2> places)
    {
        Touchable = false;
        Children =
        [
            .. places.Select(static place =>
                new Picture(Pictures.FxMoteGold) { Position = place, Size = new Vector2(BulbSize, BulbSize), Light = 0.8f }),
        ];
    }

    public bool IsRunning { get; set; }

    /// <summary>Round the rim, beginning beside the top.</summary>
    public static WheelLights Ring(int count, float radius) => new(Enumerable.Range(0, count).Select(number =>
    {
        // Sine gives x and cosine y, so the angle 0 points to the top. The half step leaves the
        // top between two bulbs: with 8 of them, the first stands at 22.5 degrees.
        var (sin, cos) = MathF.SinCos((number + 0.5f) * MathF.Tau / count);
        return new Vector2(sin, cos) * radius;
    }));

    /// <summary>
    /// Centred on 0: four bulbs 10 apart stand at -15, -5, 5 and 15.
    /// </summary>
    public static WheelLights Row(int count, float apart) =>
        new(Enumerable.Range(0, count).Select(number => new Vector2((number - ((count - 1) / 2f)) * apart, 0)));

    protected override void Update()
    {
        _place = (_place + (GameLoop.Current.Delta * (IsRunning ? Excited : Calm))) % Apart;
        for (int i = 0; i < Children.Count; i++)
        {
            // The added terms keep the sum positive, since % keeps the sign. With 8 bulbs and
            // _place at 1, bulb 1 has alpha 1, bulb 0 has 2/3, bulb 3 has 1/3 and bulb 2 has 0.
            float behind = (_place - i + Children.Count + Apart) % Apart;
            Children[i].Alpha = MathF.Max(0, 1 - (behind / (Apart - 1)));
        }
    }
}
