/*
 * Fetches seven kinds of settings through the repository during loading, and keeps none of the
 * results itself.
 */
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.App.Loading;

/// <summary>Reads settings in advance, since the game later uses them in places that can't wait.</summary>
internal sealed class SettingsDataLoader(ISettingsRepository settingsRepository)
    : BaseDataLoader("started_fetching_settings", "finished_fetching_settings")
{
    /// <summary>
    /// The requests start together, so the wait is about as long as the slowest, not the sum.
    /// WhenAll ends only when all have ended, and one that fails makes the whole loader fail.
    /// Settings that code reads without waiting belong in this list.
    /// </summary>
    protected override Task Load(RequiredData requiredData) => Task.WhenAll(
        settingsRepository.GetSettingsAsync<OneSignalSettings>(),
        settingsRepository.GetSettingsAsync<SlotMachineSettings>(),
        settingsRepository.GetSettingsAsync<CollectionsSettings>(),
        settingsRepository.GetSettingsAsync<VillageSettings>(),
        settingsRepository.GetSettingsAsync<MechanicsUnlockSettings>(),
        settingsRepository.GetSettingsAsync<WheelSettings>(),
        settingsRepository.GetSettingsAsync<AdsSettings>());
}
