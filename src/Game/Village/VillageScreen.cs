using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Village;

/// <summary>The place for a village, and for the controls over it.</summary>
public sealed class VillageScreen : Node
{
    public VillageScreen()
    {
        Anchor = Anchor.Stretch;
        Children = [new VillageContainer(), Controls];
    }

    public VillageUIView Controls { get; } = new();
}
