using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>A strip that rolls past two pointers, round and round, until it slows down and stops at one of its things.</summary>
public sealed class DuelRoulette : Node
{
    private const float FrameWidth = 1020;
    private const float Inset = 34;
    private const float ShortestBrake = 0.3f;

    private readonly Node _strip;
    private readonly IReadOnlyList<Node> _things;
    private readonly float _pitch;
    private Motion? _brake;
    private float _place;
    private int _shown = -1;

    /// <param name="things">What rolls by, in this order.</param>
    /// <param name="pitch">From the middle of one to that of the next.</param>
    /// <param name="width">How wide the frame is.</param>
    public DuelRoulette(IReadOnlyList<Node> things, float pitch, float width)
    {
        (_things, _pitch) = (things, pitch);
        (Width, Height) = (width, width * 276 / FrameWidth);
        float inset = Inset * width / FrameWidth;
        _strip = new Node { Anchor = Anchor.Stretch, Width = -2 * inset, Height = -2 * inset, Clips = true, Children = things };
        Children =
        [
            new Picture(Pictures.DuelRoulette) { Anchor = Anchor.Stretch },
            _strip,
            new Picture(Pictures.DuelRouletteFrame) { Anchor = Anchor.Stretch },
        ];
        Roll(0);
    }

    /// <summary>Raised when the next thing has become the nearest to the pointers.</summary>
    public event Action? Ticked;

    /// <summary>Units a second; 0 while the strip stands still or slows down.</summary>
    public float Speed { get; set; }

    /// <summary>The thing at which it can stop soonest.</summary>
    public int Soonest => (int)MathF.Ceiling((_place + (Speed * ShortestBrake)) / _pitch) % _things.Count;

    private float Length => _pitch * _things.Count;

    /// <summary>Slows down until this thing stands between the pointers.</summary>
    public async Task StopAt(int index)
    {
        float way = (((index * _pitch) - _place) % Length + Length) % Length;
        while (way < Speed * ShortestBrake)
        {
            way += Length;
        }

        float speed = Speed, start = _place;
        Speed = 0;

        // With this duration the strip begins to brake from its current speed.
        _brake = Motions.To(start, start + way, 3 * way / speed, Roll).SetEase(Ease.CubicOut).OwnedBy(this);
        await _brake;
    }

    protected override void Update()
    {
        if (Speed > 0)
        {
            Roll(_place + (Speed * GameLoop.Current.Delta));
        }
    }

    private void Roll(float place)
    {
        _place = place % Length;
        for (int i = 0; i < _things.Count; i++)
        {
            float x = ((i * _pitch) - _place + (1.5f * Length)) % Length;
            _things[i].X = x - (Length / 2);
        }

        int shown = (int)MathF.Round(_place / _pitch) % _things.Count;
        if (shown != _shown && _shown >= 0)
        {
            Ticked?.Invoke();
        }

        _shown = shown;
    }
}
