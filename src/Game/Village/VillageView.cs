using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Village.Catapult;
using HoardQuest.Game.Village.Effects;

namespace HoardQuest.Game.Village;

/// <summary>A village: its ground with five plots, and the places of all that may come to it.</summary>
public sealed class VillageView : Node
{
    private const float PitSize = 120;

    public VillageView(VillageSettingsRecord record)
    {
        Anchor = Anchor.Stretch;
        var plots = record.Plots;
        HouseContainerViews = [.. plots.Buildings.Select(static plot => new HouseContainerView(plot.Bonus) { Place = plot.Place })];
        PitWorldTransforms = [.. plots.PitPoints.Select(static point => Pit(point.X, point.Y))];
        CatapultView = new CatapultView { Place = VillagePlots.PlaceAt(plots.Catapult), Enabled = false };
        DefencePetContainer = new Node { Place = VillagePlots.PlaceAt(plots.Pet) };
        Children =
        [
            new LivingPicture(record.Ground) { Anchor = Anchor.Stretch },
            Sky,
            .. HouseContainerViews,
            .. PitWorldTransforms,
            DefencePetContainer,
            CatapultView,
        ];
    }

    /// <summary>For what is to be seen behind the buildings.</summary>
    public Node Sky { get; } = new() { Anchor = Anchor.Stretch };

    /// <summary>The five plots, from the back to the front.</summary>
    public IReadOnlyList<HouseContainerView> HouseContainerViews { get; }

    /// <summary>Where a raid finds its pits.</summary>
    public IReadOnlyList<Node> PitWorldTransforms { get; }

    /// <summary>The pit nearest to the player.</summary>
    public Node LowestPit => PitWorldTransforms[^1];

    /// <summary>The player's catapult, shown only while this village is attacked.</summary>
    public CatapultView CatapultView { get; }

    /// <summary>Where a pet stands that watches over the village.</summary>
    public Node DefencePetContainer { get; }

    private static Node Pit(float x, float y) => new() { Place = (x - (PitSize / 2), y - (PitSize / 2), PitSize, PitSize) };
}
