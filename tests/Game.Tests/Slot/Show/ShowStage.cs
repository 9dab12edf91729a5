/*
 * Builds a headless game by hand for tests of the slot machine's effects and reports. The
 * constructor installs look and services, binds the player and slot models, and then adds the view
 * and the player panel to the permanent layer. Tests change the player through the model, watch
 * the view, and read what reached analytics from the list of reports.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.App;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Effects;

namespace HoardQuest.Game.Tests.Slot.Show;

/// <summary>The slot machine's screen with a player before it and no server behind it.</summary>
internal sealed class ShowStage : IDisposable, IAnalyticsController
{
    public ShowStage()
    {
        GameInstaller.InstallLook(Game.Systems);
        GameInstaller.InstallServices(Game.Container, Network.NoServer);
        // Comes after the services are installed, so that this object takes the place of the
        // analytics bound there.
        Game.Container.Rebind<IAnalyticsController>(this);
        Game.Container.Bind<PlayerModel>().WithInterfaces();
        Game.Container.Bind<PlayerController>().WithInterfaces();
        Game.Container.Bind<SlotGameModel>().WithInterfaces();
        (Player.EnergyAmount.Value, Player.MaxEnergy.Value) = (30, 50);
        // View and panel come last, when the models are bound and the energy stands at 30 of 50.
        View = Game.Stage.Permanent.Add(new SlotGameView());
        Panel = Game.Stage.Permanent.Add(new PlayerPanel());
        Game.Step();
    }

    public HeadlessGame Game { get; } = new();

    public SlotGameView View { get; }

    public OutcomeEffects Effects => View.Effects;

    public PlayerPanel Panel { get; }

    public PlayerModel Player => Game.Container.Resolve<PlayerModel>();

    /// <summary>What was reported about goods: whether they were received or spent, then how many.</summary>
    public List<string> Reports { get; } = [];

    public void Dispose() => Game.Dispose();

    void IAnalyticsController.LogAppEvent(AnalyticsAppEvent logEventName, params IEnumerable<(string Name, object? Value)> parameters)
    {
        if (logEventName == AnalyticsAppEvent.ZReceivedGoods)
        {
            // Relies on the order of the parameters: the first two values are joined by a space,
            // and the rest are dropped.
            Reports.Add(string.Join(' ', parameters.Take(2).Select(static parameter => parameter.Value)));
        }
    }
}
