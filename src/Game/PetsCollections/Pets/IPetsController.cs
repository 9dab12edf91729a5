using HoardQuest.Game.Screens;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>The only one who changes the player's pets.</summary>
public interface IPetsController
{
    /// <summary>Gives a pet some of the experience in stock.</summary>
    Task<PetLesson> AddExpFromPetWindowFor(string id);

    /// <summary>Feeds a pet, from the stock or with the free meal; false if it got nothing.</summary>
    Task<bool> FeedThePet(string id, bool feedForFree);

    /// <summary>Takes over what a spin has brought the selected pet.</summary>
    void ConvertToPetDataFromSlotResponse(SlotMachineTurnResponse response);

    /// <summary>Takes this pet along.</summary>
    void Select(string id);

    /// <summary>The player has let the pet out, and the server knows it.</summary>
    void SetOpenAnimationIsPassed(string id);

    /// <summary>Says what moves the screens, which a window of pets holds still.</summary>
    void SetCameraMovementController(ICameraMovementController cameraMovementController);
}

/// <summary>Whether a pet has learnt something, whether it has reached a new level, and how far it was after that.</summary>
public readonly record struct PetLesson(bool IsSuccessful, bool LevelUp, PetProgress Progress);
