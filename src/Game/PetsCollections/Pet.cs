/*
 * Holds one pet's fixed settings together with its changing state from the server. Pet lets its
 * owner write that state, while IPet shows the same values read-only. The state starts from the
 * response and is changed afterwards through the setters.
 */
using HoardQuest.Engine.Text;
using HoardQuest.Protocol.PetsCollections;
using R3;

namespace HoardQuest.Game.PetsCollections;

/// <summary>A pet as others see it.</summary>
public interface IPet
{
    string ID { get; }

    TextKey Name { get; }

    PetBonus Bonus { get; }

    ReadOnlyReactiveProperty<int> Level { get; }

    ReadOnlyReactiveProperty<long> Experience { get; }

    ReadOnlyReactiveProperty<long> NeedExperience { get; }

    ReadOnlyReactiveProperty<PetStatus> PetStatus { get; }

    /// <summary>Milliseconds for which it stays awake.</summary>
    ReadOnlyReactiveProperty<long> RemainingActivationTime { get; }

    bool OpeningAnimationPassed { get; }

    bool IsSelected { get; }

    /// <summary>The player has it and has greeted it.</summary>
    bool IsOpen { get; }
}

public sealed class Pet(PetSettingsParameters settings, PetResponseParameters response) : IPet
{
    public string ID => settings.Id;

    public TextKey Name => settings.Name;

    public PetBonus Bonus => settings.Bonus;

    /// <summary>
    /// The null comparer makes the property notify on each assignment, even when the value stays
    /// the same. Subscribers to this and the properties below must cope with repeats.
    /// </summary>
    public ReactiveProperty<int> Level { get; } = new(response.level, null);

    public ReactiveProperty<long> Experience { get; } = new(response.experience, null);

    public ReactiveProperty<long> NeedExperience { get; } = new(response.needExperience, null);

    public ReactiveProperty<PetStatus> PetStatus { get; } = new(response.status, null);

    public ReactiveProperty<long> RemainingActivationTime { get; } = new(response.remainingActivationTime, null);

    /// <summary>
    /// A plain property, like IsSelected: changing it notifies nobody, so a screen has to read it
    /// again.
    /// </summary>
    public bool OpeningAnimationPassed { get; set; } = response.isOpeningAnimationPassed;

    public bool IsSelected { get; set; } = response.isSelected;

    /// <summary>
    /// Computed on each read: an owned pet whose greeting has not been played is not open yet. The
    /// enum needs its longer name because the property PetStatus hides it here.
    /// </summary>
    public bool IsOpen => PetStatus.Value != Protocol.PetsCollections.PetStatus.None && OpeningAnimationPassed;

    /// <summary>
    /// The interface asks for read-only types, which the writable properties don't match by
    /// themselves, so these members pass on the same instances.
    /// </summary>
    ReadOnlyReactiveProperty<int> IPet.Level => Level;

    ReadOnlyReactiveProperty<long> IPet.Experience => Experience;

    ReadOnlyReactiveProperty<long> IPet.NeedExperience => NeedExperience;

    ReadOnlyReactiveProperty<PetStatus> IPet.PetStatus => PetStatus;

    ReadOnlyReactiveProperty<long> IPet.RemainingActivationTime => RemainingActivationTime;
}
