using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Village.Attack;
using HoardQuest.Game.Village.Building;
using HoardQuest.Game.Village.Raid;

namespace HoardQuest.Game.Village;

/// <summary>The controls over the village, one set for each way to see it, of which one is shown at a time.</summary>
public sealed class VillageUIView : Node
{
    public VillageUIView()
    {
        Anchor = Anchor.Stretch;
        Children = [BuildingUI, AttackUI, RaidUI];
    }

    public VillageBuildingUIView BuildingUI { get; } = new();

    public VillageAttackUIView AttackUI { get; } = new() { Enabled = false };

    public VillageRaidUIView RaidUI { get; } = new() { Enabled = false };
}
