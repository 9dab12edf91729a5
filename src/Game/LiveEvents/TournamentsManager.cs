using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Game.LiveEvents;

/// <summary>Runs the tournaments.</summary>
public interface ITournamentsManager : IGameService;

/// <summary>The server runs no tournaments yet, so there is nothing to wait for.</summary>
public sealed class TournamentsManager : LiveEventsService, ITournamentsManager
{
    protected override void Start(string serverVersion) => BeReady();
}
