/*
 * Enables the one set of controls that fits the requested type, disables the other two, and keeps
 * the enabled one as the current set.
 */
namespace HoardQuest.Game.Village;

/// <summary>Shows the controls that belong to the present way to see a village.</summary>
public sealed class VillageUIController(VillageUIView view) : IDisposable
{
    /// <summary>
    /// Matches the set that the view leaves enabled, so it holds before the first Init.
    /// </summary>
    public IVillageUIView CurrentView { get; private set; } = view.BuildingUI;

    public void Init(VillageType type)
    {
        view.BuildingUI.Enabled = type == VillageType.Building;
        view.AttackUI.Enabled = type == VillageType.Attack;
        view.RaidUI.Enabled = type == VillageType.Raid;
        CurrentView = type switch
        {
            VillageType.Attack => view.AttackUI,
            VillageType.Raid => view.RaidUI,
            _ => view.BuildingUI,
        };
    }

    public void Dispose() => CurrentView.Dispose();
}
