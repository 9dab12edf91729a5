/*
 * Drives the game's sandbox scene by events and checks the house that it shows. Build prepares the
 * container through VillageStage, swaps the screens for the sandbox and fires the first village's
 * switch. Play sends building events through the same EventManager, and Expect throws if the
 * picture or the destroyed flag differs.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Sandbox;
using HoardQuest.Protocol.Village;
using Sandbox = HoardQuest.Game.Village.Sandbox.VillageSandbox;

namespace HoardQuest.Gallery.Village;

/// <summary>The game's own scene for trying all villages.</summary>
public sealed class VillageSandbox : Exhibit
{
    private readonly EventManager _events = new();
    private IReadOnlyList<VillageSettingsRecord> _villages = [];
    private VillageContainer _place = null!;

    public override void Build(GameSystems systems)
    {
        VillageStage.Set(systems, new PaperServer(), new VillageParameters(), 0);
        // Removes the screens that VillageStage has added; its container bindings stay and are
        // used below.
        systems.Stage.Permanent.DestroyChildren();
        _place = systems.Stage.Permanent.Add(new Sandbox(_events)).Find<VillageContainer>()!;
        _villages = systems.Container.Resolve<ScriptableVillageSettings>().Villages;
        _events.Fire(new SwitchVillageEvent(_villages[0]));
        _events.Fire(new ChangeVillagesButtonClickEvent());
    }

    public override void Play(HeadlessGame game)
    {
        const HouseBonus Home = HouseBonus.Home;
        // Each step starts from the state that the last one left, so their order matters. Raising
        // by 9 stops at 5. The first hit breaks the house, the second lowers it to an intact 4.
        // Lowering by 9 stops at 0, where a hit changes nothing.
        Expect(new IncreaseBuildingLevelEvent(9, Home), 5, HouseStatus.Ok);
        Expect(new DamageBuildingEvent(Home), 5, HouseStatus.Broken);
        Expect(new DamageBuildingEvent(Home), 4, HouseStatus.Ok);
        Expect(new DamageBuildingEvent(Home), 4, HouseStatus.Broken);
        Expect(new FixBuildingEvent(Home), 4, HouseStatus.Ok);
        Expect(new IncreaseBuildingLevelEvent(-9, Home), 0, HouseStatus.None);
        Expect(new DamageBuildingEvent(Home), 0, HouseStatus.None);
        foreach (var village in _villages)
        {
            _events.Fire(new SwitchVillageEvent(village));
            game.Run(0.1);
        }

        void Expect<T>(T request, int stage, HouseStatus status)
            where T : IEvent
        {
            _events.Fire(request);
            game.Run(1);
            var shown = _place.Village!.HouseContainerViews.First(static plot => plot.Bonus == Home).House!;
            // The expected picture comes from the first village, so Expect holds only before the
            // loop switches to others.
            if ((shown.CurrentIcon, shown.BuildingIsDestroyed.CurrentValue) != (_villages[0].GetAsset(Home, stage), status == HouseStatus.Broken))
            {
                throw new InvalidOperationException($"After {request} the building isn't at {stage} and {status}.");
            }
        }
    }
}
