using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>
/// Shows the player their new village. Then a chest falls from the sky and opens by itself, and its energy comes along to the reels.
/// </summary>
public sealed class NewLocationChestWindow : WindowExt<NewLocationChestWindow>
{
    private const float TimeForVillage = 2;
    private const float TimeForChest = 2;
    private const float SignTime = 0.45f;
    private const float ChestFalls = 0.25f;
    private const float ChestLandsAt = 0.4f;
    private const float SumAfter = 0.3f;
    private const float TimeToRead = 1.15f;
    private const float VanishTime = 0.7f;
    private const float SumDepth = 1515;
    private const float SumRises = 565;
    private const float NightStays = 0.5f;
    private const float NightEnds = 0.4f;
    private const int CheckMilliseconds = 50;

    private readonly int _energy;
    private readonly PrizeNight _night = new(Glory.Gift, 1040);
    private readonly GiftChest _chest = new() { Place = (160, 700, 760, 760) };
    private readonly EnergySwarm _swarm = new();
    private readonly SumPlate _sum;
    private readonly Node _sign;

    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly ICameraMovementController _screenSwitcher = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly LoaderScreenManager _overlay = null!;
    [Inject] private readonly Stage _stage = null!;
    private PlayerPanel? _counters;
    private VillageBuildingUIView? _controls;
    private Motion? _next;

    /// <param name="village">What the village is called.</param>
    /// <param name="energy">How much is in the chest.</param>
    public NewLocationChestWindow(TextKey village, int energy)
    {
        _energy = energy;
        _sum = new SumPlate(Pictures.IconEnergy, energy) { Place = (540, SumDepth, 0, 0) };
        _sign = new Node
        {
            Place = (130, 236, 820, 186),
            Children =
            [
                new Picture(Pictures.WindowSign) { Anchor = Anchor.Stretch, Unit = 1.094f },
                new Label(village) { Font = Fonts.Title, FontSize = 72, Place = (130, 34, 560, 96) },
            ],
        };
        Children = [_night, _chest, _swarm, _sum, _sign];
    }

    public override void Activate(bool immediately = false)
    {
        ActivatableState = ActivatableState.Active;
        _counters = _stage.Find<PlayerPanel>();
        _counters?.RiseAbove((Order ?? 0) + 1, withEnergy: false);
        _controls = _stage.Find<VillageBuildingUIView>();
        _controls?.Visible = false;
        _sign.Alpha = _chest.Alpha = _night.Alpha = 0;
        Welcome().Forget();
    }

    public override void Deactivate(bool immediately = false)
    {
        // The player gets the energy even if the window closes before the drops have sunk.
        FillTray();
        ActivatableState = ActivatableState.Inactive;
    }

    protected override void Destroyed()
    {
        _counters?.SinkBack();
        _controls?.Visible = true;
        base.Destroyed();
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick)
        {
            _next?.Complete();
        }
    }

    // The player comes here through clouds, and is welcomed when they have parted.
    private async Task Welcome()
    {
        await AsyncHelper.WaitUntilAsync(() => !_overlay.IsLocked && _overlay.Current is null, CheckMilliseconds);
        if (!Exists)
        {
            return;
        }

        _audioManager.PlaySound(Sounds.VillageArrival);
        _ = Motions.To(900, 0, SignTime, height => (_sign.Position, _sign.Alpha) = (new Vector2(540, height - 329), 1))
            .SetEase(Ease.BackOut).OwnedBy(this);
        _next = Motions.Wait(TimeForVillage, BringChest).OwnedBy(this);
    }

    private void BringChest()
    {
        _night.Fall();
        _ = Motions.To(1400, 0, ChestFalls, height => (_chest.Position, _chest.Alpha) = (new Vector2(540, height - 1080), 1))
            .SetEase(Ease.QuadIn).SetDelay(ChestLandsAt - ChestFalls).OwnedBy(this).OnComplete(LandChest);
    }

    // Only now may a click open it: landing would shut it again.
    private void LandChest()
    {
        _chest.Land();
        _next = Motions.Wait(TimeForChest - ChestLandsAt, OpenChest).OwnedBy(this);
    }

    private void OpenChest()
    {
        _audioManager.PlaySound(Sounds.ChestOpening);
        _chest.Open(() =>
        {
            _swarm.FlyOut();
            Motions.Sequence()
                .Wait(SumAfter)
                .Call(() => _sum.Pop())
                .Wait(TimeToRead)
                .Call(() => _screenSwitcher.MoveToSectorByName(ChunksSettings.SlotGame))
                .Append(_chest.ScaleTo(0, VanishTime, from: 1).SetEase(Ease.BackIn))
                .Join(_sign.FadeTo(0, VanishTime, from: 1))
                .Join(Motions.To(0, SumRises, VanishTime, way => _sum.Y = way - SumDepth).SetEase(Ease.SineInOut))
                .Wait(NightStays)
                .Call(ShowReels)
                .Wait(NightEnds)
                .OwnedBy(this).OnComplete(() => _swarm.Sink(_sum, FillTray, Leave));
        });
    }

    // It stays dark while the screens glide to the slot machine.
    private void ShowReels() => _night.Lift(NightEnds);

    private void FillTray() => _sync.SyncAll();

    private void Leave()
    {
        Close(immediately: true);
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishBonusFromNewVillage);
    }
}
