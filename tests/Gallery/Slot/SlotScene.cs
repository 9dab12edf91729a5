using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Gallery.Slot;

/// <summary>The slot machine of a player who has seen something of the world. There is no server behind it.</summary>
public abstract class SlotScene : Exhibit
{
    protected SlotGameView View { get; } = new();

    protected PlayerModel Player { get; private set; } = null!;

    protected IWindowManager Windows { get; private set; } = null!;

    /// <summary>What the reels have stopped on.</summary>
    protected virtual IReadOnlyList<SlotType> Reels => [SlotType.Energy, SlotType.Coins, SlotType.Raid];

    protected SlotValueResult Result =>
        SlotGameController.ToSlotValueResult(new() { leftTarget = Reels[0], middleTarget = Reels[1], rightTarget = Reels[2] });

    public override void Build(GameSystems systems)
    {
        var container = systems.Container;
        GameInstaller.InstallLook(systems);
        GameInstaller.InstallServices(container, ServerSettings.At("http://127.0.0.1:1"));
        container.Rebind<ISettingsRepository>(new Settings());
        container.Resolve<GameModel>().EnergyRecover = 5;
        container.Resolve<GameModel>().IncreaseEnergyTimeout = 1_800_000;
        Windows = container.Resolve<IWindowManager>();
        container.Bind<PlayerModel>().WithInterfaces();
        container.Bind<PlayerController>().WithInterfaces();
        container.Bind<SlotGameModel>().WithInterfaces();
        Player = container.Resolve<PlayerModel>();
        (Player.EnergyAmount.Value, Player.DynamicEnergyAmount.Value, Player.MaxEnergy.Value, Player.DuelTokensAmount.Value) =
            (42, 42, 50, 7);
        (Player.MoneyAmount.Value, Player.RaitingAmount.Value, Player.GuardAmount.Value) = (1_284_500, 1240, 1);
        Player.RemainingTimeRestoreEnergy.Value = new TimeSpan(0, 12, 40);
        Prepare(container);
        systems.Stage.Permanent.Add(View);
        systems.Stage.Permanent.Add(new PlayerPanel());
        Dress(container.Resolve<SlotGameModel>());
        Show();
    }

    /// <summary>Replaces what the machine gets from the container.</summary>
    protected virtual void Prepare(Container container)
    {
    }

    /// <summary>Starts what is to be seen.</summary>
    protected virtual void Show()
    {
    }

    private void Dress(SlotGameModel machine)
    {
        View.JoinDuel.Enabled = true;
        View.SlotGameSkin.EnemyPlayerViewController.SetEnemyPlayerData("Mirabel", Cast.PictureOf("Mirabel"), 860_400);
        machine.CurrentRate.Value = BetButtons.Ten;
        View.ButtonRateIncrease.Show(BetButtons.Ten);
        var reels = View.ContainerController.ListContainerControllers;
        for (int column = 0; column < Reels.Count; column++)
        {
            reels[column].View.StripPosition = -reels[column].View.List.Icons[Reels[column]].StripPlace;
        }

        machine.SlotGameResultFinishedSpin.OnNext(Result);
    }

    private sealed class Settings : ISettingsRepository
    {
        public T GetSettings<T>()
            where T : class, ISettings => Activator.CreateInstance<T>();

        public Task<T> GetSettingsAsync<T>()
            where T : class, ISettings => Task.FromResult(GetSettings<T>());
    }
}
