/*
 * Each frame the leader's place is written into a ring of sparks, and painting shrinks and fades
 * them by their age. The slot written longest ago is reused first, so no spark is allocated in
 * flight.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel;

/// <summary>Sparks that stay behind where something flies along.</summary>
public sealed class TokenTrail(Node leader) : Node
{
    private const float Life = 0.45f;
    private const float Largest = 130;

    /// <summary>
    /// One spark is laid in each frame, so 28 cover the whole Life up to about 62 frames per
    /// second; at higher rates the tail is cut before it has faded.
    /// </summary>
    private readonly (Vector2 Place, float Age)[] _sparks = new (Vector2, float)[28];
    private int _next;

    protected override Bounds PaintBounds => Bounds.Everything;

    protected override void Created() => Array.Fill(_sparks, (default, Life));

    protected override void LateUpdate()
    {
        for (int i = 0; i < _sparks.Length; i++)
        {
            _sparks[i].Age += GameLoop.Current.Delta;
        }

        _sparks[_next] = (FromWindow(leader.ToWindow(Vector2.Zero)), 0);
        _next = (_next + 1) % _sparks.Length;
    }

    protected override void Paint(Canvas canvas)
    {
        for (int i = 0; i < _sparks.Length; i++)
        {
            var (place, age) = _sparks[i];
            float left = 1 - (age / Life);
            if (left > 0)
            {
                var sprite = canvas.Pictures.Get(i % 3 == 0 ? Pictures.FxSpark : Pictures.FxMoteGold);
                canvas.Turned(sprite, place, Largest * left, i * 40, new Color(Color.White, left), light: 0.6f);
            }
        }
    }
}
