using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Protocol.Slot;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>
/// Won coins: a few hop out of a single symbol, three of a kind burst open and rain. All fly to the player's counter.
/// </summary>
public sealed class CoinWinEffect : Node
{
    private const int MostCoins = 200;
    private const float SumHeight = 150;
    private const float SumTime = 1.5f;

    private static readonly ParticleStyle Glitter = new(Pictures.FxSpark, Pictures.FxMoteGold)
    {
        Speed = (180, 760),
        Life = (0.5f, 1.2f),
        Size = (30, 90),
        Drag = 1.6f,
        Spin = (-120, 120),
        Light = 0.6f,
    };

    private readonly Spinner _rays = new(Pictures.FxRays) { Width = 1500, Height = 1500, DegreesPerSecond = 15, Alpha = 0, Enabled = false };
    private readonly Figure _chest = new(Figures.Chest2) { Width = 620, Height = 620, Y = -10, Enabled = false };
    private readonly Emitter _glitter = new(Glitter) { Width = 500, Height = 120 };
    private readonly GlyphNumber _sum = new(SumHeight) { Y = 40, Enabled = false };
    private readonly Flight _coins = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
    {
        BurstTime = 0.4f,
        FlightTime = 0.5f,
        Apart = 0.012f,
        Spread = 420,
        PictureWidth = 100,
    };

    private Motion? _show;

    public CoinWinEffect()
    {
        Place = (0, 566, 1080, 560);
        Children = [_rays, _chest, _glitter, _coins, _sum];
    }

    /// <summary>Where the coins fly to.</summary>
    public required Func<Node> Counter { get; init; }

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
        _coins.Fly(Math.Min(MostCoins, count + (count * (bet - 1) / 15)), ToWindow(Vector2.Zero), Counter());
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

    private void ShowSum(long coins, bool fromChest)
    {
        _show?.Kill();
        (_rays.Enabled, _sum.Enabled, _chest.Enabled) = (true, true, fromChest);
        _sum.Text = "+" + StringFormatHelper.ConvertValueToThousedFormat(coins);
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

    private void Rest() => _rays.Enabled = _sum.Enabled = _chest.Enabled = false;

    private void Fade(float alpha) => (_rays.Alpha, _sum.Alpha, _chest.Alpha) = (alpha, alpha, alpha);
}
