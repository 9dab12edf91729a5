using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Slot;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App.Screens;

/// <summary>The slot machine, from which ways lead to all other screens.</summary>
public sealed class SlotGameScreen : ChunkScreen
{
    [Inject] private readonly GlobalEventsModel _events = null!;
    private SlotGameView? _view;

    public override void Rebuild()
    {
        _view?.Destroy();
        Container!.Unbind<ISlotGameController>();
        _view = Add(new SlotGameView());
        _view.Add(new NavigationButton(52, 1680, Pictures.IconWheel, Texts.NavWheelCaption, static screens => screens.MoveToSectorByName(ChunksSettings.Wheel)));
        _view.Add(new NavigationButton(318, 1680, Pictures.IconCollections, Texts.NavCardsCaption, static screens => screens.MoveToSectorByDirection(new Point(2, 0))));
        _view.Add(new NavigationButton(850, 1680, Pictures.IconVillage, Texts.NavVillageCaption, static screens => screens.MoveToSectorByName(ChunksSettings.PlayerVillage)));
        Machine machine = new(Container!.Create<SlotGameController>(_view));
        Container.Rebind<ISlotGameController>(machine);
        _events.OnSlotGameControllerLoaded.OnNext(new SlotGameControllerLoadedData(machine, Container.Resolve<ICameraMovementController>()));
        OnRebuildFinished(true);
    }

    private sealed class Machine(SlotGameController controller) : ISlotGameController
    {
        public bool DisableAutospin() => !controller.IsSpinning;

        public void PlaySmokeEnergyAnimation(long energy, Action? ended = null, PictureId? icon = null) => ended?.Invoke();
    }
}
