/*
 * Carries messages through R3 subjects: one side calls OnNext on a subject, and whoever has
 * subscribed to it is told. A subject doesn't keep its values, so a listener that subscribes after
 * an event misses it. MarathonService, for one, waits for OnSlotGameControllerLoaded to present a
 * new calendar.
 */
using HoardQuest.Game.Slot;
using R3;

namespace HoardQuest.Game;

/// <summary>Where parts of the game that don't know each other say what has happened.</summary>
public sealed class GlobalEventsModel : IDisposable
{
    public Subject<Unit> OnCampaignAttackFinished { get; } = new();

    public Subject<Unit> OnVillageRaidFinishedBeforeClouds { get; } = new();

    public Subject<Unit> OnVillageRaidFinished { get; } = new();

    public Subject<Unit> OnVillageRaidAfterFinished { get; } = new();

    public Subject<Unit> OnVillageAttackFinished { get; } = new();

    public Subject<Unit> OnStartupWindowsShowed { get; } = new();

    public Subject<SlotGameControllerLoadedData> OnMainLoaderDeactivated { get; } = new();

    public Subject<SlotGameControllerLoadedData> OnSlotGameControllerLoaded { get; } = new();

    public Subject<Unit> OnScreenSwitcherInitialized { get; } = new();

    public Subject<Unit> OnGreatVillageFinished { get; } = new();

    public Subject<Unit> OnRateUsStarted { get; } = new();

    public Subject<Unit> OnRateUsFinished { get; } = new();

    public void Dispose()
    {
        // Disposing a subject also completes it for its subscribers. The list is kept by hand, so
        // a new subject must be added here too, or it stays open when the model goes.
        foreach (var ended in (IDisposable[])[
            OnCampaignAttackFinished,
            OnVillageRaidFinishedBeforeClouds, OnVillageRaidFinished, OnVillageRaidAfterFinished, OnVillageAttackFinished,
            OnStartupWindowsShowed, OnMainLoaderDeactivated, OnSlotGameControllerLoaded, OnScreenSwitcherInitialized,
            OnGreatVillageFinished, OnRateUsStarted, OnRateUsFinished])
        {
            ended.Dispose();
        }
    }
}
