using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Gallery.Village;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.PetsCollections;

/// <summary>The room of the pets, with one that is selected.</summary>
public abstract class PetScene(string selected, int level = 6) : Exhibit
{
    private static readonly IReadOnlyList<PetsLevelSettings> Levels =
    [
        .. Enumerable.Range(1, 10).Select(static level =>
            new PetsLevelSettings { level = level, experience = 1000 * level, bonusPercent = 15 + (5 * level) }),
    ];

    public override double At => 4;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    public override void Build(GameSystems systems)
    {
        var container = systems.Container;
        VillageStage.Set(
            systems, new PaperServer(new PetsIsOpeningAnimationPassedResponse { successful = true }), new VillageParameters(), 0);
        container.Rebind<ISettingsRepository>(new Settings());
        container.Resolve<VillageModel>().SetSkin(level);
        CombinedCollectionCardModel[] found = [.. Enumerable.Range(1, 9).Select(id =>
            new CombinedCollectionCardModel(new() { id = id, collectionId = 5 }, id <= 7 ? 1 : 0))];
        CollectionModelSettings album = new()
        {
            id = 5, needCount = 9, title = "collection.castle_guard.title",
            rewards = [new() { type = CollectionDataRewardType.UnlockPet, value = "corgi" }],
        };
        container.Rebind<ICombinedCollectionsModel>(new CombinedCollectionsModel(new Dictionary<int, CombinedCollectionModel>
        {
            [5] = new(new CollectionModelData(album, 3), found, new CollectionParameters()) { Sprite = Pictures.CollectionsCastleGuard },
        }));
        Bind(container);
        container.Resolve<IWindowManager>().Show(new PetWindow(container.Resolve<ICameraMovementController>()));
    }

    protected virtual PetResponseParameters Change(PetResponseParameters pet) => pet;

    private void Bind(Container container)
    {
        var model = container.Create<PetsModel>();
        container.Rebind<IPetsModel>(model);
        var controller = container.Create<PetsController>(model);
        container.Rebind<IPetsController>(controller);
        controller.Initialization(new()
        {
            food = 3,
            expBooster = 12_500,
            freeFeedDelaySeconds = 86_400,
            attackPetsLevels = Levels,
            defencePetsLevels = Levels,
            raidPetsLevels = Levels,
            pets = [Pet("racoon", PetStatus.Active), Pet("leo", PetStatus.Inactive), Pet("corgi", PetStatus.None)],
        });
        container.Resolve<PetCameraRenderTextureManager>().Init();
    }

    private PetResponseParameters Pet(string name, PetStatus status) => Change(new()
    {
        name = name,
        status = status,
        level = 3,
        experience = 1400,
        needExperience = 3000,
        isSelected = name == selected,
        isOpeningAnimationPassed = status != PetStatus.None,
        remainingActivationTime = status == PetStatus.Active ? 17_345_000 : 0,
    });

    private sealed class Settings : ISettingsRepository
    {
        public T GetSettings<T>()
            where T : class, ISettings =>
            new MechanicsUnlockSettings { unlockPetCollectionsNecessaryLevel = 4 } as T ?? Activator.CreateInstance<T>();

        public Task<T> GetSettingsAsync<T>()
            where T : class, ISettings => Task.FromResult(GetSettings<T>());
    }
}

/// <summary>A pet that is awake and comes along.</summary>
public sealed class PetAwake() : PetScene("racoon");

/// <summary>A pet that has reached its last level.</summary>
public sealed class PetMaster() : PetScene("racoon")
{
    protected override PetResponseParameters Change(PetResponseParameters pet) =>
        pet with { level = 10, experience = 0, needExperience = 10_000 };
}

/// <summary>A pet that wants its lunch.</summary>
public sealed class PetHungry() : PetScene("leo");

/// <summary>A pet that an album will set free.</summary>
public sealed class PetInCage() : PetScene("corgi");

/// <summary>The pets are waiting in a later village.</summary>
public sealed class PetsTooEarly() : PetScene("corgi", level: 1);

/// <summary>A pet whose cage can be opened.</summary>
public class PetSetFree() : PetScene("racoon")
{
    protected override PetResponseParameters Change(PetResponseParameters pet) =>
        pet.name == "corgi" ? pet with { status = PetStatus.Inactive } : pet;
}
