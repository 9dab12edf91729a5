using HoardQuest.Game.Foundation.Loading;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tutorials;

/// <summary>Which view each page of the tutorial shows, for the screens that own the pages, and where those screens lie.</summary>
public sealed record TutorialSettings
{
    public Func<TutorialPageControllerBase>? VillageBuildingUiTutorial { get; init; }

    public Func<TutorialPageControllerBase>? SwipeToSlotMachineTutorial { get; init; }

    /// <summary>Serves all pages that let the player spin for certain outcomes.</summary>
    public Func<TutorialPageControllerBase>? SlotMachineTutorial { get; init; }

    public Func<TutorialPageControllerBase>? AttackTutorial { get; init; }

    public Func<TutorialPageControllerBase>? RaidTutorial { get; init; }

    public Func<TutorialPageControllerBase>? AutoSpinTutorial { get; init; }

    public Func<TutorialPageControllerBase>? XBetTutorial { get; init; }

    public Func<TutorialPageControllerBase>? UnlockCollectionsTutorial { get; init; }

    public Func<TutorialPageControllerBase>? CollectionsTutorial { get; init; }

    public Func<TutorialPageControllerBase>? CampaignTutorial { get; init; }

    public Func<TutorialPageControllerBase>? CampaignTutorial2 { get; init; }

    public Func<TutorialPageControllerBase>? RiotTutorial { get; init; }

    public Func<TutorialPageControllerBase>? UnlockPetTutorial { get; init; }

    public Func<TutorialPageControllerBase>? PetTutorial { get; init; }

    public Func<TutorialPageControllerBase>? DuelButtonTutorial { get; init; }

    public Func<TutorialPageControllerBase>? DuelStartTutorial { get; init; }

    public Func<TutorialPageControllerBase>? DuelTutorial { get; init; }

    /// <summary>The pictures that the pages show, the one who speaks first.</summary>
    public IReadOnlyList<StringAssetReferencePair> AtlasAssets { get; init; } = [new("TutorialGuide", new("guide")), new("TutorialOverlay", new("overlay"))];

    public Point SlotMachineChunkCoordinate { get; init; } = new(2, 2);

    public Point VillageChunkCoordinate { get; init; } = new(2, 0);

    public IReadOnlyList<Point> CollectionsChunkCoordinate { get; init; } = [new(4, 4), new(4, 2), new(4, 0)];
}
