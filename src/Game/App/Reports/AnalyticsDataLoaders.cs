/*
 * Prepares the analytics while a player's game loads, in two steps that finish without waiting for
 * the network. One starts the analytics controller and replaces the follower of new players; the
 * other copies the server's play counts into the shared analytics model and posts two of them
 * back. The event factory's helper later reads the started and finished counts from that model.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.App.Reports;

/// <summary>Begins a new session of the analytics.</summary>
internal sealed class AnalyticsDataLoader(Container container, ZAnalyticsController analyticsController)
    : BaseDataLoader("analytics_init", "analytics_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        analyticsController.Initialize();
        // A new instance takes the current time as the start of its session, so durations count
        // from this load. Whoever resolved the former instance earlier still holds that one.
        container.Rebind(container.Create<AppMetricaAnalyticsController>());
        return Task.CompletedTask;
    }
}

/// <summary>Compares with the server how often the player has played.</summary>
internal sealed class AnalyticsGameplayDataLoader(ZAnalyticsModel analyticsModel, IRESTService restService, ZLog log)
    : BaseDataLoader("analytics_data_requested", "analytics_data_received")
{
    protected override Task Load(RequiredData requiredData)
    {
        // The main response must already be among the required data.
        var counts = requiredData.Get<GameModelMainResponse>().analyticsResponse;
        analyticsModel.SetGameplayStarted(counts.gameplayStarted);
        analyticsModel.SetGameplayFinished(counts.gameplayFinished);
        analyticsModel.SetGameplayCountDuel(counts.gameplayCountDuel);
        analyticsModel.SetGameplayCountVillageRaid(counts.gameplayCountVillageRaid);
        analyticsModel.SetGameplayCountVillageAttack(counts.gameplayCountVillageAttack);
        log.Message<AnalyticsGameplayDataLoader>("Registering gameplay data.");
        // The report is built from the model after the setters have run, not from the response
        // itself.
        SetAnalyticsGameplayDataRequest report = new(analyticsModel.GameplayStarted, analyticsModel.GameplayFinished);
        // Forget lets loading go on without the server's answer, so nothing here depends on it.
        restService.Post(report).Forget();
        return Task.CompletedTask;
    }
}
