/*
 * Holds the player's pets, the figures of the selected one and the two supplies as reactive
 * properties. PetsController writes through PetsModel, while IPetsModel gives readers the same
 * objects without setters. Select copies a pet's figures into the SelectedPet properties, so a
 * later change of that pet has to be written to them as well, for experience through
 * ShowExperience. SetCountFeed and SetCountBoosters also save a new count and report it to
 * analytics.
 */
using HoardQuest.Engine.Text;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Storage;
using HoardQuest.Protocol.PetsCollections;
using R3;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>The player's pets, and the food and boosters for them.</summary>
public interface IPetsModel
{
    IReadOnlyList<IPet> Pets { get; }

    /// <summary>
    /// Null until the first call of Select, which replaces it but never clears it.
    /// </summary>
    IPet? SelectedPet { get; }

    /// <summary>Null while no pet goes with the player.</summary>
    ReadOnlyReactiveProperty<string?> SelectedPetID { get; }

    ReadOnlyReactiveProperty<TextKey?> SelectedPetName { get; }

    ReadOnlyReactiveProperty<PetBonus> SelectedPetBonus { get; }

    ReadOnlyReactiveProperty<int> SelectedPetLevel { get; }

    ReadOnlyReactiveProperty<long> SelectedPetExperience { get; }

    ReadOnlyReactiveProperty<long> SelectedPetNeedExperience { get; }

    ReadOnlyReactiveProperty<TimeSpan> SelectedPetRemainingActivationTime { get; }

    ReadOnlyReactiveProperty<PetStatus> SelectedPetStatus { get; }

    /// <summary>Portions of food.</summary>
    ReadOnlyReactiveProperty<int> CountFeed { get; }

    /// <summary>From one free feeding to the next.</summary>
    TimeSpan FreeFeedDelayTime { get; }

    ReadOnlyReactiveProperty<int> CountBoosters { get; }

    /// <summary>What a level needs and brings; null if there is no such level.</summary>
    PetsLevelSettings? GetPet(PetBonus bonus, int level);
}

public sealed class PetsModel(IPersistentManager persistentManager, IAnalyticsController analyticsController) : IPetsModel
{
    /// <summary>
    /// Kept private so that a new count has to pass SetCountFeed, with its cap and its saving.
    /// </summary>
    private readonly AlwaysNotifying<int> _countFeed = new(0);
    private readonly AlwaysNotifying<int> _countBoosters = new(0);

    public List<Pet> Pets { get; } = [];

    public Pet? SelectedPet { get; private set; }

    public ReactiveProperty<string?> SelectedPetID { get; } = new AlwaysNotifying<string?>(null);

    public ReactiveProperty<TextKey?> SelectedPetName { get; } = new AlwaysNotifying<TextKey?>(null);

    /// <summary>
    /// Raid is only the starting value; while SelectedPet is null it says nothing about a pet.
    /// </summary>
    public ReactiveProperty<PetBonus> SelectedPetBonus { get; } = new AlwaysNotifying<PetBonus>(PetBonus.Raid);

    public ReactiveProperty<int> SelectedPetLevel { get; } = new AlwaysNotifying<int>(0);

    public ReactiveProperty<long> SelectedPetExperience { get; } = new AlwaysNotifying<long>(0);

    public ReactiveProperty<long> SelectedPetNeedExperience { get; } = new AlwaysNotifying<long>(0);

    public ReactiveProperty<TimeSpan> SelectedPetRemainingActivationTime { get; } = new AlwaysNotifying<TimeSpan>(default);

    /// <summary>
    /// Starts as Active even though no pet is selected yet, so check SelectedPet first.
    /// </summary>
    public ReactiveProperty<PetStatus> SelectedPetStatus { get; } = new AlwaysNotifying<PetStatus>(PetStatus.Active);

    public TimeSpan FreeFeedDelayTime { get; set; }

    /// <summary>
    /// Filled by PetsController.Initialization; until then GetPet finds nothing and returns null.
    /// </summary>
    public Dictionary<PetBonus, IReadOnlyList<PetsLevelSettings>> Levels { get; } = [];

    public ReadOnlyReactiveProperty<int> CountFeed => _countFeed;

    public ReadOnlyReactiveProperty<int> CountBoosters => _countBoosters;

