using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>A light that runs round the bulbs of the rim, slowly to invite and fast while the wheel turns.</summary>
public sealed class WheelLights : Node
{
    private const int Bulbs = 16;
    private const float Radius = 415;
    private const float BulbSize = 110;
    private const int Apart = 4;

    private readonly Picture[] _lights = [.. Enumerable.Range(0, Bulbs).Select(Bulb)];
    private float _place;

    public WheelLights()
    {
        Place = (60, 340, 960, 960);
        Touchable = false;
        Children = _lights;
    }

    public bool IsRunning { get; set; }

    protected override void Update()
    {
        _place = (_place + (GameLoop.Current.Delta * (IsRunning ? 14 : 3))) % Apart;
        for (int i = 0; i < Bulbs; i++)
        {
            float behind = (_place - i + Bulbs) % Apart;
            _lights[i].Alpha = MathF.Max(0, 1 - (behind / (Apart - 1)));
        }
    }

    private static Picture Bulb(int number)
    {
        var (sin, cos) = MathF.SinCos((number + 0.5f) * MathF.Tau / Bulbs);
        return new Picture(Pictures.FxMoteGold) { Position = new Vector2(sin, cos) * Radius, Size = new Vector2(BulbSize, BulbSize), Light = 0.8f };
    }
}
