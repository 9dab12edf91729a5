using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.Slot;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>
/// Won coins that burst out of the reels and fly to the player's counter. Three of a kind are celebrated with the sum in large digits.
/// </summary>
public sealed class CoinWinEffect : Node
{
    private const int MostCoins = 200;

    // The chest's coins come out one by one, and all are to be out before it goes.
    private const int MostInChest = 60;
    private const int MostGlitter = 20;
    private const float ReelsApart = 304;
    private const float SumHeight = 190;
    private const float SumOverChest = 400;
    private const float HopTime = 0.12f;
    private const float WidestSum = 980;

    // Seconds of a great win: the symbols shine, night falls, then the sum is told.
    private const float TimeToSeeReels = 0.3f;
    private const float NightTime = 0.15f;
    private const float HoardTime = 0.5f;
    private const float HoardHeight = 480;
    private const float LidTime = 0.42f;
    private const float SumTime = 1.5f;
    private const float FadeTime = 0.2f;

    /// <summary>Where on the window the coins are.</summary>
    public static readonly Place FlightArea = (-210, 96, 1500, 1500);

    private static readonly ParticleStyle Glitter = new(Pictures.FxSpark, Pictures.FxMoteGold)
    {
        Speed = (180, 760),
        Life = (0.5f, 1.2f),
        Size = (30, 90),
        Drag = 1.6f,
        Spin = (-120, 120),
        Light = 0.6f,
    };

    private readonly PrizeNight _night = new(Glory.Prize, 846) { Place = (0, -566, Stage.Width, Stage.Height), Enabled = false };
    private readonly CoinMountain _hoard = new();
    private readonly Figure _chest = new(Figures.Chest1) { Width = 640, Height = 640, Y = -40, Enabled = false };
    private readonly Emitter[] _glitter =
        [.. Enumerable.Range(-1, 3).Select(static place => new Emitter(Glitter) { X = place * ReelsApart, Width = 160, Height = 120 })];

    private readonly GlyphNumber _sum = new(SumHeight) { Enabled = false };
    private readonly Flight _coins = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
    {
        BurstTime = 0.4f,
        FlightTime = 0.5f,
        Apart = 0.012f,
        PictureTime = 0.07f,
        Width = FlightArea.Width,
        Height = FlightArea.Height,
        Spread = 250,
        PictureWidth = 100,

        // Round the plate on which their sum stands.
        Bend = (0.35f, 0.55f),
    };

    private readonly float _hoardRests;
    private CoinValue? _awaiting;
    private int _coinsInChest;
    private Motion? _show;
    private Motion? _hop;

    public CoinWinEffect()
    {
        Place = (0, 566, 1080, 560);
        _night.Add(_hoard);
        _hoardRests = _hoard.Y;
        Children = [_night, _chest, .. _glitter, _coins, _sum];
    }

    public Node Coins => _coins;

    /// <summary>Whether coins are in the air or a great win is still being celebrated.</summary>
    public bool IsPlaying => _coins.IsPlaying || _show is { IsOver: false };

    /// <summary>Finds the panel whose counter the coins fly to.</summary>
    public required Func<PlayerPanel?> Panel { get; init; }

    /// <param name="result">Which symbols have won.</param>
    /// <param name="coins">The sum, the bet included.</param>
    /// <param name="bet">More coins fly for a higher one.</param>
    public void Play(SlotValueResult result, long coins, int bet = 1)
    {
        bool fromChest = result.MatchValue == SlotType.Chest;
        bool isGreat = fromChest || result.MatchValue == SlotType.Coins;
        int count = isGreat ? 30 : result.MatchValue is SlotType.DoubleCoins or SlotType.DoubleChest ? 14 : 6;
        count = Math.Min(MostCoins, count + (count * (bet - 1) / 15));
        AwaitCoins();
        if (fromChest)
        {
            _coinsInChest = Math.Min(count, MostInChest);
        }
        else
        {
            Burst(count, [.. result.WinningReels]);
        }

        if (isGreat)
        {
            Celebrate(coins, fromChest);
        }
    }

    /// <summary>Ends the celebration, so that the reels can be seen. The coins arrive all the same.</summary>
    public void StepAside()
    {
        if (_show is not { IsOver: false })
        {
            return;
        }

        _show.Kill();
        EmptyChest();
        _night.Lift(FadeTime);
        _show = Motions.To(_sum.Alpha, 0, FadeTime, Fade).OwnedBy(this).OnComplete(Rest);
    }

    protected override void Destroyed() => Arrive();

    private void AwaitCoins()
    {
        Arrive();
        if (Panel() is { } panel)
        {
            _awaiting = panel.CoinValue;
            _awaiting.IsWaiting = true;
        }
    }

    private void Burst(int count, int[] reels)
    {
        for (int i = 0; i < reels.Length; i++)
        {
            // The first reels take what can't be shared out evenly.
            int share = (count + reels.Length - 1 - i) / reels.Length;
            _glitter[reels[i]].Burst(2 * Math.Min(share, MostGlitter));
            Send(share, _glitter[reels[i]].Position);
        }
    }

    private void EmptyChest()
    {
        if (_coinsInChest > 0)
        {
            _glitter[1].Burst(2 * MostGlitter);
            Send(_coinsInChest, Vector2.Zero);
            _coinsInChest = 0;
        }
    }

    private void Send(int count, Vector2 from)
    {
        if (Panel() is { } panel)
        {
            _coins.Fly(count, ToWindow(from), panel.Coins, _ =>
            {
                Arrive();
                Hop(panel.Coins);
            });
        }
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

    private void Celebrate(long coins, bool fromChest)
    {
        _show?.Kill();
        Rest();
        _show = Motions.Sequence()
            .Wait(TimeToSeeReels)
            .Call(() =>
            {
                _night.Fall();
                Motions.To(_hoardRests - HoardHeight, _hoardRests, HoardTime, y => _hoard.Y = y).OwnedBy(_hoard);
                _hoard.Cheer(isAside: fromChest);
                if (fromChest)
                {
                    OpenChest();
                }
            })
            .Wait(fromChest ? LidTime : NightTime)
            .Call(() =>
            {
                EmptyChest();
                ShowSum(coins, fromChest ? SumOverChest : 0);
            })
            .Wait(SumTime)
            .Call(() => _night.Lift(FadeTime))
            .Append(Motions.To(1, 0, FadeTime, Fade))
            .OwnedBy(this)
            .OnComplete(Rest);
    }

    private void OpenChest()
    {
        (_chest.Enabled, _chest.Alpha, _chest.Scale) = (true, 0, 0.4f);
        _chest.FadeTo(1, NightTime).OwnedBy(this);
        _chest.ScaleTo(1, LidTime).SetEase(Ease.BackOut).OwnedBy(this);
        _chest.Player.Play("open", blend: 0);
    }

    private void ShowSum(long coins, float height)
    {
        _sum.Text = "+" + StringFormatHelper.ConvertValueToThousedFormat(coins);
        (_sum.Enabled, _sum.Alpha, _sum.Y) = (true, 1, height);
        _sum.Scale = Math.Min(1, WidestSum / _sum.Width);
        _sum.Pop();
    }

    private void Rest() => _sum.Enabled = _chest.Enabled = false;

    private void Fade(float alpha) => (_sum.Alpha, _chest.Alpha) = (alpha, alpha);
}
