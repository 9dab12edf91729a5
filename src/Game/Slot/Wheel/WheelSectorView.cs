/*
 * Shows the prize of one sector as an amount with a coin picture, and dresses up the greatest one
 * as the jackpot. The constructor turns the whole node to its place on the wheel, so the children
 * are laid out as if each sector stood at the top. Show picks pictures and sizes from the rank
 * that WheelView works out, and Celebrate animates the prize.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>The prize on one sector.</summary>
public sealed class WheelSectorView : Node
{
    private const float GrownTo = 1.3f;
    private const float BeatTime = 0.22f;
    private const float JackpotSize = 146;

    private static readonly ParticleStyle Sparks = new(Pictures.FxSpark, Pictures.FxStar)
    {
        Speed = (250, 800),
        Life = (0.5f, 1),
        Size = (34, 84),
        Drag = 1.8f,
        Spin = (-160, 160),
        Light = 0.5f,
    };

    private readonly Emitter _sparks = new(Sparks) { Y = 270, Width = 120, Height = 120 };
    private readonly Picture _prize = new(Pictures.IconCoin) { Y = 296 };
    private readonly Node _jackpot = new()
    {
        Children = [new WheelEliteSwitcher(Pictures.WheelJackpot, Pictures.WheelJackpotElite) { Y = 192, Width = 299.5f, Height = 384 }],
    };

    public WheelSectorView(int item)
    {
        Item = item;
        // Sector 2 lies at -90 degrees, so a rotor turned by 90 brings it upright under the
        // pointer.
        Rotation = -WheelModel.SectorAngle * item;
        Children = [_jackpot, _prize, WinAmount, _sparks];
    }

    /// <summary>The sector's number, clockwise from the top.</summary>
    public int Item { get; }

    /// <summary>No other prize is higher.</summary>
    public bool IsGreatest => _jackpot.Enabled;

    public Label WinAmount { get; } = new("") { Font = Fonts.Counter with { Size = 50 }, Y = 208, Width = 110, Height = 64 };

    /// <param name="coins">What it pays.</param>
    /// <param name="rank">Its place among all prizes, from 0 for the smallest to 1.</param>
    public void Show(long coins, float rank)
    {
        WinAmount.Text = StringFormatHelper.ConvertValueToSuffixedFormat(coins, 1000, 2);
        _prize.Id = rank < 0.5f ? Pictures.IconCoin : Pictures.IconCoinPile;
        // Show may be called again with other prizes, so everything below is set for both cases
        // and a former jackpot loses its look.
        _jackpot.Enabled = rank >= 1;
        (_prize.Y, WinAmount.Y, WinAmount.FontSize) = _jackpot.Enabled ? (316, 214, 56) : (300, 208, 50);
        // With eight prizes, the fourth smallest has rank 3/7 and measures 88 + 42 * 3/7 = 106.
        float size = _jackpot.Enabled ? JackpotSize : MathHelper.Lerp(88, 130, rank);
        _prize.Size = new Vector2(size, size);
    }

    /// <summary>It has won: the prize jumps for joy.</summary>
    public void Celebrate()
    {
        _sparks.Burst(45);
        // An even number of passes ends at scale 1 again; an odd one would leave the prize
        // enlarged.
        Motions.To(1, GrownTo, BeatTime, scale => _prize.Scale = WinAmount.Scale = scale)
            .SetLoops(4, LoopKind.BackAndForth)
            .OwnedBy(this);
    }
}
