using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Slot;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>What the player sees of a spin's outcome, over the slot machine.</summary>
public sealed class OutcomeEffects : Node
{
    /// <summary>Seconds between two won shields.</summary>
    public const float ShieldsApart = 0.3f;

    private const float BannerTime = 2.5f;
    private const float BannerPops = 0.15f;
    private const float BannerLeaves = 0.3f;
    private const float DuelTime = 3;
    private const float LampTime = 1.9f;

    // From the arrival of the last shield, or of its energy, until the machine is free.
    private const float DawnTime = 1.2f;
    private const float DimTime = 0.2f;
    private const float DuskAlpha = 0.6f;
    private const float DuskTime = 0.6f;
    private const float ShakeTime = 0.4f;

    private static readonly Color ShieldLight = new(0x7F, 0xD4, 0xFF);
    private static readonly Color ShieldNight = new(0x12, 0x1E, 0x66, 0xB4);
    private static readonly Color EnergyNight = new(0x0A, 0x30, 0x52, 0xB4);
    private static readonly Func<float, float> Pop = Easing.Of(Ease.BackOut);

    private readonly Picture _night = new(Pictures.FxNight) { Anchor = Anchor.Stretch, Enabled = false };
    private readonly Node _rivalsNight = new()
    {
        Place = (Stage.Width / 2, 0, Stage.Width / 2, Stage.Height),
        Clips = true,
        Children =
        [
            new Picture(Pictures.FxNight) { Place = (-Stage.Width / 2, 0, Stage.Width, Stage.Height), Color = Glory.Battle.Sky },
            new ColorRect(new Color(0xFF, 0xDC, 0x8C)) { Place = (0, 0, 6, Stage.Height) },
        ],
    };

    private readonly ShieldFlights _shields;
    private readonly SlotGameSkin _machine;
    private readonly Func<PlayerPanel?> _panel;
    private readonly SlotGameFxStudioController _studio = SlotGameFxStudioController.OfSlotMachine;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly PictureStore _pictures = null!;
    [Inject] private readonly Random _random = null!;
    [Inject] private readonly IPlayerController _player = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;

    /// <param name="machine">The machine on which the effects are shown.</param>
    /// <param name="panel">Finds the panel to whose counters won goods fly. It is created later than the machine.</param>
    public OutcomeEffects(SlotGameSkin machine, Func<PlayerPanel?> panel)
    {
        (_machine, _panel) = (machine, panel);
        Anchor = Anchor.Stretch;
        _night.Children = [_rivalsNight];
        Children =
        [
            _night,
            ShieldFx = new Spinner(Pictures.FxRaysWhite)
            {
                Place = (0, 276, 1080, 1080), Color = ShieldLight, DegreesPerSecond = 15, Scale = 0, Enabled = false,
            },
            _shields = new ShieldFlights { Target = () => panel()?.Shields.LastShield ?? this },
            PanelThreeDomes = new PanelTreeDomesController(),
            EnergyAnimationViewController = new EnergyAnimationViewController { Bar = machine.EnergyBar },
            EnergySum,
            CoinWinEffect = new CoinWinEffect { Panel = panel },
        ];
    }

    public PanelTreeDomesController PanelThreeDomes { get; }

    public EnergyAnimationViewController EnergyAnimationViewController { get; }

    public CoinWinEffect CoinWinEffect { get; }

    /// <summary>The light behind won shields.</summary>
    public Node ShieldFx { get; }

    public EnergySum EnergySum { get; } = new() { Place = (720, 1046, 0, 0) };

    /// <summary>Creates a second picture of what flies to the player's counters, to be shown in front of them.</summary>
    public FlightsOverPanel CreateFlightsOverPanel() =>
        new((_shields, ShieldFlights.Area), (CoinWinEffect.Coins, CoinWinEffect.FlightArea));

    /// <summary>Fetches what a banner is drawn with, while the reels still turn.</summary>
    public void ExpectBanner(SlotType? outcome)
    {
        if (outcome is SlotType.Duel)
        {
            _pictures.Load("duel-banner").Forget();
        }
        else if (outcome is SlotType.Attack or SlotType.FakeAttack or SlotType.Raid or SlotType.FakeRaid or SlotType.Campaign)
        {
            _pictures.Load("banner").Forget();
        }
    }

