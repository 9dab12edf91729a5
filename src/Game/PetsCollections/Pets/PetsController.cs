using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Storage;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.PetsCollections.Pets;

public sealed partial class PetsController(
    PetsModel model,
    IPlayerController player,
    Live<ICombinedCollectionsModel> collections,
    IRESTService restService,
    IFirestoreProvider documents,
    IWindowManager windowManager,
    FailureWindows failures,
    IPersistentManager persistentManager,
    IAnalyticsController analyticsController,
    ISyncDataManager syncDataManager,
    IWindowEvents windowEvents,
    ShopEntrance shop,
    GameLoop loop,
    Log log) : IPetsController, IDisposable
{
    private readonly CompositeDisposable _disposables = [];

    // A choice that overtakes an earlier one would be undone by it.
    private readonly OneByOne _choices = new();
    private ICameraMovementController? _cameraMovementController;
    private string? _lastPetIdSelected;

    /// <summary>Takes over what the server says when the game has just been loaded.</summary>
    public void Initialization(PetsModelResponse petModelResponse)
    {
        model.FreeFeedDelayTime = TimeSpan.FromSeconds(petModelResponse.freeFeedDelaySeconds);
        model.SetCountFeed(petModelResponse.food);
        model.SetCountBoosters(petModelResponse.expBooster);
        FollowSupplies();
        (model.Levels[PetBonus.Raid], model.Levels[PetBonus.Attack], model.Levels[PetBonus.Defense]) =
            (petModelResponse.raidPetsLevels, petModelResponse.attackPetsLevels, petModelResponse.defencePetsLevels);
        model.Pets.AddRange(
            from pet in petModelResponse.pets
            join settings in PetsSettings.Pets on pet.name equals settings.Id
            select new Pet(settings, pet, persistentManager, analyticsController));
        if (model.Pets.Find(static pet => pet.IsSelected) is { } selected)
        {
            _lastPetIdSelected = selected.ID;
            Apply(selected);
        }

        CountDown();
        collections.Value.OnReceivedReward.Subscribe(OnCollectionRewardReceived).AddTo(_disposables);
    }

    public void ConvertToPetDataFromSlotResponse(SlotMachineTurnResponse response)
    {
        var turn = response.slotMachineTurn;
        model.ShowExperience(turn.petLevel, turn.petExp, turn.petNeedExp);
    }

    public void SetCameraMovementController(ICameraMovementController cameraMovementController) =>
        _cameraMovementController = cameraMovementController;

    public void Select(string id)
    {
        if (id != _lastPetIdSelected && model.Pets.Find(pet => pet.ID == id) is { } pet)
        {
            persistentManager.Persist(new PetSelectEventPersistent { PetType = pet.Bonus }, asPlayerPrefs: true);
            Ask(pet, new PetSelectRequest(id)).Forget();
        }
    }

    public void SetOpenAnimationIsPassed(string id)
    {
        if (model.Pets.Find(pet => pet.ID == id) is not { } pet)
        {
            log.Error("Unknown error");
            return;
        }

        pet.SetOpeningAnimationPassed(true);
        if (pet == model.SelectedPet)
        {
            Repeat();
        }
    }

    public void Dispose() => _disposables.Dispose();

    // Meals, lessons, purchases and prizes can change the supplies at the same time, and their responses come in any order. The changes of
    // the player's document come in the right one.
    private void FollowSupplies()
    {
        var document = new SerialDisposable().AddTo(_disposables);
        restService.UserId.DistinctUntilChanged()
            .Subscribe(user => document.Disposable = string.IsNullOrEmpty(user)
                ? null
                : documents.DefaultInstance.Listen<SyncPlayerModel>(SyncPlayerModel.PathOf(user), TakeOver))
            .AddTo(_disposables);
    }

    private void TakeOver(SyncPlayerModel? balances)
    {
        if (balances is { food: { } food, experience: { } experience })
        {
            model.SetCountFeed(food);
            model.SetCountBoosters(experience);
        }
    }

    private async Task Ask(Pet pet, PetSelectRequest request)
    {
        _lastPetIdSelected = pet.ID;
        if (await _choices.Do(() => restService.Get(request)) is { successful: true } response)
        {
            StayAwake(pet, response.awakenAt, response.remainingActivationTime);
            Apply(pet);
            return;
        }

        log.Error("PetsSelectResponse: something went wrong.");
        if (_lastPetIdSelected != pet.ID)
        {
            // A second try would undo what the player has chosen since.
            return;
        }

        // The selection stays as it was, and the player may choose this pet again.
        _lastPetIdSelected = model.SelectedPet?.ID;
        Repeat();

        // Meanwhile another player may have signed in, who gets a new controller.
        if (!_disposables.IsDisposed && await failures.OfferRetry())
        {
            await Ask(pet, request);
        }
    }

    private void Apply(Pet pet)
    {
        model.Select(pet);
        RemainingActivationTimeDecrement(0);
    }

    // Lets everyone who shows the selected pet look again.
    private void Repeat()
    {
        model.SelectedPetID.ForceNotify();
        model.SelectedPetStatus.ForceNotify();
    }

    /// <summary>
    /// Gives the player a pet that a complete collection pays, and opens the room where it waits in its cage. Further rewards wait until
    /// the room is closed.
    /// </summary>
    private async Task OnCollectionRewardReceived(CollectionDataRewardParameters reward)
    {
        if (reward.type != CollectionDataRewardType.UnlockPet || reward.value.Length == 0)
        {
            return;
        }

        // The reward names the pet by its id, or by what the pet is good at.
        var pet = model.Pets.Find(pet => pet.ID == reward.value)
            ?? model.Pets.First(pet => pet.Bonus == Enum.Parse<PetBonus>(reward.value, ignoreCase: true));
        if (pet.PetStatus.Value != PetStatus.None)
        {
            return;
        }

        pet.PetStatus.Value = PetStatus.Inactive;
        if (pet == model.SelectedPet)
        {
            model.SelectedPetStatus.Value = PetStatus.Inactive;
        }

        if (_cameraMovementController is { } camera)
        {
            // The next reward has to wait until the window is gone, or it would begin behind the window's clouds.
            await windowManager.Show(new PetWindow(camera)).Gone();
        }
    }
}
