using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Sandbox;

/// <summary>What a control of the villages' test scene asks for.</summary>
public interface IEvent;

public sealed record QuitTestSceneEvent : IEvent;

/// <summary>Opens the list of villages, or closes it.</summary>
public sealed record ChangeVillagesButtonClickEvent : IEvent;

public sealed record SwitchVillageEvent(VillageSettingsRecord Village) : IEvent;

public sealed record ToggleBuildingsEvent : IEvent;

public sealed record ToggleEffectsEvent : IEvent;

public sealed record ToggleCatapultEvent : IEvent;

public sealed record TogglePitsEvent : IEvent;

public sealed record TogglePetsEvent(PetBonus Type) : IEvent;

/// <param name="Value">1 for the next stage, -1 for the one before.</param>
/// <param name="Type">The building.</param>
public sealed record IncreaseBuildingLevelEvent(int Value, HouseBonus Type) : IEvent;

public sealed record DamageBuildingEvent(HouseBonus Type) : IEvent;

public sealed record FixBuildingEvent(HouseBonus Type) : IEvent;

public sealed record PlayAttackEffectEvent(HouseBonus Type) : IEvent;

public sealed record PlayUpgradeEffectEvent(HouseBonus Type) : IEvent;

public sealed record PlayLevelUpEffectEvent(HouseBonus Type) : IEvent;

public sealed record PlayExplosionEffectEvent(HouseBonus Type) : IEvent;