    /// <summary>Announces an outcome across the machine; what follows can be appended before the next frame.</summary>
    /// <param name="type">The outcome to announce.</param>
    /// <param name="victim">The player who is attacked or raided, if that is known.</param>
    /// <param name="bet">What the player has staked on it.</param>
    public Sequence ShowBanner(SlotGameFxType type, IEnemyModel? victim = null, int bet = 1)
    {
        _audio.PlaySound(type switch
        {
            SlotGameFxType.AttackFx => Sounds.BannerAttack,
            SlotGameFxType.RaidFx => Sounds.BannerRaid,
            SlotGameFxType.DuelTokenFX => Sounds.BannerDuel,
            _ => Sounds.BannerSiege,
        });
        PanelThreeDomes.Scale = 0;
        var picture = _studio.GetIconTexture(type);
        PanelThreeDomes.IconTexture = picture;
        var mood = OutcomeMood.Of(type);
        PanelThreeDomes.Set(mood);
        PanelThreeDomes.ShowVictim(victim, bet);
        _night.Color = mood.Glory.Sky;
        _rivalsNight.Enabled = type == SlotGameFxType.DuelTokenFX;
        (PanelThreeDomes.Enabled, _night.Enabled) = (true, true);
        if (picture is Headline sign)
        {
            sign.Landed += Shake;
        }

        _panel()?.StandBack(true);
        return Motions.Sequence()
            .Append(PanelThreeDomes.ScaleTo(1, BannerTime, from: 0).SetEase(Grow))
            .Join(_night.FadeTo(1, DimTime, from: 0))
            .OwnedBy(this);
    }

    /// <summary>
    /// Announces a duel. The won token tumbles between the banner's castles, and flies to its button when the banner leaves.
    /// </summary>
    public void ShowDuelToken(DuelDoor door, Action arrived)
    {
        ShowBanner(SlotGameFxType.DuelTokenFX).Wait(DuelTime - BannerTime).Append(LeaveBanner());
        door.TakeToken(this, arrived);
    }

    /// <summary>The banner shrinks away into the dusk. The player is about to leave, and sees the machine only dimly.</summary>
    public Sequence SinkBanner(float seconds) => Motions.Sequence()
        .Append(PanelThreeDomes.ScaleTo(0, seconds, from: 1).SetEase(Ease.QuadIn))
        .Join(_night.FadeTo(DuskAlpha, DuskTime, from: 1))
        .OwnedBy(this);

    /// <summary>The banner shrinks away, and the machine is in full sight again.</summary>
    public Sequence LeaveBanner() => Motions.Sequence()
        .Call(() => _panel()?.StandBack(false))
        .Append(Motions.To(() => PanelThreeDomes.Scale, 0, BannerLeaves, scale => PanelThreeDomes.Scale = scale).SetEase(Ease.QuadIn))
        .Join(Motions.To(() => _night.Alpha, 0, DimTime, alpha => _night.Alpha = alpha))
        .OwnedBy(this)
        .OnComplete(HideBanner);

    public void HideBanner()
    {
        PanelThreeDomes.Scale = 0;
        PanelThreeDomes.IconTexture = null;
        PanelThreeDomes.Enabled = _night.Enabled = false;
        _panel()?.StandBack(false);
    }

    /// <summary>Lets energy stream into the bar, then shows the balances as the server has them.</summary>
    /// <param name="energyToAdd">Only for analytics: the energy itself comes from the server.</param>
    /// <param name="callback">Called when the bar fills.</param>
    /// <param name="withIcon">Whether a wisp pours it from its lantern.</param>
    /// <param name="won">The sum to tell when the bar fills, unless the player has read it before.</param>
    public void PlaySmokeEnergyAnimation(long energyToAdd, Action? callback = null, bool withIcon = false, long won = 0)
    {
        if (withIcon)
        {
            _machine.ReelShade.Darken(EnergyNight, LampTime);
        }

        EnergyAnimationViewController.StartAnimation(
            () =>
            {
                _sync.SyncAll();
                Report(energyToAdd);
                _player.Model.RemainingTimeRestoreEnergy.ForceNotify();
                if (won > 0)
                {
                    EnergySum.Tell(won);
                }

                callback?.Invoke();
            },
            withIcon);
    }

