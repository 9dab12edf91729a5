/*
 * Binds one shared LeaderboardModel under two types: the controller writes through the class,
 * windows read through the interface.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Loading;

namespace HoardQuest.Game.LiveEvents.Leaderboard;

/// <summary>Sets up the ranking of all players.</summary>
internal sealed class TournamentDataLoader(Container container) : BaseDataLoader("tournament_init", "tournament_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        LeaderboardModel model = new();
        container.Rebind(model);
        container.Rebind<ITournamentModel>(model);
        // Comes after the model is bound, since the controller takes it from the container.
        container.Rebind<ITournamentController>(container.Create<TournamentController>());
        return Task.CompletedTask;
    }
}
