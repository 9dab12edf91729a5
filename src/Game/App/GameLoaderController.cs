using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.App;

/// <summary>Leads from the first picture to the slot machine: finds the server, signs the player in and loads what he has.</summary>
public sealed class GameLoaderController(GameSystems systems, LoginScreen screen, Func<Task<ServerSettings>> findServer)
{
    private const int Steps = 4;

    /// <summary>Loads everything, and then shows the game.</summary>
    public async Task Load()
    {
        var container = systems.Container;
        GameInstaller.InstallServices(container, await findServer());
        screen.ShowProgress(1f / Steps);

        var rest = container.Resolve<IRESTService>();
        await ReadRoute(rest);
        screen.ShowProgress(2f / Steps);

        var login = await container.Resolve<IAccountManager>().Login(LoginType.Guest);
        if (!login.Successful || !await rest.Initialize())
            throw new InvalidOperationException($"Nobody could be signed in: {login.ErrorCode}.");

        screen.ShowProgress(3f / Steps);
        var game = await rest.Get<GameModelMainRequest, GameModelMainResponse>(new GameModelMainRequest())
            ?? throw new InvalidOperationException("The server knows no game for this player.");
        await TakeOver(game);
        screen.ShowProgress(1);
        Open();
    }

    private async Task ReadRoute(IRESTService rest)
    {
        var settings = systems.Container.Resolve<ProjectBuildSettings>();
        using var client = rest.CreateRestClient();
        var route = await rest.Get<ServerDataRequest, ServerDataResponse>(new ServerDataRequest(settings.ClientVersion), client)
            ?? throw new InvalidOperationException("The server names no address for the game.");
        rest.UpdateUrl(route);
        settings.SetServerVersion(route.serverVersion);
        settings.SetAnalyticsEnabled(route.analytics);
    }

    private async Task TakeOver(GameModelMainResponse game)
    {
        var container = systems.Container;
        var init = await container.Resolve<ISettingsRepository>().GetSettingsAsync<InitialSettings>();
        var pace = container.Resolve<GameModel>();
        (pace.EnergyRecover, pace.IncreaseEnergyTimeout) = (init?.energyRecover ?? 0, game.IncreaseEnergyTimeout);
        var player = container.Resolve<PlayerController>();
        container.Resolve<ISyncDataManager>().Initialize(pace, player);
        player.Initialization(game.playerModelResponse, game.villageResponse);
        player.UpdateEnergyRestoringTime(
            systems.Loop.RealTime.GetUtcNow().AddMilliseconds(game.playerModelResponse.playerModel.energyRestoringTime));
    }

    private void Open()
    {
        Scene main = new("main", systems.Container);
        var machine = main.Interface.Add(new SlotGameView());
        main.Interface.Add(new PlayerPanel());
        systems.Stage.Show(main);
        systems.Container.Create<SlotGameController>(machine);
        screen.Leave();
    }
}
