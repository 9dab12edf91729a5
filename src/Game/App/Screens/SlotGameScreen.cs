/*
 * Builds the slot machine anew at each Rebuild, with a fresh view and controller. The screen is
 * not ready when Rebuild returns: the controller calls BeReady, which makes it known to the rest
 * of the game and then reports the rebuild as finished.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.App.UpdateNotice;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Debugging;

namespace HoardQuest.Game.App.Screens;

/// <summary>The slot machine, from which ways lead to all other screens.</summary>
public sealed class SlotGameScreen : ChunkScreen
{
    [Inject] private readonly GlobalEventsModel _events = null!;
    [Inject] private readonly ProjectBuildSettings _settings = null!;
    private SlotGameView? _view;
    private SlotGameController? _controller;

    public override void Rebuild()
    {
        _view?.Destroy();
        // Taken out before the new controller is made, so that nobody resolves the old one in the
        // meantime; BeReady binds its successor.
        Container!.Unbind<ISlotGameController>();
        _view = Add(new SlotGameView());
        _view.SlotGameSkin.Add(new NavigationButton(850, 1680, Pictures.IconVillage, Texts.NavVillageCaption, GoToVillage));
        _view.Add(new UpdateInfoMessageController()).Initialize();
        _controller?.Dispose();
        _controller = _settings.DebugSlotMachineButtons ? Container.Create<SlotGameDebugController>() : Container.Create<SlotGameController>();
        _controller.Init(_view, BeReady);
    }

    protected override void Destroyed() => _controller?.Dispose();

    // A spin that is under way may have other plans for the player.
    private void GoToVillage(ICameraMovementController screens)
    {
        // If autospin cannot be turned off now, the click does nothing and the player stays.
        if (_controller!.DisableAutospin())
        {
            screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
        }
    }

    private void BeReady()
    {
        // Bound before the event is raised, so that its listeners can already resolve the
        // controller.
        Container!.Rebind<ISlotGameController>(_controller!);
        _events.OnSlotGameControllerLoaded.OnNext(new SlotGameControllerLoadedData(_controller!, Container.Resolve<ICameraMovementController>()));
        OnRebuildFinished(true);
    }
}
