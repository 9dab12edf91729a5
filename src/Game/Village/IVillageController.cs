using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>The ways in which the village screen shows a village.</summary>
public enum VillageType
{
    Attack = 0,
    Raid = 1,
    Building = 2,
}

/// <summary>The controls over the village for one <see cref="VillageType"/>.</summary>
public interface IVillageUIView : IDisposable;

/// <summary>What the player can do with the village on the screen.</summary>
public interface IVillageController : IDisposable
{
    /// <summary>Begins, with the controls for the <see cref="VillageType"/> that this controller serves.</summary>
    void Init(IVillageUIView view);

    void OnHouseClicked(HouseBonus type);

    /// <summary>Ends, because another controller takes over.</summary>
    void Unload();
}
