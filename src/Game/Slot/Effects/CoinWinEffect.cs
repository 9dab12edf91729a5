using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Protocol.Slot;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>
/// Won coins: a few hop out of a single symbol, three of a kind burst open and rain. All fly to the player's counter.
/// </summary>
public sealed class CoinWinEffect : Node
{
    private const int MostCoins = 200;
    private const float SumHeight = 190;
    private const float SumOverChest = 270;
    private const float HopTime = 0.12f;
    private const float WidestSum = 980;
    private const float SumTime = 1.5f;

    /// <summary>Where on the window the coins are.</summary>
    public static readonly Place FlightArea = (-210, 96, 1500, 1500);

    private static readonly Color Gold = new(0xFF, 0xD2, 0x3F);

    private static readonly ParticleStyle Glitter = new(Pictures.FxSpark, Pictures.FxMoteGold)
    {
        Speed = (180, 760),
        Life = (0.5f, 1.2f),
        Size = (30, 90),
        Drag = 1.6f,
        Spin = (-120, 120),
        Light = 0.6f,
    };

    private readonly ColorRect _dim = new(new Color(0x3A, 0x16, 0x3E, 0xB8)) { Width = Stage.Width, Height = 2 * Stage.Height, Alpha = 0, Enabled = false };
    private readonly Spinner _rays = new(Pictures.FxRaysWhite) { Color = Gold, Width = 1700, Height = 1700, DegreesPerSecond = 15, Alpha = 0, Enabled = false };
    private readonly Figure _chest = new(Figures.Chest1) { Width = 640, Height = 640, Y = -40, Enabled = false };
    private readonly Emitter _glitter = new(Glitter) { Width = 500, Height = 120 };
    private readonly GlyphNumber _sum = new(SumHeight) { Enabled = false };
    private readonly Flight _coins = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
    {
        BurstTime = 0.4f,
        FlightTime = 0.5f,
        Apart = 0.012f,
        PictureTime = 0.07f,
        Width = FlightArea.Width,
        Height = FlightArea.Height,
        Spread = 420,
        PictureWidth = 100,
    };

    private CoinValue? _awaiting;
    private Motion? _show;
    private Motion? _hop;

    public CoinWinEffect()
    {
        Place = (0, 566, 1080, 560);
        Children = [_dim, _rays, _chest, _glitter, _coins, _sum];
    }

    public Node Coins => _coins;

    /// <summary>Coins are in the air, or their sum is still to be seen.</summary>
    public bool IsPlaying => _coins.IsPlaying || _show is { IsOver: false };

    /// <summary>Counts the coins that arrive.</summary>
    public required Func<PlayerPanel?> Panel { get; init; }

    /// <param name="outcome">Which symbols have won.</param>
    /// <param name="coins">The sum, the bet included.</param>
    /// <param name="bet">More coins fly for a higher one.</param>
    public void Play(SlotType outcome, long coins, int bet = 1)
    {
        int count = outcome switch
        {
            SlotType.Coins or SlotType.Chest => 30,
            SlotType.DoubleCoins or SlotType.DoubleChest => 14,
            _ => 6,
        };
        Send(Math.Min(MostCoins, count + (count * (bet - 1) / 15)));
        _glitter.Burst(count * 2);
        if (outcome is SlotType.Coins or SlotType.Chest)
        {
            ShowSum(coins, outcome == SlotType.Chest);
        }
    }

    /// <summary>Clears the sight of the reels; coins that fly already arrive.</summary>
    public void StepAside()
    {
        if (_show is { IsOver: false })
        {
            _show.Kill();
            _show = Motions.To(_sum.Alpha, 0, 0.15f, Fade).OwnedBy(this).OnComplete(Rest);
        }
    }

    protected override void Destroyed() => Arrive();

    private void Send(int count)
    {
        if (Panel() is not { } panel)
        {
            return;
        }

        Arrive();
        _awaiting = panel.CoinValue;
        _awaiting.IsWaiting = true;
        _coins.Fly(count, ToWindow(Vector2.Zero), panel.Coins, _ =>
        {
            Arrive();
            Hop(panel.Coins);
        });
    }

    private void Arrive()
    {
        if (_awaiting is { Exists: true } counter)
        {
            counter.IsWaiting = false;
        }

        _awaiting = null;
    }

    private void Hop(Node icon)
    {
        if (_hop is null or { IsOver: true })
        {
            _hop = icon.ScaleTo(1, HopTime, from: 1.25f).OwnedBy(icon);
        }
    }

    private void ShowSum(long coins, bool fromChest)
    {
        _show?.Kill();
        (_dim.Enabled, _rays.Enabled, _sum.Enabled, _chest.Enabled) = (true, true, true, fromChest);
        _sum.Text = "+" + StringFormatHelper.ConvertValueToThousedFormat(coins);
        _sum.Y = fromChest ? SumOverChest : 0;
        _sum.Scale = Math.Min(1, WidestSum / _sum.Width);
        _sum.Pop();
        if (fromChest)
        {
            _chest.Player.Play("open", blend: 0);
        }

        _show = Motions.Sequence()
            .Append(Motions.To(0, 1, 0.2f, Fade))
            .Wait(SumTime)
            .Append(Motions.To(1, 0, 0.25f, Fade))
            .OwnedBy(this)
            .OnComplete(Rest);
    }

    private void Rest() => _dim.Enabled = _rays.Enabled = _sum.Enabled = _chest.Enabled = false;

    private void Fade(float alpha) => (_dim.Alpha, _rays.Alpha, _sum.Alpha, _chest.Alpha) = (alpha, alpha, alpha, alpha);
}