    /// <summary>Puts the reels into the night for won shields, with a light that grows behind them.</summary>
    public Motion ShineOnShields()
    {
        _machine.ReelShade.Darken(ShieldNight);
        ShieldFx.Enabled = true;
        return ShieldFx.ScaleTo(1, 2, from: 0);
    }

    public void EndShine()
    {
        _machine.ReelShade.Lift();
        ShieldFx.Enabled = false;
    }

    /// <summary>Lets one won shield fly to its place, or all that find none melt into energy.</summary>
    /// <param name="realShieldToAdd">1 for a shield that finds a place, 0 for those that melt.</param>
    /// <param name="energyToAdd">How many shields melt. Each becomes energy.</param>
    /// <param name="delayTime">Seconds that this shield waits for those before it.</param>
    /// <param name="callback">Called when the whole animation is over.</param>
    /// <param name="id">How many shields are still to come, this one included. The last one takes the light with it.</param>
    /// <param name="won">The energy that the melting shields bring.</param>
    public Sequence PlayGuardAnimation(
        int realShieldToAdd, int energyToAdd, float delayTime, Action? callback = null, int id = 0, long won = 0)
    {
        int number = (int)MathF.Round(delayTime / ShieldsApart);
        return realShieldToAdd > 0
            ? FlyShield(number, realShieldToAdd, delayTime, id).OnComplete(() => callback?.Invoke())
            : MeltShields(number, energyToAdd, delayTime, callback, won);
    }

    private Sequence FlyShield(int number, int shields, float delayTime, int id) =>
        _shields.Fly(number, number + id, delayTime, id == 1 ? TakeLight(0.7f) : null, () =>
        {
            _audio.PlaySound(Sounds.ShieldWon);
            _player.SetGuardValue(_player.Model.GuardAmount.CurrentValue + shields);
            if (id == 1)
            {
                _machine.ReelShade.Lift(DawnTime);
            }
        });

    private Sequence MeltShields(int number, int energyToAdd, float delayTime, Action? callback, long won)
    {
        // If no shield comes before it, the melting one appears in the middle.
        int stages = 2, count = number == 0 ? 1 : number + energyToAdd;
        var light = TakeLight(2).SetEase(Ease.QuadIn).SetDelay(0.1f);
        return _shields
            .Melt(number, count, delayTime, light, () => PlaySmokeEnergyAnimation(energyToAdd, Fill, won: won))
            .OnComplete(EndStage);

        void Fill()
        {
            _machine.ReelShade.Lift(DawnTime);
            EndStage();
        }

        void EndStage()
        {
            if (--stages == 0)
            {
                callback?.Invoke();
            }
        }
    }

    // Begins at the size that the light has by then.
    private Tween TakeLight(float seconds) => Motions.To(() => ShieldFx.Scale, 0, seconds, scale => ShieldFx.Scale = scale);

    private void Shake() =>
        Motions.Shake(ShakeTime, new Vector3(9, 16, 0), swing => _machine.Position = new Vector2(swing.X, swing.Y), _random, vibrato: 22)
            .OwnedBy(this);

    // The banner is nearly at its full size in a moment, and then grows on slowly.
    private static float Grow(float share)
    {
        const float Popped = BannerPops / BannerTime;
        return share < Popped ? 0.92f * Pop(share / Popped) : 0.92f + (0.08f * (share - Popped) / (1 - Popped));
    }

    private void Report(long energy)
    {
        if (energy > 0)
        {
            AnalyticsHelper.LogReceiveRewardGoodEvent(
                _analytics, energy, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.SlotSpinResult);
        }
        else if (energy < 0)
        {
            AnalyticsHelper.LogSpentGoodEvent(_analytics, energy, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.SlotSpinResult);
        }
    }
}
