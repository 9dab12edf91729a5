/*
 * Copies the session number from the server's main response into the analytics model, and reports
 * an extra event when that number is one of the milestones.
 */
using System.Globalization;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.App.Reports;

/// <summary>Notes which session this is.</summary>
internal sealed class GameSessionIdLoader(IAnalyticsController analyticsController, ZAnalyticsModel analyticsModel)
    : BaseDataLoader("game_session_id_requested", "game_session_id_received")
{
    protected override Task Load(RequiredData requiredData)
    {
        long sessionId = requiredData.Get<GameModelMainResponse>().analyticsResponse.sessionId;
        // Set before the event is logged, so that whatever reads the model while reporting finds
        // the new number. Session 7, if a milestone, is reported as "session_7".
        analyticsModel.SetSessionId(sessionId);
        if (Milestones.Contains(sessionId))
        {
            string name = string.Create(CultureInfo.InvariantCulture, $"session_{sessionId}");
            analyticsController.LogAppEvent(AnalyticsAppEvent.ZAppsFlyerEvent, (ZAnalyticsEventConstants.NameField, name));
        }

        return Task.CompletedTask;
    }
}
