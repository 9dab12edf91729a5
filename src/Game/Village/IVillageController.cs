using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>The ways in which the village screen shows a village.</summary>
public enum VillageType
{
    Attack = 0,
    Raid = 1,
    Building = 2,
}

/// <summary>What lies over the village in one of these ways.</summary>
public interface IVillageUIView : IDisposable;

/// <summary>What the player can do with the village that he sees.</summary>
public interface IVillageController : IDisposable
{
    /// <summary>Begins, with the controls that belong to this way.</summary>
    void Init(IVillageUIView view);

    void OnHouseClicked(HouseBonus type);

    /// <summary>Ends, because another way takes over.</summary>
    void Unload();
}
