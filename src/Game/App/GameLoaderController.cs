using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Tutorials;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.App;

/// <summary>Leads from the first picture to the slot machine: finds the server, signs the player in and loads what he has.</summary>
public sealed class GameLoaderController(GameSystems systems, LoginScreen screen, Func<Task<ServerSettings>> findServer)
{
    private const int Steps = 4;

    /// <summary>Loads everything, and then shows the game. After a failure the player can try again.</summary>
    public async Task Load()
    {
        try
        {
            await LoadSteps();
        }
        catch (Exception problem)
        {
            systems.Log.Error(problem, "[GameLoaderController]: The game can't be loaded.");
            screen.Offer();
        }
    }

    private async Task LoadSteps()
    {
        var container = systems.Container;
        var server = await findServer();
        if (!container.IsBound<ServerSettings>())
            GameInstaller.InstallServices(container, server);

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
        container.Resolve<IServerDataManager>().Initialize();
        container.Resolve<ITutorialManager>().Initialize(game.tutorialData.completedPages);
        player.Initialization(game.playerModelResponse, game.villageResponse);
        await TakeOver(game.villageResponse.village);
        player.UpdateEnergyRestoringTime(
            systems.Loop.RealTime.GetUtcNow().AddMilliseconds(game.playerModelResponse.playerModel.energyRestoringTime));
    }

    private async Task TakeOver(VillageParameters village)
    {
        var container = systems.Container;
        var settings = await container.Resolve<ISettingsRepository>().GetSettingsAsync<VillageSettings>()
            ?? throw new InvalidOperationException("The village settings can't be had.");
        var model = new VillageParametersToVillageModelAdapter(container, settings.levelSettings).Convert(village);
        container.Rebind(model);
        container.Rebind<IVillageModel>(model);
    }

    private void Open()
    {
        MainScene main = new(systems.Container);
        systems.Stage.Show(main);
        systems.Container.Resolve<IAudioManager>().PlayMusic(Sounds.SlotgameMusic);
        screen.Leave();
    }
}
