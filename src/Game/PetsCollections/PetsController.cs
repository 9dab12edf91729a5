using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.PetsCollections;

/// <summary>The only one who changes the player's pets.</summary>
public interface IPetsController
{
    /// <summary>Takes over what a spin has brought the selected pet.</summary>
    void ConvertToPetDataFromSlotResponse(SlotMachineTurnResponse response);

    /// <summary>Sets how many portions of food there are.</summary>
    void SetFood(int value);

    void SetBoostExperience(int value);
}

public sealed class PetsController(PetsModel model) : IPetsController
{
    /// <summary>Takes over what the server says when the game has just been loaded.</summary>
    public void Initialization(PetsModelResponse petModelResponse)
    {
        model.FreeFeedDelayTime = TimeSpan.FromSeconds(petModelResponse.freeFeedDelaySeconds);
        SetFood(petModelResponse.food);
        SetBoostExperience(petModelResponse.expBooster);
        (model.Levels[PetBonus.Raid], model.Levels[PetBonus.Attack], model.Levels[PetBonus.Defense]) =
            (petModelResponse.raidPetsLevels, petModelResponse.attackPetsLevels, petModelResponse.defencePetsLevels);
        model.Pets.AddRange(
            from pet in petModelResponse.pets
            join settings in PetsSettings.Pets on pet.name equals settings.Id
            select new Pet(settings, pet));
        model.Select(model.Pets.Find(static pet => pet.IsSelected));
    }

    public void ConvertToPetDataFromSlotResponse(SlotMachineTurnResponse response)
    {
        var turn = response.slotMachineTurn;
        if (model.SelectedPet is { } pet)
        {
            (pet.Experience.Value, pet.NeedExperience.Value, pet.Level.Value) = (turn.petExp, turn.petNeedExp, turn.petLevel);
        }

        SetBoostExperience(turn.petBoosters);
    }

    public void SetFood(int value) => model.CountFeed.Value = value;

    public void SetBoostExperience(int value) => model.CountBoosters.Value = value;
}
