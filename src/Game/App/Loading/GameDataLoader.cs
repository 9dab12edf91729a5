/*
 * Fetches the player's game model through the retry controller, copies the energy timeout into
 * GameModel and adds the whole response to the required data, from which loaders that run later
 * can take it.
 */
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.App.Loading;

/// <summary>Asks the server for everything that it knows of the player.</summary>
internal sealed class GameDataLoader(ServerErrorWindowTaskController retry, IRESTService restService, GameModel gameModel)
    : BaseDataLoader("game_data_requested", "game_data_received")
{
    protected override async Task Load(RequiredData requiredData)
    {
        var response = await retry.Load(() => restService.Get(new GameModelMainRequest()));
        gameModel.IncreaseEnergyTimeout = response!.IncreaseEnergyTimeout;
        requiredData.Add(response);
    }
}
