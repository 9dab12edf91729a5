using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Village;

/// <summary>The controls over the village, one set for each way to see it, of which one is shown at a time.</summary>
public sealed class VillageUIView : Node
{
    public VillageUIView() => Anchor = Anchor.Stretch;
}
