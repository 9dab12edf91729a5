using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>A row of small lamps on the title plate, with a wave of light that runs through them while there is nothing to read.</summary>
public sealed class TitleLights(Label title) : Node
{
    private const int Count = 11;
    private const float Step = 50;
    private const float LampSize = 40;
    private const float WaveTime = 2.6f;
    private const float Glimmer = 0.3f;

    // The wave leaves the plate before the next one comes.
    private const float WavePath = Count + 8;

    private readonly Picture[] _lamps = [.. Enumerable.Range(0, Count).Select(Lamp)];
    private float _time;

    protected override void Created() => Children = _lamps;

    protected override void Update()
    {
        _time = (_time + GameLoop.Current.Delta) % WaveTime;
        float wave = (_time / WaveTime * WavePath) - 4;
        bool isFree = title.Text.Length == 0;
        for (int i = 0; i < Count; i++)
        {
            float near = MathF.Max(0, 1 - (MathF.Abs(i - wave) / 3));
            _lamps[i].Alpha = isFree ? MathHelper.Lerp(Glimmer, 1, near) : 0;
        }
    }

    private static Picture Lamp(int place) =>
        new(Pictures.SlotLamp) { X = (place - ((Count - 1) / 2f)) * Step, Size = new(LampSize, LampSize), Alpha = 0 };
}
