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
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot;

namespace HoardQuest.Game.Village.Building;

/// <summary>The neighbours' welcome in a new village: a chest that opens by itself, with energy for the reels.</summary>
public sealed class NewLocationChestWindow : WindowExt<NewLocationChestWindow>
{
    private const float TimeToLook = 2;
    private const float VanishTime = 0.7f;
    private const float RaysTurn = 15;
    private const int CameraCheckMilliseconds = 100;

    private readonly int _energy;
    private readonly Picture _rays = new(Pictures.FxRays) { Place = (-410, 90, 1900, 1900) };
    private readonly Figure _chest = new(Figures.Chest1) { Place = (160, 700, 760, 760), Clip = "idle" };
    private readonly Node _words = new()
    {
        Anchor = Anchor.Stretch,
        Children =
        [
            new Picture(Pictures.WindowRibbon) { Place = (130, 250, 820, 186) },
            new Label(Texts.VillageNewTitle) { Font = Fonts.Title, Place = (300, 282, 480, 96) },
            new Label(Texts.VillageNewText) { Font = Fonts.SmallButton, Wraps = true, Place = (190, 470, 700, 170) },
        ],
    };

    [Inject] private readonly Container _container = null!;
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly ICameraMovementController _screenSwitcher = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    private Motion? _openRoutine;
    private bool _isOpening;

    /// <param name="energy">What has come with the village.</param>
    public NewLocationChestWindow(int energy)
    {
        _energy = energy;
        Children = [new Picture(Pictures.FxNight) { Anchor = Anchor.Stretch }, _rays, _chest, _words];
    }

    public override void Activate(bool immediately = false)
    {
        ActivatableState = ActivatableState.Active;
        Motions.To(0, 360, 360 / RaysTurn, turn => _rays.Rotation = -turn).SetEase(Ease.Linear).SetLoops(-1).OwnedBy(this);
        _openRoutine = Motions.Wait(TimeToLook, OpenChest).OwnedBy(this);
    }

    public override void Deactivate(bool immediately = false) => ActivatableState = ActivatableState.Inactive;

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick)
        {
            OpenChest();
        }
    }

    private void OpenChest()
    {
        if (_isOpening)
        {
            return;
        }

        _isOpening = true;
        _openRoutine?.Kill();
        _audioManager.PlaySound(Sounds.ChestOpening);
        _chest.Player.Heard += (what, _) =>
        {
            if (what == "end")
            {
                Vanish();
            }
        };
        _chest.Player.Play("open");
        _chest.Player.Queue("loop");
    }

    private void Vanish() =>
        Motions.To(1, 0, VanishTime, share => (_chest.Scale, Alpha) = (share, share)).OwnedBy(this).OnComplete(() => BringEnergy().Forget());

    private async Task BringEnergy()
    {
        _screenSwitcher.MoveToSectorByName(ChunksSettings.SlotGame);
        await AsyncHelper.WaitUntilAsync(() => !_screenSwitcher.IsInTransition, CameraCheckMilliseconds);
        _container.Resolve<ISlotGameController>().PlaySmokeEnergyAnimation(_energy, Leave);
    }

    private void Leave()
    {
        Close(immediately: true);
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishBonusFromNewVillage);
    }
}
