using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Accounts;

/// <summary>
/// If the last run ended while a guest's game was moving to an account, finds out where the game is, and signs the player in there.
/// </summary>
public sealed class UnfinishedMove(CloudAuth auth, IRESTService restService, Log log)
{
    /// <summary>False if the server can't be reached. Signing in before it has said where the game is could begin a new one.</summary>
    public async Task<bool> Finish()
    {
        var door = auth.OpenExpected();
        if (door is null)
        {
            return true;
        }

        try
        {
            var client = restService.CreateRestClient(await door.GetToken());
            if (await restService.Get(new GameSummaryRequest(), client) is { } game)
            {
                await auth.Welcome(game.exists ? door : null);
            }

            return true;
        }
        catch (Exception problem) when (problem is CloudAuthException or HttpRequestException or OperationCanceledException)
        {
            // After a refusal the next start asks again; after any other failure the caller does.
            log.Warning($"[UnfinishedMove]: Nobody knows where the player's game is: {problem.GetType().Name}");
            return problem is CloudAuthException;
        }
    }
}
