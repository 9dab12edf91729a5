using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>A strip of prizes that rolls past two pointers, round and round, until it stops at one of them.</summary>
public sealed class DuelRoulette : Node
{
    private const float RoundTime = 3;
    private const float Pitch = 205;
    private const float Inset = 29;

    // The strip rolls at full speed until a prize is almost there, and glides the last bit.
    private const float LastBit = Pitch / 7;
    private const float GlideTime = 0.5f;

    private const float PointerHeight = 79;
    private const float Jump = 20;
    private const float JumpTime = 0.2f;

    private readonly IReadOnlyList<Node> _prizes;
    private readonly Picture _upper = NewPointer(turn: 0);
    private readonly Picture _lower = NewPointer(turn: 180);
    private Tween _jump = null!;
    private float _place;
    private float? _end;

    /// <param name="prizes">What rolls by, in this order.</param>
    public DuelRoulette(IReadOnlyList<Node> prizes)
    {
        _prizes = prizes;
        Children =
        [
            new Picture(Pictures.DuelRoulette) { Anchor = Anchor.Stretch },
            new Node { Anchor = Anchor.Stretch, Width = -2 * Inset, Height = -2 * Inset, Clips = true, Children = prizes },
            new Picture(Pictures.DuelRouletteFrame) { Anchor = Anchor.Stretch },
            _upper,
            _lower,
        ];
        Roll(0);
    }

    /// <summary>Raised when a prize has come to the pointers.</summary>
    public event Action? Ticked;

    private float Length => Pitch * _prizes.Count;

    /// <summary>Lets the strip stop when this prize comes to the pointers.</summary>
    public void StopAt(int index)
    {
        float way = ((index * Pitch) - LastBit - _place) % Length;
        _end = _place + (way < 0 ? way + Length : way);
    }

    protected override void Created()
    {
        _jump = Motions.To(0, 1, JumpTime, share =>
        {
            _upper.Y = PointerHeight + (Jump * MathF.Sin(share * MathF.PI));
            _lower.Y = -_upper.Y;
        }).OwnedBy(this).Prepare();
        (_upper.Y, _lower.Y) = (PointerHeight, -PointerHeight);
    }

    protected override void Update()
    {
        if (_place >= _end)
        {
            return;
        }

        float place = _place + (Length / RoundTime * GameLoop.Current.Delta);
        if (place >= _end)
        {
            // This ease begins as fast as the strip has rolled.
            Motions.To(place = _end.Value, place + LastBit, GlideTime, Roll).SetEase(Ease.ExpoOut).OwnedBy(this);
        }

        if ((int)((place + LastBit) / Pitch) != (int)((_place + LastBit) / Pitch))
        {
            _jump.Replay();
            Ticked?.Invoke();
        }

        Roll(place);
    }

    private static Picture NewPointer(float turn) => new(Pictures.DuelRoulettePointer) { Width = 79, Height = 68, Rotation = turn };

    private void Roll(float place)
    {
        _place = place;
        for (int i = 0; i < _prizes.Count; i++)
        {
            float x = ((i * Pitch) - _place + (Length / 2)) % Length;
            _prizes[i].X = (x < 0 ? x + Length : x) - (Length / 2);
        }
    }
}
