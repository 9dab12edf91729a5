using HoardQuest.Protocol.PetsCollections;
using R3;

namespace HoardQuest.Game.PetsCollections;

/// <summary>The player's pets and what he has for them.</summary>
public interface IPetsModel
{
    IReadOnlyList<IPet> Pets { get; }

    IPet? SelectedPet { get; }

    /// <summary>Null while no pet goes with the player.</summary>
    ReadOnlyReactiveProperty<string?> SelectedPetID { get; }

    /// <summary>Portions of food.</summary>
    ReadOnlyReactiveProperty<int> CountFeed { get; }

    ReadOnlyReactiveProperty<int> CountBoosters { get; }

    /// <summary>From one free feeding to the next.</summary>
    TimeSpan FreeFeedDelayTime { get; }

    /// <summary>What a level needs and brings; null if there is no such level.</summary>
    PetsLevelSettings? GetPet(PetBonus bonus, int level);
}

public sealed class PetsModel : IPetsModel
{
    public List<Pet> Pets { get; } = [];

    public Pet? SelectedPet { get; private set; }

    public ReactiveProperty<string?> SelectedPetID { get; } = new(null, null);

    public ReactiveProperty<int> CountFeed { get; } = new(0, null);

    public ReactiveProperty<int> CountBoosters { get; } = new(0, null);

    public TimeSpan FreeFeedDelayTime { get; set; }

    public Dictionary<PetBonus, IReadOnlyList<PetsLevelSettings>> Levels { get; } = [];

    IReadOnlyList<IPet> IPetsModel.Pets => Pets;

    IPet? IPetsModel.SelectedPet => SelectedPet;

    ReadOnlyReactiveProperty<string?> IPetsModel.SelectedPetID => SelectedPetID;

    ReadOnlyReactiveProperty<int> IPetsModel.CountFeed => CountFeed;

    ReadOnlyReactiveProperty<int> IPetsModel.CountBoosters => CountBoosters;

    public PetsLevelSettings? GetPet(PetBonus bonus, int level) =>
        Levels.GetValueOrDefault(bonus)?.FirstOrDefault(settings => settings.level == level);

    public void Select(Pet? pet)
    {
        foreach (var other in Pets)
        {
            other.IsSelected = other == pet;
        }

        SelectedPet = pet;
        SelectedPetID.Value = pet?.ID;
    }
}
