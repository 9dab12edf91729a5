/*
 * Keeps one controller for each building of the village on show and changes the buildings through
 * their models. SwitchVillageEvent replaces the view and the controllers; the other events look up
 * a controller with Find and then go through Set for a stage or status, or through Play for an
 * effect. Until a village has been chosen, Find logs an error and the request is dropped.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Sandbox;

/// <summary>Shows the chosen village, and does to its buildings what the buttons ask for.</summary>
public sealed class VillagesController(VillageContainer villageContainer, IEventManager events, Container container, Log log)
    : IEventListener<SwitchVillageEvent>,
        IEventListener<IncreaseBuildingLevelEvent>,
        IEventListener<DamageBuildingEvent>,
        IEventListener<FixBuildingEvent>,
        IEventListener<PlayAttackEffectEvent>,
        IEventListener<PlayUpgradeEffectEvent>,
        IEventListener<PlayLevelUpEffectEvent>,
        IEventListener<PlayExplosionEffectEvent>
{
    private readonly Dictionary<HouseBonus, HouseContainerController> _controllers = [];

    public void ReceiveEvent(SwitchVillageEvent eventData)
    {
        var record = eventData.Village;
        // The houses of the previous village are released before their view is replaced; at the
        // first choice there are none.
        foreach (var house in _controllers.Values)
        {
            house.Dispose();
        }

        VillageView village = new(record);
        villageContainer.Show(village);
        foreach (var plot in village.HouseContainerViews)
        {
            // A new model for each plot means that stages and damage set earlier don't carry over,
            // even when the same village is chosen again.
            HouseModel model = new(plot.Bonus);
            model.SetSkin(record.LocationSkin);
            var house = _controllers[plot.Bonus] = container.Create<HouseContainerController>();
            house.Init(record, plot, model);
            house.SpawnHouse();
        }
    }

    public void ReceiveEvent(IncreaseBuildingLevelEvent eventData)
    {
        if (Find(eventData.Type) is { Model: var house })
        {
            // Stays within 0 and the last stage, so "-" at 0 and "+" at the top change no stage. A
            // broken building is mended by either.
            int stage = Math.Clamp(house.Stage.CurrentValue + eventData.Value, 0, VillageSettingsRecord.Stages);
            Set(house, stage, HouseStatus.Ok);
        }
    }

    /// <summary>What is hit while it is broken loses a stage.</summary>
    public void ReceiveEvent(DamageBuildingEvent eventData)
    {
        if (Find(eventData.Type) is not { Model: var house })
        {
            return;
        }

        if (house.Status.CurrentValue == HouseStatus.Broken)
        {
            // Fired as an event instead of calling Set, so the debug listeners hear of it too. A
            // broken building at stage 3 drops to stage 2 and is whole again; the next hit breaks
            // it there.
            events.Fire(new IncreaseBuildingLevelEvent(-1, eventData.Type));
        }
        else
        {
            Set(house, house.Stage.CurrentValue, HouseStatus.Broken);
        }
    }

    public void ReceiveEvent(FixBuildingEvent eventData)
    {
        if (Find(eventData.Type) is { Model: var house })
        {
            Set(house, house.Stage.CurrentValue, HouseStatus.Ok);
        }
    }

    public void ReceiveEvent(PlayAttackEffectEvent eventData) => Play(eventData.Type, static plot => plot.AttackParticles.Play());

    public void ReceiveEvent(PlayUpgradeEffectEvent eventData) => Play(eventData.Type, static plot => plot.ImprovmentParticles.Play());

    public void ReceiveEvent(PlayLevelUpEffectEvent eventData) => Play(eventData.Type, static plot => plot.LevelUpParticles.Play());

    public void ReceiveEvent(PlayExplosionEffectEvent eventData) => Play(eventData.Type, static plot => plot.DestroyedParticles.Play());

    /// <summary>
    /// Stage and level are kept equal. At stage 0 nothing stands, so the status becomes None
    /// whatever was asked for: hitting an empty plot doesn't break it.
    /// </summary>
    private static void Set(HouseModel house, int stage, HouseStatus status)
    {
        house.SetStage(stage);
        house.SetLevel(stage);
        house.SetStatus(stage == 0 ? HouseStatus.None : status);
    }

    private void Play(HouseBonus type, Action<HouseContainerView> effect)
    {
        if (Find(type) is not { View: var plot })
        {
            return;
        }

        // All four are stopped, including the one about to play, so effects don't overlap and a
        // repeated press starts over.
        plot.AttackParticles.Stop();
        plot.ImprovmentParticles.Stop();
        plot.LevelUpParticles.Stop();
        plot.DestroyedParticles.Stop();
        effect(plot);
    }

    /// <summary>
    /// Returns null after logging if there is no such building; the callers' patterns fail on null
    /// and so skip the work.
    /// </summary>
    private HouseContainerController? Find(HouseBonus type)
    {
        if (!_controllers.TryGetValue(type, out var house))
        {
            log.Error($"VillagesController doesn't contain {type} controller");
        }

        return house;
    }
}
