using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Village;

/// <summary>A visit to somebody else's village, with a <see cref="PaperServer"/> behind it.</summary>
public abstract class EnemyVillageScene(VillageType type) : Exhibit
{
    protected static VictimResponse Victim { get; } = new() { name = "Mirabel", reward = 860_000, avatar = Cast.FaceOf("Mirabel") };

    protected GameSystems Systems { get; private set; } = null!;

    protected VillageView Village => Systems.Stage.Find<VillageContainer>()!.Village!;

    protected VillageUIView Controls => Systems.Stage.Find<VillageUIView>()!;

    protected abstract PaperServer Server { get; }

    public override void Build(GameSystems systems)
    {
        Systems = systems;
        Open(VillageStage.Set(systems, Server, VillageAt(0), 2_940_000)).Forget();
    }

    /// <summary>What the player does there.</summary>
    protected abstract void Play();

    protected void After(float seconds, Action act) => Systems.Loop.Motions.Wait(seconds, act);

    protected static VillageParameters VillageAt(int level)
    {
        var skin = Enum.Parse<HouseSkin>(PaperServer.Levels[level].skin);
        VillageBuildingParameters House(int stage) =>
            new() { level = stage, stage = stage, skin = skin, nextSkin = skin, status = HouseStatus.Ok };
        return new VillageParameters
        {
            level = level, townHall = House(5), home = House(3), marketPlace = House(4), statue = House(2), wall = House(4),
        };
    }

    private async Task Open(VillageController village)
    {
        await village.Init(type);
        Play();
    }
}
