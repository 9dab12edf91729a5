using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Content;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village.Attack;
using HoardQuest.Game.Village.Building;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>Shows one village at a time, the player's own or a visited one, with the controls that belong to it.</summary>
public sealed class VillageController(
    Container container,
    Stage stage,
    ISettingsRepository settingsRepository,
    ScriptableVillageSettings scriptableVillageSettings,
    AddressablesExt content,
    Log log)
    : IDisposable
{
    private List<HouseContainerController> _houses = [];
    private VillageUIController? _uiController;
    private VillageSettings _villageSettings = new();

    /// <summary>What the player can do with the village on the screen.</summary>
    public IVillageController? Current { get; private set; }

    /// <summary>Shows another village in place of the present one. The task completes when the village can be used.</summary>
    /// <param name="villageType">The way to show it; it also decides whose village it is.</param>
    /// <param name="isFake">Whether the visit comes from a fake outcome of the reels, which has a request of its own.</param>
    /// <param name="uid">The player to attack. Without this and the key, the server chooses one.</param>
    /// <param name="key">The key that belongs to that player.</param>
    /// <exception cref="InvalidOperationException">There is no village to show, or it can't be drawn.</exception>
    public async Task Init(VillageType villageType, bool isFake = false, string uid = "", string key = "")
    {
        Clear();
        _villageSettings = await settingsRepository.GetSettingsAsync<VillageSettings>();
        await (villageType == VillageType.Building ? ShowOwn() : ShowOther(villageType, isFake, uid, key));
    }

    public void Dispose()
    {
        Current?.Dispose();
        Clear();
    }

    private Task ShowOwn() => Place(container.Resolve<VillageModel>(), VillageType.Building);

    // If the other village can't be shown, the player's own one is, and the caller gets the exception.
    private async Task ShowOther(VillageType type, bool isFake, string uid, string key)
    {
        var villages = container.Create<VisitedVillages>();
        try
        {
            var enemy = type == VillageType.Raid
                ? await villages.FindRaided(isFake, _villageSettings.levelSettings)
                : await villages.FindAttacked(isFake, uid, key, _villageSettings.levelSettings);
            await Place(enemy.Model, type);
            container.Resolve<IScreensStateHolder>()
                .SetCurrentState(type == VillageType.Raid ? ScreenState.VillageRaid : ScreenState.VillageAttack);
        }
        catch
        {
            await ShowOwn();
            throw;
        }
    }

    private void Clear()
    {
        foreach (var house in _houses)
        {
            house.Dispose();
        }

        _houses = [];
        stage.Find<VillageContainer>()?.Show(null);
        _uiController?.Dispose();
        _uiController = null;
    }

    private async Task Place(VillageModel village, VillageType type)
    {
        var record = FindRecord(village);
        if (await content.LoadAssetAsyncExt(record.VillageAsset) is null)
        {
            log.Error($"Failed to load Village for {village.Skin} skin.");
            throw new InvalidOperationException($"The village {village.Skin} can't be drawn.");
        }

        // A village is much work for one frame.
        VillageView view = new(record);
        await Task.Yield();

        // Another one may have been put up meanwhile.
        Clear();
        Find<VillageContainer>().Show(view);
        container.Resolve<VillageModel>().SetHouseContainerControllers(_houses);
        foreach (var plot in view.HouseContainerViews)
        {
            var house = container.Create<HouseContainerController>();
            _houses.Add(house);
            house.Init(record, plot, village.HouseModels[plot.Bonus]);
            house.SpawnHouse();
        }

        await Task.Yield();
        if (!view.Exists)
        {
            // Another village has been asked for meanwhile.
            return;
        }

        _uiController = new VillageUIController(Find<VillageUIView>());
        _uiController.Init(type);
        StartMode(type);
    }

    private void StartMode(VillageType type)
    {
        Current?.Unload();
        Current = type switch
        {
            VillageType.Attack => container.Create<AttackVillageController>(),
            VillageType.Raid => container.Create<RaidVillageController>(),
            _ => container.Create<BuildVillageController>(),
        };
        container.Rebind<IVillageController>(Current);
        Current.Init(_uiController!.CurrentView);
    }

    private VillageSettingsRecord FindRecord(VillageModel village) =>
        scriptableVillageSettings.Find(_villageSettings.levelSettings.FirstOrDefault(level => level.level == village.Level)?.skin
            ?? throw new InvalidOperationException($"The village settings have no level {village.Level}."));

    private T Find<T>()
        where T : Node => stage.Find<T>() ?? throw new InvalidOperationException($"The scene has no {typeof(T).Name}.");
}