    /// <summary>
    /// The same list and not a copy: IReadOnlyList is covariant, so pets that are added later
    /// appear here too.
    /// </summary>
    IReadOnlyList<IPet> IPetsModel.Pets => Pets;

    IPet? IPetsModel.SelectedPet => SelectedPet;

    ReadOnlyReactiveProperty<string?> IPetsModel.SelectedPetID => SelectedPetID;

    ReadOnlyReactiveProperty<TextKey?> IPetsModel.SelectedPetName => SelectedPetName;

    ReadOnlyReactiveProperty<PetBonus> IPetsModel.SelectedPetBonus => SelectedPetBonus;

    ReadOnlyReactiveProperty<int> IPetsModel.SelectedPetLevel => SelectedPetLevel;

    ReadOnlyReactiveProperty<long> IPetsModel.SelectedPetExperience => SelectedPetExperience;

    ReadOnlyReactiveProperty<long> IPetsModel.SelectedPetNeedExperience => SelectedPetNeedExperience;

    ReadOnlyReactiveProperty<TimeSpan> IPetsModel.SelectedPetRemainingActivationTime => SelectedPetRemainingActivationTime;

    ReadOnlyReactiveProperty<PetStatus> IPetsModel.SelectedPetStatus => SelectedPetStatus;

    /// <summary>
    /// Searches by the level field and not by position, so level 1 need not be the first entry. A
    /// bonus without a list gives null as well.
    /// </summary>
    public PetsLevelSettings? GetPet(PetBonus bonus, int level) =>
        Levels.GetValueOrDefault(bonus)?.FirstOrDefault(settings => settings.level == level);

    public void Select(Pet pet)
    {
        // Goes through all pets, so that the one selected before loses its mark and exactly the
        // given one keeps it.
        foreach (var other in Pets)
        {
            other.SetIsSelected(other == pet);
        }

        SelectedPet = pet;
        (SelectedPetName.Value, SelectedPetBonus.Value, SelectedPetStatus.Value) = (pet.Name, pet.Bonus, pet.PetStatus.Value);
        // Set after the name, bonus and status, so a subscriber to the id already reads those of
        // the new pet. Level and experience follow only after it.
        SelectedPetID.Value = pet.ID;
        ShowExperience(pet.Level.Value, pet.Experience.Value, pet.NeedExperience.Value);
    }

    /// <summary>Says how far the selected pet has come.</summary>
    public void ShowExperience(int level, long experience, long needExperience) =>
        (SelectedPetExperience.Value, SelectedPetNeedExperience.Value, SelectedPetLevel.Value) = (experience, needExperience, level);

    public void SetCountFeed(long newValue)
    {
        // The count starts at 0, so a first value of 0 ends here and nothing is saved or reported.
        if (newValue == _countFeed.Value)
        {
            return;
        }

        // The server's count is a long: 3,000,000,000 is shown as 2,147,483,647, while the full
        // number is saved below.
        _countFeed.Value = (int)Math.Min(newValue, int.MaxValue);
        // The count in memory starts at 0 with each new model, but the saved one remains. If 7 was
        // saved and the server says 7 again, the shown count changes without another report.
        if (persistentManager.GetPersistentValue<FoodCountChangedEventPersistent>().FoodCount != newValue)
        {
            persistentManager.Persist(new FoodCountChangedEventPersistent { FoodCount = newValue }, asPlayerPrefs: true);
            analyticsController.LogAppEvent(AnalyticsAppEvent.FoodCountChanged, ("count", newValue));
        }
    }

    /// <summary>
    /// Works like SetCountFeed, but compares with its own saved count, so food and boosters are
    /// reported independently.
    /// </summary>
    public void SetCountBoosters(long newValue)
    {
        if (newValue == _countBoosters.Value)
        {
            return;
        }

        // Capping before the cast keeps a large count from wrapping round to a negative one.
        _countBoosters.Value = (int)Math.Min(newValue, int.MaxValue);
        if (persistentManager.GetPersistentValue<BoostersCountChangedEventPersistent>().BoostersCount != newValue)
        {
            persistentManager.Persist(new BoostersCountChangedEventPersistent { BoostersCount = newValue }, asPlayerPrefs: true);
            analyticsController.LogAppEvent(AnalyticsAppEvent.ExperienceCountChanged, ("count", newValue));
        }
    }
}
