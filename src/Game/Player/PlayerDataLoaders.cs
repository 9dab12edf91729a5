/*
 * Builds the player's state in three loading steps that pass their results on through
 * RequiredData. The first creates a PlayerModel with its controller and adds the controller there;
 * the second fills it from the server's main response; the third hands it to the sync manager. The
 * latter two fetch the PlayerController that the first has added, so the first must run before
 * them.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Player;

/// <summary>Creates an empty state for the player who has signed in.</summary>
internal sealed class PlayerModelDataLoader(Container container) : BaseDataLoader("started_player_model_init", "finished_player_model_init")
{
    protected override Task Load(RequiredData requiredData)
    {
        End<IPlayerController>(container);
        PlayerModel model = new();
        var controller = container.Create<PlayerController>(model);
        // Both interfaces are rebound together, so that the model resolved is the one that the
        // controller was created with.
        container.Rebind<IPlayerModel>(model);
        container.Rebind<IPlayerController>(controller);
        requiredData.Add(controller);
        return Task.CompletedTask;
    }
}

/// <summary>Fills the player's state.</summary>
internal sealed class PlayerControllerDataLoader() : BaseDataLoader("player_controller_init", "player_controller_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        var response = requiredData.Get<GameModelMainResponse>();
        requiredData.Get<PlayerController>().Initialization(response.playerModelResponse, response.villageResponse);
        return Task.CompletedTask;
    }
}

/// <summary>Keeps the player's state in step with the server from now on.</summary>
internal sealed class SyncManagerDataLoader(ISyncDataManager syncDataManager, GameModel gameModel)
    : BaseDataLoader("sync_manager_init", "sync_manager_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        syncDataManager.Initialize(gameModel, requiredData.Get<PlayerController>());
        return Task.CompletedTask;
    }
}
