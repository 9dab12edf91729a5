/*
 * Adds a row of developer buttons to the ordinary slot machine: one for each SlotType, which asks
 * for a spin with that outcome, and two that act on the village. Building goes through the server,
 * and its answer is converted and written into the live village model.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Slot.Debugging;

/// <summary>A slot machine on which a developer chooses what a spin brings.</summary>
public sealed class SlotGameDebugController : SlotGameController
{
    [Inject] private readonly Container _container = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly Live<VillageModel> _village = null!;
    [Inject] private readonly Stage _stage = null!;
    [Inject] private readonly Log _log = null!;

    protected override void ConfigDebug()
    {
        base.ConfigDebug();
        var buttons = View.Add(new SlotDebugGroup());
        foreach (var outcome in Enum.GetValues<SlotType>())
        {
            buttons.Add(outcome.ToString(), () => DebugSpin(outcome));
        }

        buttons.Add("Build village", () => BuildVillage().Forget());
        buttons.Add("Destroyed", () => HouseView.SetAllBuildingDestroyed(_stage));
    }

    private async Task BuildVillage()
    {
        // Without an answer the village stays as it is and nothing is logged.
        if (await _restService.Get(new VillageBuildRequest()) is not { } answer)
        {
            return;
        }

        VillageParametersToVillageModelAdapter adapter = new(_container, _settings.GetSettings<VillageSettings>().levelSettings);
        // Only the house models are taken from the converted answer; the live model itself stays
        // in place, so whoever holds it needn't fetch another.
        _village.Value.UpdateHouseModels(adapter.Convert(answer.village).HouseModels);
        _log.Info("Village builded");
    }
}
