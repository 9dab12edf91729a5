using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Village.Catapult;
using HoardQuest.Game.Village.Effects;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>A village: its ground with five plots, and the places of all that may come to it.</summary>
public sealed class VillageView : Node
{
    private const float PitSize = 120;

    public VillageView(VillageSettingsRecord record)
    {
        Anchor = Anchor.Stretch;
        Children = [new LivingPicture(record.Ground) { Anchor = Anchor.Stretch }, .. HouseContainerViews, .. PitWorldTransforms, DefencePetContainer, CatapultView];
    }

    /// <summary>The five plots, from the back to the front.</summary>
    public IReadOnlyList<HouseContainerView> HouseContainerViews { get; } =
    [
        new(HouseBonus.Home) { Place = (49, 477, 330, 330) },
        new(HouseBonus.Statue) { Place = (701, 477, 330, 330) },
        new(HouseBonus.TownHall) { Place = (330, 646, 420, 420) },
        new(HouseBonus.Marketplace) { Place = (49, 1017, 330, 330) },
        new(HouseBonus.Wall) { Place = (701, 1017, 330, 330) },
    ];

    /// <summary>Where a raid finds its pits.</summary>
    public IReadOnlyList<Node> PitWorldTransforms { get; } = [Pit(200, 900), Pit(880, 900), Pit(540, 1180), Pit(540, 1440)];

    /// <summary>The pit nearest to the player.</summary>
    public Node LowestPit => PitWorldTransforms[^1];

    /// <summary>The catapult of whoever attacks; there only while somebody does.</summary>
    public CatapultView CatapultView { get; } = new() { Place = (560, 1296, 300, 300), Enabled = false };

    /// <summary>Where a pet stands that watches over the village.</summary>
    public Node DefencePetContainer { get; } = new() { Place = (398, 1420, 230, 230) };

    private static Node Pit(float x, float y) => new() { Place = (x - (PitSize / 2), y - (PitSize / 2), PitSize, PitSize) };
}
