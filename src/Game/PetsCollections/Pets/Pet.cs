/*
 * Holds the state of one pet: settings that stay fixed, and values that start from a server
 * response and are updated later. Readers get it as IPet, which offers the reactive values as
 * read-only, while code that holds the Pet itself can write them. Selecting the pet and opening
 * its cage go through two methods that also pass the event to analytics, if a stored marker asks
 * for it.
 */
using HoardQuest.Engine.Text;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Storage;
using HoardQuest.Protocol.PetsCollections;
using R3;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>How far a pet has come.</summary>
public readonly record struct PetProgress(int Level, long Experience, long NeedExperience);

/// <summary>A pet as others see it.</summary>
public interface IPet
{
    string ID { get; }

    TextKey Name { get; }

    PetBonus Bonus { get; }

    ReadOnlyReactiveProperty<int> Level { get; }

    ReadOnlyReactiveProperty<long> Experience { get; }

    ReadOnlyReactiveProperty<long> NeedExperience { get; }

    PetProgress Progress { get; }

    ReadOnlyReactiveProperty<PetStatus> PetStatus { get; }

    /// <summary>Milliseconds for which it stays awake.</summary>
    ReadOnlyReactiveProperty<long> RemainingActivationTime { get; }

    bool OpeningAnimationPassed { get; }

    bool IsSelected { get; }

    /// <summary>Whether the player has the pet and has let it out of its cage.</summary>
    bool IsOpen { get; }

    long TimeCredit { get; }
}

public sealed class Pet : IPet
{
    private readonly PetSettingsParameters _settings;
    private readonly IPersistentManager _persistentManager;
    private readonly IAnalyticsController _analyticsController;

    public Pet(
        PetSettingsParameters settings,
        PetResponseParameters response,
        IPersistentManager persistentManager,
        IAnalyticsController analyticsController)
    {
        (_settings, _persistentManager, _analyticsController) = (settings, persistentManager, analyticsController);
        (Level.Value, Experience.Value, NeedExperience.Value) = (response.level, response.experience, response.needExperience);
        (PetStatus.Value, RemainingActivationTime.Value, TimeCredit) =
            (response.status, response.remainingActivationTime, response.timeCredit);
        // Both setters may call Report, which needs the settings, the storage and the analytics,
        // so those fields have to be set before this. The flags start as false, so a response with
        // one of them set counts as a change, and a marker still in storage is reported now.
        SetIsSelected(response.isSelected);
        SetOpeningAnimationPassed(response.isOpeningAnimationPassed);
    }

    public string ID => _settings.Id;

    public TextKey Name => _settings.Name;

    public PetBonus Bonus => _settings.Bonus;

    public ReactiveProperty<int> Level { get; } = new AlwaysNotifying<int>(1);

    public ReactiveProperty<long> Experience { get; } = new AlwaysNotifying<long>(0);

    public ReactiveProperty<long> NeedExperience { get; } = new AlwaysNotifying<long>(0);

    /// <summary>
    /// A copy of the three values at this moment. It doesn't follow later changes; for those,
    /// subscribe to the properties.
    /// </summary>
    public PetProgress Progress => new(Level.Value, Experience.Value, NeedExperience.Value);

    public ReactiveProperty<PetStatus> PetStatus { get; } = new AlwaysNotifying<PetStatus>(Protocol.PetsCollections.PetStatus.None);

    public ReactiveProperty<long> RemainingActivationTime { get; } = new AlwaysNotifying<long>(0);

    /// <summary>
    /// Written only by SetOpeningAnimationPassed, so that no change gets past the reporting there.
    /// IsSelected is tied to SetIsSelected in the same way.
    /// </summary>
    public bool OpeningAnimationPassed { get; private set; }

    public bool IsSelected { get; private set; }

    public bool IsOpen => PetStatus.Value != Protocol.PetsCollections.PetStatus.None && OpeningAnimationPassed;

    public long TimeCredit { get; set; }

    /// <summary>
    /// Explicit, because a property has to have exactly the interface's type to implement it.
    /// Readers get the same object under a read-only type, so they see each value written to it.
    /// </summary>
    ReadOnlyReactiveProperty<int> IPet.Level => Level;

    ReadOnlyReactiveProperty<long> IPet.Experience => Experience;

    ReadOnlyReactiveProperty<long> IPet.NeedExperience => NeedExperience;

    ReadOnlyReactiveProperty<PetStatus> IPet.PetStatus => PetStatus;

    ReadOnlyReactiveProperty<long> IPet.RemainingActivationTime => RemainingActivationTime;

    /// <summary>Sets for how long the pet stays awake. Meals only prolong that, so a response with less time is outdated.</summary>
    public void StayAwake(long milliseconds) => RemainingActivationTime.Value = Math.Max(milliseconds, RemainingActivationTime.Value);

    /// <summary>Whether the pet has learnt more than a response says, which is then outdated.</summary>
    public bool IsFurtherThan(int level, long experience) => (Level.Value, Experience.Value).CompareTo((level, experience)) > 0;

    /// <summary>Sets whether the pet is the selected one, and reports the player's choice unless that has been done.</summary>
    public void SetIsSelected(bool isSelected)
    {
        // Only the step from false to true is reported. Setting true again does nothing more, but
        // after a false the next true looks for a marker again.
        if (isSelected && !IsSelected)
        {
            Report(new PetSelectEventPersistent { PetType = Bonus }, AnalyticsAppEvent.PetSelected);
        }

        IsSelected = isSelected;
    }

    public void SetOpeningAnimationPassed(bool hasPassed)
    {
        // This compares with the old value, so the flag must not be written before it.
        if (hasPassed && !OpeningAnimationPassed)
        {
            Report(new PetOpenEventPersistent { PetType = Bonus }, AnalyticsAppEvent.PetOpened);
        }

        OpeningAnimationPassed = hasPassed;
    }

    /// <summary>
    /// Logs an event only if the storage holds a marker for it. The marker is removed before the
    /// logging, so a second call finds none unless a new one has been saved, and a failure while
    /// logging can't lead to a second report.
    /// </summary>
    private void Report<T>(T marker, AnalyticsAppEvent what)
        where T : class, IPersistent<T>
    {
        if (_persistentManager.Restore(marker))
        {
            _persistentManager.Remove(marker);
            _analyticsController.LogAppEvent(what, ("pet_type", Bonus.ToString()));
        }
    }
}
