/*
 * Draws one pit in all its states, from a pulsing ring over a closed heap to the open hole with
 * coins, a chest or nothing. A click only raises OnClickedEvent; whoever listens decides whether
 * to call Dig, which plays the digging and then swaps the pictures. ShowCoins is a separate step
 * for after Dig, because Dig itself shows no sum. The motions belong to this node, and Dig checks
 * after its wait that the node still exists.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Raid;

/// <summary>A place in the ground where something may be buried.</summary>
public sealed class RaidPitView : Node
{
    /// <summary>Seconds until the last coin of a find has fallen back.</summary>
    public const float CoinsFly = 0.6f;

    private const float ClickImageAnimationDuration = 0.6f;
    private const float RingShrinks = 0.8f;
    private const float RingWidth = 274;
    private const float HeapWidth = 220;
    private const float DigTime = 0.75f;
    private const float DigsPerSecond = 4;
    private const int EarthPerSecond = 40;
    private const int Coins = 8;
    private const float ShovelSize = 150;

    private static readonly ParticleStyle Earth = new(Pictures.FxDust)
    {
        Life = (0.3f, 0.6f), Speed = (160, 420), Direction = (50, 130), Size = (40, 80), Gravity = new Vector2(0, -1100),
    };

    private static readonly ParticleStyle Puff = new(Pictures.FxPuff)
    {
        Life = (0.2f, 0.45f), Speed = (120, 320), Size = (50, 90), EndSize = 1.3f, Drag = 2, FadeOut = 0.7f,
    };

    /// <summary>
    /// No coin lives longer than CoinsFly, so whoever waits that long after ShowCoins has seen the
    /// last one vanish.
    /// </summary>
    private static readonly ParticleStyle CoinBurst = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
    {
        Life = (0.4f, CoinsFly), Speed = (380, 720), Direction = (60, 120),
        Size = (44, 60), EndSize = 0.8f, Gravity = new Vector2(0, -2100),
    };

    private readonly Picture _clickImage = new(Pictures.RaidHere) { Size = new Vector2(320, 206), Y = -12 };
    private readonly Picture _glow = new(Pictures.SymbolGlow) { Size = new Vector2(320, 320), Alpha = 0 };
    private readonly Picture _heap = new(Pictures.RaidPitClosed) { Size = new Vector2(228, 190), Pivot = new Vector2(0.5f, 0.1f), Y = -52 };
    private readonly Picture _pit = new(Pictures.RaidPitDug)
    {
        Size = new Vector2(228, 190), Pivot = new Vector2(0.5f, 0.34f), Y = -6, Enabled = false,
    };

    private readonly Picture _chest = new(Pictures.ResourceWoodenChest) { Size = new Vector2(132, 132), Y = 26, Enabled = false };
    private readonly Picture _shovel = new(Pictures.RaidDig)
    {
        Size = new Vector2(ShovelSize), Pivot = new Vector2(0.2f, 0.1f), Position = new Vector2(-10, 10), Enabled = false,
    };

    private readonly Emitter _earth = new(Earth) { Size = new Vector2(100, 20) };
    private readonly Emitter _puff = new(Puff) { Size = new Vector2(120, 40) };
    private readonly Emitter _coinParticles = new(CoinBurst) { Size = new Vector2(90, 20) };
    private readonly RaidPitCoinsTextView _coinsText = new();

    /// <param name="id">The number of its place.</param>
    public RaidPitView(int id)
    {
        Id = id;
        (TakesTouch, TouchMargin) = (true, 40);
        Children = [_clickImage, _glow, _heap, _pit, _chest, _earth, _shovel, _puff, _coinParticles, _coinsText];
    }

    /// <summary>The player has chosen this pit.</summary>
    public event Action? OnClickedEvent;

    public int Id { get; }

    /// <summary>How near the edge of the screen is. Neither the heap nor the ring reaches beyond it.</summary>
    public float Room
    {
        init
        {
            // Pictures only shrink, since the factor is capped at 1. With 88 to the edge the heap
            // gets 2 * 88 / 220 = 0.8 of its size and the ring 176 / 274, about 0.64. Heap and
            // hole share one size, so that the one can replace the other.
            _heap.Size = _pit.Size *= Math.Min(1, 2 * value / HeapWidth);
            _clickImage.Size *= Math.Min(1, 2 * value / RingWidth);
        }
    }

    /// <summary>Whether a ring shows that the pit can be dug up.</summary>
    public bool ShowsHand
    {
        get => _clickImage.Enabled;
        set => _clickImage.Enabled = value;
    }

    /// <summary>
    /// Does what a touch does, for callers that choose a pit in code.
    /// </summary>
    public void Click() => OnClickedEvent?.Invoke();

    /// <summary>Digs, and brings to light what lies there: coins, a chest, or nothing.</summary>
    public async Task Dig(DigFind find, bool quick)
    {
        // The hole is there from the start and grows while the heap above it sinks.
        _pit.Enabled = true;
        // A quick dig skips all motion up to the result and awaits nothing, so its task is already
        // complete when Dig returns.
        if (!quick)
        {
            _earth.Stream(EarthPerSecond, DigTime);
            if (!find.ByPet)
            {
                _shovel.Enabled = true;
                // The angle runs through 0.75 * 4 = 3 full turns at an even pace, which makes
                // three strokes of the shovel.
                _ = Motions.To(0, DigTime * DigsPerSecond * MathF.Tau, DigTime, Shovel).SetEase(Ease.Linear).OwnedBy(this)
                    .OnComplete(() => _shovel.Enabled = false);
            }

            _ = Motions.To(1, 0, DigTime, height => _heap.Stretching = new Vector2(1, height)).OwnedBy(this);
            // Only this motion is awaited; the shovel and the heap run beside it for the same
            // time.
            await _pit.ScaleTo(1, DigTime, from: 0).OwnedBy(this);
        }

        // The village may have been left during the wait, and then there is nothing more to show.
        if (!Exists)
        {
            return;
        }

        _heap.Enabled = false;
        // A chest comes with no coins, so it lies in the plain hole.
        _pit.Id = find.Coins > 0 ? Pictures.RaidPitCoins : Pictures.RaidPitDug;
        _puff.Burst(8);
        if (find.Chest is { } picture)
        {
            (_chest.Id, _chest.Enabled) = (picture, true);
            // Not awaited: Dig ends while the chest is still popping up.
            _ = _chest.ScaleTo(1, 0.4f, from: 0).SetEase(Ease.BackOut).OwnedBy(this);
        }
    }

    /// <summary>Lets the sum rise out of the pit, with some of the coins.</summary>
    public void ShowCoins(long coins)
    {
        // The number of flying coins is the same for any sum.
        _coinParticles.Burst(Coins);
        _coinsText.Fly(coins);
        _glow.FadeTo(0, 0.9f, from: 0.8f).SetEase(Ease.QuadIn).OwnedBy(this);
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick)
        {
            Click();
        }
    }

    /// <summary>
    /// The ring pulses between full size and 0.8 for as long as the pit lives; ShowsHand merely
    /// switches its picture on or off.
    /// </summary>
    protected override void Created() =>
        _clickImage.ScaleTo(RingShrinks, ClickImageAnimationDuration, from: 1).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);

    /// <summary>
    /// Sine and cosine of one angle tilt the shovel by up to 24 degrees either way while it moves
    /// between 26 and -6 in height, starting at the top.
    /// </summary>
    private void Shovel(float swing)
    {
        _shovel.Rotation = 24 * MathF.Sin(swing);
        _shovel.Y = 10 + (16 * MathF.Cos(swing));
    }
}
