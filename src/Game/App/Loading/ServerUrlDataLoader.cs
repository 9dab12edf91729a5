/*
 * Settles which server the game talks to before the other requests go out. A local server takes
 * the client's own version, otherwise FollowRoute asks for version, address and analytics switch;
 * both ways then refresh the user id.
 */
using System.Globalization;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.App.Loading;

/// <summary>Asks which server this version of the game plays on.</summary>
internal sealed class ServerUrlDataLoader(
    IRESTService restService, ProjectBuildSettings projectBuildSettings, IAnalyticsController analyticsController, Log log)
    : BaseDataLoader("started_request_server", "finished_request_server")
{
    protected override async Task Load(RequiredData requiredData)
    {
        if (projectBuildSettings.UseLocalServer)
        {
            // The invariant culture keeps the version's spelling the same whatever language the
            // system uses.
            projectBuildSettings.SetServerVersion(projectBuildSettings.ClientVersion.ToString(CultureInfo.InvariantCulture));
        }
        else
        {
            await FollowRoute();
        }

        // Comes after the route, so that the id is refreshed with the chosen server already set.
        restService.RefreshUserId();
        analyticsController.LogAppEvent(AnalyticsAppEvent.Technical, ("step_name", "received_current_server_url"));
    }

    private async Task FollowRoute()
    {
        // Throws before anything is changed, so a missing answer leaves version, analytics and
        // address as they were.
        var route = await restService.Get(new ServerDataRequest(projectBuildSettings.ClientVersion))
            ?? throw new InvalidOperationException("The server names no address for the game.");
        log.Info($"Current server version: {route.serverVersion}");
        log.Info($"Current server url: {route.url}");
        projectBuildSettings.SetServerVersion(route.serverVersion);
        projectBuildSettings.SetAnalyticsEnabled(route.analytics);
        restService.UpdateUrl(route);
    }
}
