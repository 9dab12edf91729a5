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
    /// <summary>False if nobody can be asked now: until it is known, he would begin a new game as a guest.</summary>
    public async Task<bool> Finish()
    {
        using var door = auth.OpenExpected();
        if (door is null)
        {
            return true;
        }

        try
        {
            using var client = restService.CreateRestClient();
            client.SetAuthenticator(new FirestoreAuthenticator(await door.GetToken()));
            if (await restService.Get(new GameSummaryRequest(), client) is { } game)
            {
                await auth.Welcome(game.exists ? door : null);
            }

            return true;
        }
        catch (Exception problem) when (problem is CloudAuthException or HttpRequestException or OperationCanceledException)
        {
            // The next start asks again.
            log.Warning($"[UnfinishedMove]: Nobody knows where the player's game is: {problem.GetType().Name}");
            return problem is CloudAuthException;
        }
    }
}
