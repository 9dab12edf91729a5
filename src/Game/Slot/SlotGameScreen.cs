/*
 * Builds the slot machine's screen and replaces its parts on each rebuild. Build creates the view,
 * lets a frame pass, then swaps the old view and controllers for new ones; Init of the slot
 * controller calls BeReady, which makes the machine known to the rest of the game. The parts are
 * kept in fields so that the next Build or Destroyed can dispose of them.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.Tournaments;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server.UpdateNotice;
using HoardQuest.Game.Slot.Debugging;

namespace HoardQuest.Game.Slot;

/// <summary>The slot machine, from which ways lead to all other screens.</summary>
public sealed class SlotGameScreen : ChunkScreen
{
    [Inject] private readonly GlobalEventsModel _events = null!;
    [Inject] private readonly ProjectBuildSettings _settings = null!;
    private SlotGameView? _view;
    private SlotGameController? _controller;
    private GameEventsController? _gameEvents;
    private GameEventCoinsProcessor? _eventCoins;
    private TournamentsController? _tournaments;

    public override void Rebuild() => Build().Forget();

    /// <summary>
    /// The screen may go before Build has got this far, so each part can still be null.
    /// </summary>
    protected override void Destroyed()
    {
        _controller?.Dispose();
        _gameEvents?.Dispose();
        _eventCoins?.Dispose();
        _tournaments?.Dispose();
    }

    // This is the largest screen, so it is built in two steps, each short enough for a frame.
    private async Task Build()
    {
        SlotGameView view = new();
        await Task.Yield();
        // The screen can be destroyed during the yield; the new view hasn't been added to anything
        // yet.
        if (!Exists)
        {
            return;
        }

        _view?.Destroy();
        Container!.Unbind<ISlotGameController>();
        _view = Add(view);
        _view.Add(new UpdateInfoMessageController()).Initialize();
        // The old controller goes before the new one starts, since both write to the same model
        // and its Dispose may reset SpinIsRoll.
        _controller?.Dispose();
        _controller = _settings.DebugSlotMachineButtons
            ? Container.Create<SlotGameDebugController>()
            : Container.Create<SlotGameController>();
        // BeReady runs inside this call, so _view and _controller must be set before it.
        _controller.Init(_view, BeReady);
        _gameEvents?.Dispose();
        _gameEvents = Container.Create<GameEventsController>(_view);
        _eventCoins?.Dispose();
        Container.Rebind<IGameEventCoinsProcessor>(_eventCoins = Container.Create<GameEventCoinsProcessor>(_gameEvents));
        _tournaments?.Dispose();
        _tournaments = Container.Create<TournamentsController>();
    }

    private void BeReady()
    {
        // Bound before the event is raised, so its subscribers can already resolve the controller.
        Container!.Rebind<ISlotGameController>(_controller!);
        SlotGameControllerLoadedData machine = new(_controller!, Container.Resolve<ICameraMovementController>());
        _view!.Add(new ConnectPresent(machine));
        _events.OnSlotGameControllerLoaded.OnNext(machine);
        OnRebuildFinished(true);
    }
}
