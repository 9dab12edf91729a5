using HoardQuest.Game.Village;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.App.Screens;

/// <summary>The player's own village.</summary>
public sealed class PlayerVillage : ChunkScreen
{
    private VillageSketch? _view;

    public override void Rebuild()
    {
        _view?.Destroy();
        _view = Add(new VillageSketch());
        _view.Add(NavigationButton.ToSlots(36, 1686));
        Container!.Create<VillageBuilder>(_view, Container.Resolve<VillageParameters>());
        OnRebuildFinished(true);
    }
}
