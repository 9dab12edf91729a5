using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.PetsCollections;
using R3;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>The room of the pets: the player looks at one after the other, cares for it and takes it along.</summary>
public sealed partial class PetWindow : WindowExt<PetWindow>
{
    private const float TimeChangePetAnimation = 0.5f;

    private readonly ICameraMovementController _screens;
    private readonly Node _room;
    private readonly PetPodium _podium = new();
    private readonly PetHeader _header = new();
    private readonly PetDescription _description = new() { Place = (90, 1322, 900, 214) };
    private readonly FadingPanel _panelBottom;
    private readonly FadingPanel _select;
    private readonly CagedPetCard _cagedCard = new();
    private readonly PetFeedButtonController _feedButton = new(feedFree: false) { Place = (90, 1570, 286, 210) };
    private readonly PetFeedButtonController _feedFreeButton = new(feedFree: true) { Place = (397, 1570, 286, 210) };
    private readonly PetExpButtonController _addExpButton = new() { Place = (704, 1570, 286, 210) };
    private readonly Button _previousPet;
    private readonly Button _nextPet;
    private readonly PetOpening _opening = new();
    private readonly FlyingIconContainerController _flyingIconsContainer = new();
    private readonly SerialDisposable _watchers = new();
    [Inject] private readonly ICloudsOverlayController _cloudsOverlayController = null!;
    [Inject] private readonly IVillageModel _villageModel = null!;
    [Inject] private readonly IPetsModel _petsModel = null!;
    [Inject] private readonly IPetsController _petsController = null!;
    [Inject] private readonly ICombinedCollectionsModel _collectionsModel = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly ITextTable _texts = null!;
    [Inject] private readonly IWindowEvents _windowEvents = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly Log _log = null!;
    private IPet? _currentPet;
    private bool _isPetTransaction;

    /// <param name="screens">Moves the screens, which stay where they are while this window is open.</param>
    public PetWindow(ICameraMovementController screens)
    {
        _screens = screens;
        Children =
        [
            _room = new Node
            {
                Anchor = Anchor.Stretch,
                Enabled = false,
                Children =
                [
                    new Picture(Pictures.PetRoom) { Anchor = Anchor.Stretch },
                    _podium,
                    _header,
                    _description,
                    _panelBottom = new FadingPanel { Anchor = Anchor.Stretch, Children = [_feedButton, _feedFreeButton, _addExpButton] },
                    _cagedCard,
                    _previousPet = new Button(Buttons.Round, new Picture(Pictures.IconArrow) { Place = (36, 34, 76, 76), IsFlipped = true })
                    {
                        Place = (30, 860, 148, 148),
                    },
                    _nextPet = new Button(Buttons.Round, new Picture(Pictures.IconArrow) { Place = (36, 34, 76, 76) })
                    {
                        Place = (902, 860, 148, 148),
                    },
                    _opening,
                    _select = new FadingPanel
                    {
                        Anchor = Anchor.Stretch,
                        Children =
                        [
                            SelectButton = new Button(Buttons.Green.Large() with { Unit = 0.85f }, Texts.ScreenPetsSelect)
                            {
                                Place = (280, 1792, 520, 116),
                            },
                        ],
                    },
                    CloseButton = new Button(Buttons.Close) { Place = (924, 30, 124, 124) },
                    _flyingIconsContainer,
                ],
            },
        ];
    }

    public Button SelectButton { get; }

    public Button CloseButton { get; }

    public Button PetOpenButton => _opening.PetOpenButton;

    public Button FeedButton => _feedButton;

    public Button AddExpButton => _addExpButton;

    public Button NextPet => _nextPet;

    public IPet? CurrentPet => _currentPet;

    /// <summary>What the pet can do.</summary>
    public Node Description => _description;

    private int NecessaryLevel => _settings.GetSettings<MechanicsUnlockSettings>().unlockPetCollectionsNecessaryLevel;

    private bool IsUnlocked => _villageModel.Level >= NecessaryLevel;

    public override void Activate(bool immediately = false)
    {
        if (this.IsInactive)
        {
            ActivatableState = ActivatableState.ToActive;
            Open().Forget();
        }
    }

    public override void Deactivate(bool immediately = false)
    {
        if (!this.IsInactiveOrDeactivated)
        {
            ActivatableState = ActivatableState.ToInactive;
            Leave(immediately).Forget();
        }
    }

    protected override void Created()
    {
        _previousPet.Clicked += () => Browse(-1);
        _nextPet.Clicked += () => Browse(1);
        CloseButton.Clicked += () =>
        {
            if (!_isPetTransaction)
            {
                Close();
            }
        };
        SelectButton.Clicked += OnSelectButton;
        _feedButton.Clicked += () => Feed(_feedButton, feedForFree: false).Forget();
        _feedFreeButton.Clicked += () => Feed(_feedFreeButton, feedForFree: true).Forget();
        _addExpButton.Clicked += () => Train().Forget();
        _petsModel.SelectedPetID.Subscribe(_ => ShowSelectButton()).AddTo(Lifetime);
        _windowEvents.Restored += CloseAfterAbsence;
    }

    protected override void Destroyed()
    {
        _windowEvents.Restored -= CloseAfterAbsence;
        _watchers.Dispose();
        _screens.SetLockTransaction(false);
        base.Destroyed();
    }

    private async Task Open()
    {
        _screens.SetLockTransaction(true);
        await _cloudsOverlayController.Show();
        if (!Exists)
        {
            return;
        }

        _room.Enabled = true;
        var first =
            _petsModel.Pets.FirstOrDefault(static pet => pet.PetStatus.CurrentValue != PetStatus.None && !pet.OpeningAnimationPassed)
            ?? _petsModel.SelectedPet
            ?? _petsModel.Pets[0];
        ChangePet(first, right: true);
        await Motions.Wait(TimeChangePetAnimation, static () => { }).OwnedBy(this);
        if (Exists)
        {
            ActivatableState = ActivatableState.Active;
            _log.Info("PetWindow is Activate");
            _cloudsOverlayController.Hide().Forget();
        }
    }

    private async Task Leave(bool immediately)
    {
        if (!immediately)
        {
            await _cloudsOverlayController.Show();
            _room.Enabled = false;
            await _cloudsOverlayController.Hide();
        }

        ActivatableState = ActivatableState.Inactive;
        _log.Info("PetWindow is Deactivate");
    }

    // After the game was minimised, the player is back at the screen behind this room.
    private void CloseAfterAbsence() => Close(immediately: true);
}
