/*
 * Builds the room of the pets and runs it from opening to closing. Activate starts Open, which
 * locks the screens behind, draws clouds over the scene, lets Furnish bring in the first pet and
 * lifts the clouds; Deactivate starts Leave. A change of pet runs through ChangePet, the podium's
 * slide with Show in its middle, and Arrive, and IsPetTransaction is set throughout. Show records
 * CurrentPet, and ShowPanels picks header, card, care and select button from the state of pet and
 * village. Nobody awaits Open, so it and Furnish check Exists after their waits.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Localisation;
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
public sealed class PetWindow : WindowExt<PetWindow>
{
    /// <summary>
    /// Seconds for a whole change, half for the old pet and half for the new.
    /// </summary>
    private const float TimeChangePetAnimation = 0.5f;

    private readonly ICameraMovementController _screens;
    /// <summary>
    /// Holds all the content and stays disabled until Furnish runs behind the clouds.
    /// </summary>
    private readonly Node _room;
    private readonly PetPodium _podium = new();
    private readonly PetHeader _header = new();
    private readonly PetDescription _description = new() { Place = (90, 1322, 900, 214) };
    private readonly PetCare _care;
    private readonly FadingPanel _select;
    private readonly CagedPetCard _cagedCard = new();
    private readonly Button _previousPet;
    private readonly Button _nextPet;
    private readonly PetOpening _opening = new();
    private readonly FastSwipe _swipe = new();
    /// <summary>
    /// Holds the status subscription for the present pet; putting in the next one disposes it.
    /// </summary>
    private readonly SerialDisposable _watchers = new();
    [Inject] private readonly ICloudsOverlayController _cloudsOverlayController = null!;
    [Inject] private readonly IVillageModel _villageModel = null!;
    [Inject] private readonly IPetsModel _petsModel = null!;
    [Inject] private readonly IPetsController _petsController = null!;
    [Inject] private readonly ICombinedCollectionsModel _collectionsModel = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly ITextTable _texts = null!;
    [Inject] private readonly IWindowEvents _windowEvents = null!;
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly Log _log = null!;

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
                    _care = new PetCare(this, _podium, _header, _description),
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
                    CloseButton = new Button(Buttons.Close.Silent()) { Place = (924, 30, 124, 124) },
                    _care.FlyingIcons,
                ],
            },
        ];
    }

    public Button SelectButton { get; }

    public Button CloseButton { get; }

    public Button PetOpenButton => _opening.PetOpenButton;

    public Button FeedButton => _care.FeedButton;

    public Button AddExpButton => _care.AddExpButton;

    public Button NextPet => _nextPet;

    /// <summary>
    /// Null until the first slide reaches its middle and Show runs.
    /// </summary>
    public IPet? CurrentPet { get; private set; }

    /// <summary>Whether a pet comes in or is greeted. The player can do nothing else meanwhile.</summary>
    public bool IsPetTransaction { get; private set; }

    /// <summary>Whether a new pet waits to be let out of its cage and greeted.</summary>
    public bool IsGreeting { get; private set; }

    /// <summary>What the pet can do.</summary>
    public Node Description => _description;

    /// <summary>Whether the player's village is one where pets can be cared for.</summary>
    public bool IsUnlocked => _villageModel.Level >= NecessaryLevel;

    private int NecessaryLevel => _settings.GetSettings<MechanicsUnlockSettings>().unlockPetCollectionsNecessaryLevel;

    public override void Activate(bool immediately = false)
    {
        // The state leaves inactive before Open starts, so a second call does nothing. The clouds
        // are drawn whether or not immediately is set.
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
            // Refused while a pet comes in or is greeted. The button's style is silent and the
            // sound is played here, so a refused click makes no false promise.
            if (!IsPetTransaction)
            {
                _audioManager.PlaySound(Sounds.ButtonOnclick);
                Close();
            }
        };
        SelectButton.Clicked += OnSelectButton;
        // A new choice decides anew whether the button is needed for the pet on show. The
        // subscription ends with the window's Lifetime.
        _petsModel.SelectedPetID.Subscribe(_ => ShowSelectButton()).AddTo(Lifetime);
        // Destroyed takes this handler off again; otherwise the event would go on calling a window
        // that is gone.
        _windowEvents.Restored += CloseAfterAbsence;
    }

    // A swipe counts as a tap on the arrow that shows the same pet.
    protected override void Touched(in TouchEvent touch)
    {
        int way = _swipe.Follow(touch);
        // A negative result brings the next pet, a positive one the previous, and 0 means no
        // swipe. At the end of the row the arrow is disabled and fails the pattern, so nothing is
        // clicked.
        if (way != 0 && !IsPetTransaction && (way < 0 ? _nextPet : _previousPet) is { Enabled: true } arrow)
        {
            arrow.Click();
        }
    }

    protected override void Destroyed()
    {
        _windowEvents.Restored -= CloseAfterAbsence;
        _watchers.Dispose();
        // Lifts the lock that Open set. It stands here and not in Leave, so the screens are also
        // released when the window goes without being closed.
        _screens.SetLockTransaction(false);
        base.Destroyed();
    }

    private async Task Open()
    {
        // Set before the first wait, so the screens are already locked while the clouds draw in.
        _screens.SetLockTransaction(true);
        await _cloudsOverlayController.Show();
        // Furnish returns only after waiting out the first slide, so the clouds lift on a pet that
        // has come to its place.
        if (Exists)
        {
            await Furnish();
        }

        // If the window has gone with its scene meanwhile, nobody else would lift these clouds.
        _cloudsOverlayController.Hide().Forget();
    }

    private async Task Furnish()
    {
        _room.Enabled = true;
        // A pet waiting to be let out comes first, then the chosen one, then the head of the list,
        // which must not be empty. If A is chosen and has been greeted while B is unlocked but not
        // greeted, the room opens with B.
        var first =
            _petsModel.Pets.FirstOrDefault(static pet => pet.PetStatus.CurrentValue != PetStatus.None && !pet.OpeningAnimationPassed)
            ?? _petsModel.SelectedPet
            ?? _petsModel.Pets[0];
        _audioManager.PlaySound(Sounds.ButtonOnclick);
        ChangePet(first, right: true);
        await Motions.Wait(TimeChangePetAnimation).OwnedBy(this);
        if (Exists)
        {
            ActivatableState = ActivatableState.Active;
            _log.Info("PetWindow is Activate");
        }
    }

    private async Task Leave(bool immediately)
    {
        // The room is switched off behind the clouds, so the player doesn't see it vanish. An
        // immediate close has nothing to wait for, so the state is Inactive by the time Deactivate
        // returns.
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

    private void Browse(int step)
    {
        var pets = _petsModel.Pets;
        // A pet that isn't found counts as index 0, the default of the pair. So before anything is
        // shown, a step of 1 asks for index 1, and a step of -1 falls out of range.
        int next = pets.Index().FirstOrDefault(pet => pet.Item == CurrentPet).Index + step;
        if (IsUnlocked && next >= 0 && next < pets.Count)
        {
            ChangePet(pets[next], right: step > 0);
        }
    }

    private void ChangePet(IPet pet, bool right)
    {
        // Arrows and swipes both end up here. A change begun during another would swap the pet in
        // the middle of a slide or a greeting.
        if (IsPetTransaction)
        {
            return;
        }

        IsPetTransaction = true;
        // Show runs while the podium is out of sight, Arrive once the new pet has come to rest.
        // The podium takes a plain callback and can't await the greeting, hence Forget.
        _podium.Change(() => Show(pet), right, TimeChangePetAnimation, () => Arrive(pet).Forget());
    }

    private async Task Arrive(IPet pet)
    {
        // A status of None means that the pet is still locked. Such a pet isn't greeted, and
        // neither is a waiting one while the village is too early; both stay behind the card.
        if (IsUnlocked && !pet.OpeningAnimationPassed && pet.PetStatus.CurrentValue != PetStatus.None)
        {
            IsGreeting = true;
            LetCare(false);
            await _opening.OpenNewPet(pet, _podium, SelectButton, () => ShowPanels(pet));
            // Lowered before ShowHunger, which holds the cloud back during a greeting. The call
            // below catches up on a status that changed meanwhile.
            IsGreeting = false;
            LetCare(true);
            ShowHunger(pet);
        }

        // Comes last, so that changing pets and closing stay barred through the whole greeting.
        IsPetTransaction = false;
    }

    /// <summary>
    /// The fade only shows the lock on the arrows and CloseButton; ChangePet and the handler of
    /// CloseButton enforce it through IsPetTransaction.
    /// </summary>
    private void LetCare(bool isPossible)
    {
        _care.Interactable = isPossible;

        // The player can't leave a new pet before greeting it, either.
        foreach (var way in (Button[])[_previousPet, _nextPet, CloseButton])
        {
            way.FadeTo(isPossible ? 1 : 0, 0.3f).OwnedBy(this);
        }
    }

    private void Show(IPet pet)
    {
        // Set first, because ShowPanels leads to ShowSelectButton, which reads it.
        CurrentPet = pet;
        _log.Info("Current pet: " + pet.Name.Key);
        int index = _petsModel.Pets.Index().First(other => other.Item == pet).Index;
        // Of 3 pets, the first has only the next arrow, the second both and the third only the
        // previous one. Until the village is far enough, neither is enabled.
        _previousPet.Enabled = IsUnlocked && index > 0;
        _nextPet.Enabled = IsUnlocked && index < _petsModel.Pets.Count - 1;
        _podium.Show(pet);
        _care.Follow(pet);
        // Subscribing passes on the current status at once, so the cloud is right from the start
        // and not only after the next change.
        _watchers.Disposable = pet.PetStatus.Subscribe(_ => ShowHunger(pet));
        ShowPanels(pet);
    }

    /// <summary>
    /// Runs from Show, and once more from OpenNewPet when the cage opens: OpeningAnimationPassed
    /// then brings in the header, the care panel and the select button.
    /// </summary>
    private void ShowPanels(IPet pet)
    {
        // A pet that waits in its cage doesn't tell its name yet, not even while the header fades.
        bool isIntroduced = pet.OpeningAnimationPassed || !IsUnlocked;
        if (isIntroduced)
        {
            // Left out for a waiting pet, so the header fades with what it showed before.
            _header.Show(pet);
            _header.PanelLevelAndExp.Enabled = IsUnlocked;
        }

        _header.IsShown = isIntroduced;
        ShowSelectButton();
        bool isLocked = pet.PetStatus.CurrentValue == PetStatus.None;

        // The card covers the description.
        _cagedCard.IsShown = isLocked || !IsUnlocked;
        _care.IsShown = pet.OpeningAnimationPassed && IsUnlocked;
        if (!IsUnlocked)
        {
            // Levels are one less than the villages players count. At level 2 with level 4 needed,
            // the card gets 3 and 5.
            _cagedCard.Show(pet, _villageModel.Level + 1, NecessaryLevel + 1);
        }
        else if (isLocked && AlbumOf(pet) is { } album)
        {
            _cagedCard.Show(pet, album, new Translated(_texts, album.Title));
        }
    }

    /// <summary>
    /// Finds the first album with a reward that unlocks this pet, matched by ID; null if there is
    /// none.
    /// </summary>
    private CombinedCollectionModel? AlbumOf(IPet pet) => _collectionsModel.Collections.Values.FirstOrDefault(collection =>
        collection.Rewards.Any(reward => reward.type == CollectionDataRewardType.UnlockPet && reward.value == pet.ID));

    // A new pet is greeted with this button, even if it has been the chosen one all along.
    private void ShowSelectButton() =>
        _select.IsShown = IsUnlocked && CurrentPet is { OpeningAnimationPassed: true } pet && (IsGreeting || !pet.IsSelected);

    /// <summary>
    /// A remaining time of exactly 0 counts as hungry. A pet in its cage gets no cloud, whatever
    /// its time.
    /// </summary>
    private void ShowHunger(IPet pet) =>
        _podium.LabelInCloud.IsShown = !IsGreeting && pet.IsOpen && pet.RemainingActivationTime.CurrentValue <= 0;

    private void OnSelectButton()
    {
        if (CurrentPet is { } pet)
        {
            _petsController.Select(pet.ID);
            // Hidden after Select and not before: a change of the selected pet runs
            // ShowSelectButton, which would show the button again during a greeting. The same
            // click also ends that greeting through the handler added by OpenNewPet.
            _select.IsShown = false;
        }
    }
}
