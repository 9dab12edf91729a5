/*
 * Shows the village through a controller that is made at the first Rebuild, bound in the container
 * for others to resolve, and kept until the screen is destroyed.
 */
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Village;

namespace HoardQuest.Game.App.Screens;

/// <summary>The player's own village, and others that he visits.</summary>
public sealed class PlayerVillage : ChunkScreen
{
    private VillageController? _controller;

    public PlayerVillage() => Add(new VillageScreen()).Add(NavigationButton.ToSlots(36, 1686));

    public override void Rebuild() => Build().Forget();

    protected override void Destroyed()
    {
        _controller?.Dispose();
        Container!.Unbind<VillageController>();
    }

    private async Task Build()
    {
        // Later rebuilds keep the same controller and run its Init again.
        if (_controller is null)
        {
            Container!.Rebind(_controller = Container.Create<VillageController>());
        }

        bool isShown = false;
        // The end of the rebuild is reported even if Init throws, with false, so that whoever
        // waits for it is not left hanging.
        try
        {
            await _controller.Init(VillageType.Building);
            isShown = true;
        }
        finally
        {
            OnRebuildFinished(isShown);
        }
    }
}
