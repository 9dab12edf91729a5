using HoardQuest.Engine.Drawing;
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
    private const float ClickImageAnimationDuration = 0.5f;
    private const float DigTime = 0.75f;
    private const float CoinTime = 0.8f;
    private const int EarthPerSecond = 40;
    private const int Coins = 14;

    private static readonly ParticleStyle Earth = new(Pictures.FxDust)
    {
        Life = (0.3f, 0.6f), Speed = (160, 420), Direction = (50, 130), Size = (40, 80), Gravity = new Vector2(0, -1100),
    };

    private static readonly ParticleStyle CoinBurst = new(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
    {
        Life = (0.5f, CoinTime), Speed = (420, 900), Direction = (60, 120), Size = (44, 66), EndSize = 0.8f, Gravity = new Vector2(0, -1900),
    };

    private readonly Picture _pit = new(Pictures.RaidPitClosed) { Size = new Vector2(216, 180) };
    private readonly Picture _chest = new(Pictures.ResourceWoodenChest) { Size = new Vector2(132, 132), Y = 16, Enabled = false };
    private readonly Picture _clickImage = new(Pictures.RaidHand) { Size = new Vector2(110, 121), Position = new Vector2(20, 104) };
    private readonly Emitter _earth = new(Earth) { Size = new Vector2(120, 20) };
    private readonly Emitter _coinParticles = new(CoinBurst) { Size = new Vector2(90, 20) };
    private readonly RaidPitCoinsTextView _coinsText = new();

    /// <param name="id">The number of its place.</param>
    public RaidPitView(int id)
    {
        Id = id;
        (TakesTouch, TouchMargin) = (true, 40);
        Children = [_pit, _chest, _earth, _coinParticles, _clickImage, _coinsText];
    }

    /// <summary>The player has chosen this pit.</summary>
    public event Action? OnClickedEvent;

    public int Id { get; }

    /// <summary>A hand points at the pit for as long as it can be dug up.</summary>
    public bool ShowsHand
    {
        get => _clickImage.Enabled;
        set => _clickImage.Enabled = value;
    }

    public void Click() => OnClickedEvent?.Invoke();

    /// <summary>Digs, and brings to light what lies there: coins, a chest, or nothing.</summary>
    public async Task Dig(bool hasCoins, bool quick, PictureId? chest = null)
    {
        if (!quick)
        {
            _pit.Id = Pictures.RaidPitDigging;
            _earth.Stream(EarthPerSecond, DigTime);
            await Motions.To(0, DigTime * 6 * MathF.Tau, DigTime, swing => _pit.Rotation = 4 * MathF.Sin(swing)).SetEase(Ease.Linear).OwnedBy(this);
        }

        _pit.Rotation = 0;
        _pit.Id = hasCoins ? Pictures.RaidPitCoins : Pictures.RaidPitDug;
        if (Exists)
        {
            ShowChest(chest);
            _ = Motions.To(new Vector2(1.25f, 0.8f), Vector2.One, 0.3f, size => _pit.Stretching = size).SetEase(Ease.BackOut).OwnedBy(this);
        }
    }

    /// <summary>Lets coins jump out, and their sum rise above them.</summary>
    public async Task ShowCoins(long coins, Node screen)
    {
        _coinParticles.Burst(Coins);
        _coinsText.Fly(coins, screen);
        await Motions.Wait(CoinTime, static () => { }).OwnedBy(this);
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick)
        {
            Click();
        }
    }

    protected override void Created() =>
        _clickImage.ScaleTo(0.8f, ClickImageAnimationDuration, from: 1).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);

    private void ShowChest(PictureId? chest)
    {
        if (chest is { } picture)
        {
            (_chest.Id, _chest.Enabled) = (picture, true);
            _chest.ScaleTo(1, 0.4f, from: 0).SetEase(Ease.BackOut).OwnedBy(this);
        }
    }
}
