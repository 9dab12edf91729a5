using HoardQuest.Game.Foundation.Loading;

namespace HoardQuest.Game.Tutorials;

/// <summary>What the tutorial needs to be there before its pages can be shown.</summary>
public sealed record TutorialSettings
{
    /// <summary>The tutorial's own atlases, the pathfinder's first.</summary>
    public IReadOnlyList<StringAssetReferencePair> AtlasAssets { get; init; } =
        [new("TutorialGuide", new("guide")), new("TutorialOverlay", new("overlay"))];
}
