using HoardQuest.Game.Screens;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>Makes all changes to the player's pets.</summary>
public interface IPetsController
{
    /// <summary>Gives a pet some of the experience in stock.</summary>
    Task<PetLesson> AddExpFromPetWindowFor(string id);

    /// <summary>Feeds a pet, from the stock or with the free meal; false if it got nothing.</summary>
    Task<bool> FeedThePet(string id, bool feedForFree);

    /// <summary>Takes over what a spin has brought the selected pet.</summary>
    void ConvertToPetDataFromSlotResponse(SlotMachineTurnResponse response);

    /// <summary>Makes this the pet that goes along with the player.</summary>
    void Select(string id);

    /// <summary>Called when the player has let the pet out of its cage, and the server knows it.</summary>
    void SetOpenAnimationIsPassed(string id);

    /// <summary>Sets the controller of the screens, which a pet window locks while it is open.</summary>
    void SetCameraMovementController(ICameraMovementController cameraMovementController);
}

/// <summary>Whether a pet has learnt something, whether it has reached a new level, and how far it was after that.</summary>
public readonly record struct PetLesson(bool IsSuccessful, bool LevelUp, PetProgress Progress);
