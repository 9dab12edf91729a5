using HoardQuest.Game.Foundation.Loading;

namespace HoardQuest.Game.Tutorials;

/// <summary>What the tutorial needs to be there before its pages can be shown.</summary>
public sealed record TutorialSettings
{
    /// <summary>The pictures that the pages show, the one who speaks first.</summary>
    public IReadOnlyList<StringAssetReferencePair> AtlasAssets { get; init; } =
        [new("TutorialGuide", new("guide")), new("TutorialOverlay", new("overlay"))];
}
