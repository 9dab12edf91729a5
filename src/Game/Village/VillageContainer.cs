using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Village;

/// <summary>The place on screen where the present village stands.</summary>
public sealed class VillageContainer : Node
{
    public VillageContainer() => Anchor = Anchor.Stretch;

    public VillageView? Village { get; private set; }

    /// <summary>Puts a village here, or none, in place of the former one.</summary>
    public void Show(VillageView? village)
    {
        Village?.Destroy();
        Village = village is null ? null : Add(village);
    }
}
