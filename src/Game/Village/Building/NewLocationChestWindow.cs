/*
 * Plays one scene from start to end. Activate starts Welcome, which waits for the loading screen
 * to go, drops the sign in and sets a timer; the timer runs OpenChest, which plays the chest and
 * then hands Leave to the slot game's energy animation as the callback that closes the window. A
 * press only cuts the timer short. What Activate changes outside the window, the player panel and
 * the building controls, is put back in Destroyed.
 */
using HoardQuest.Engine.Figures;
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
using HoardQuest.Game.Slot;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>
/// Welcomes the player to their new village, with a chest that opens by itself or at a press. Its energy streams into the reels.
/// </summary>
public sealed class NewLocationChestWindow : WindowExt<NewLocationChestWindow>
{
    private const float TimeForVillage = 2;
    private const float SignTime = 0.45f;
    private const float RiseTime = 0.35f;
    private const float SizeOnGround = 0.42f;
    private const float VanishTime = 0.7f;
    private const float NightEnds = 0.4f;
    private const int CheckMilliseconds = 100;

    // Until it opens, the chest stands before the village, which the player sees for the first time.
    private static readonly Vector2 OnGround = new(540, -1640);
    /// <summary>
    /// Y grows upwards from the top left corner, so the chest rises by 1640 - 1080 = 560 units.
    /// </summary>
    private static readonly Vector2 InTheMiddle = new(540, -1080);

    private readonly PrizeNight _night = new(Glory.Gift, 1040);
    private readonly Figure _chest = new(Figures.Chest1)
    {
        Size = new Vector2(760), Anchor = Anchor.TopLeft, Position = OnGround, Scale = SizeOnGround, Clip = "idle",
    };

    private readonly SumPlate _sum;
    private readonly Node _sign;

    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly ICameraMovementController _screenSwitcher = null!;
    [Inject] private readonly Live<ISlotGameController> _slotGameController = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly LoaderScreenManager _loaderScreen = null!;
    [Inject] private readonly Stage _stage = null!;
    private IDisposable? _hold;
    private VillageBuildingUIView? _controls;
    private Motion? _opening;

    /// <param name="village">What the village is called.</param>
    /// <param name="energy">How much is in the chest.</param>
    public NewLocationChestWindow(TextKey village, int energy)
    {
        _sum = new SumPlate(Pictures.IconEnergy, energy) { Place = (540, 1515, 0, 0) };
        _sign = new Node
        {
            Place = (130, 236, 820, 186),
            Children =
            [
                new Picture(Pictures.WindowSign) { Anchor = Anchor.Stretch, Unit = 1.094f },
                new Label(village) { Font = Fonts.Title, FontSize = 72, Place = (130, 34, 560, 96) },
            ],
        };
        Children = [_night, _chest, _sum, _sign];
    }

    public override void Activate(bool immediately = false)
    {
        ActivatableState = ActivatableState.Active;
        // The panel is lifted one above this window's order, a missing order counting as 0, until
        // _hold is disposed.
        _hold = _stage.Find<PlayerPanel>()?.RiseAbove((Order ?? 0) + 1, withEnergy: false);
        _controls = _stage.Find<VillageBuildingUIView>();
        _controls?.Visible = false;
        // The sign stays unseen until the first step of its motion in Welcome sets its alpha to 1.
        _sign.Alpha = _night.Alpha = 0;
        Welcome().Forget();
    }

    public override void Deactivate(bool immediately = false)
    {
        // The player gets the energy even if the window closes before it has streamed into the reels.
        _sync.SyncAll();
        ActivatableState = ActivatableState.Inactive;
    }

    protected override void Destroyed()
    {
        // Both fields are null if Activate hasn't run or the stage had no such node.
        _hold?.Dispose();
        _controls?.Visible = true;
        base.Destroyed();
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick)
        {
            // Ends the wait early, so that OpenChest runs now. Until Welcome has set the timer,
            // _opening is null and a press does nothing.
            _opening?.Complete();
        }
    }

    // The player comes here through clouds, and is welcomed when they have parted.
    private async Task Welcome()
    {
        await AsyncHelper.WaitUntilAsync(() => !_loaderScreen.IsLocked && _loaderScreen.Current is null, CheckMilliseconds);
        if (!Exists)
        {
            return;
        }

        _audioManager.PlaySound(Sounds.VillageArrival);
        // The height runs from 900 to 0, so the sign drops from y = 571, above the top edge, to
        // -329, the middle of its place (236 + 186 / 2).
        _ = Motions.To(900, 0, SignTime, height => (_sign.Position, _sign.Alpha) = (new Vector2(540, height - 329), 1))
            .SetEase(Ease.BackOut).OwnedBy(this);
        _opening = Motions.Wait(TimeForVillage, () => OpenChest().Forget()).OwnedBy(this);
    }

    private async Task OpenChest()
    {
        _audioManager.PlaySound(Sounds.ChestOpening);
        _night.Fall();
        // The handler is added before the clip starts, so that the sum pops at the moment the clip
        // itself reports "open".
        _chest.Player.Heard += (what, _) =>
        {
            if (what == "open")
            {
                _sum.Pop();
            }
        };
        _ = Motions.To(OnGround, InTheMiddle, RiseTime, place => _chest.Position = place).OwnedBy(this);
        _ = _chest.ScaleTo(1, RiseTime).OwnedBy(this);
        _chest.Player.Play("open");
        _chest.Player.Queue("loop");
        // The queued loop begins when the opening clip is over, so no length has to be kept here.
        // The check of Exists ends the wait for a destroyed window, whose clips may never get that
        // far.
        await AsyncHelper.WaitUntilAsync(() => !Exists || _chest.Player.ClipOn(0) == "loop", CheckMilliseconds);
        _ = _sign.FadeTo(0, VanishTime, from: 1).OwnedBy(this);
        _ = _chest.FadeTo(0, VanishTime, from: 1).OwnedBy(this);
        // The two fades take as long as this motion, so awaiting it alone covers all three.
        await _chest.ScaleTo(0, VanishTime, from: 1).OwnedBy(this);
        if (!Exists)
        {
            return;
        }

        _night.Lift(NightEnds);
        _ = _sum.FadeTo(0, NightEnds, from: 1).OwnedBy(this);
        // The camera is sent to the reels before the energy starts to stream there.
        _screenSwitcher.MoveToSectorByName(ChunksSettings.SlotGame);
        // The energy has been reported to analytics as the chest's.
        _slotGameController.Value.PlaySmokeEnergyAnimation(0, Leave);
    }

    private void Leave()
    {
        Close(immediately: true);
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishBonusFromNewVillage);
    }
}
