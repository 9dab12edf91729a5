using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Http;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Game.Accounts;

/// <summary>
/// Finds out at the start whether a guest's game had moved to his account when the last run ended, and lets him in where it is.
/// </summary>
public sealed class UnfinishedMove(CloudAuth auth, IRESTService restService, Log log)
{
    public async Task Finish()
    {
        using var door = auth.OpenExpected();
        if (door is null)
        {
            return;
        }

        try
        {
            using var client = restService.CreateRestClient();
            client.SetAuthenticator(new FirestoreAuthenticator(await door.GetToken()));
            if (await restService.Get(new GameSummaryRequest(), client) is { } game)
            {
                await auth.Welcome(game.exists ? door : null);
            }
        }
        catch (Exception problem) when (problem is CloudAuthException or HttpRequestException or OperationCanceledException)
        {
            // The next start asks again.
            log.Warning($"[UnfinishedMove]: Nobody knows where the player's game is: {problem.GetType().Name}");
        }
    }
}
