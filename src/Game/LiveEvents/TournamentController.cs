using HoardQuest.Game.Server;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents;

/// <summary>The ranking of all players.</summary>
public interface ITournamentModel
{
    IReadOnlyList<TournamentResponsePlayerInfo> Players { get; }
}

public sealed class TournamentModel : ITournamentModel
{
    public IReadOnlyList<TournamentResponsePlayerInfo> Players { get; set; } = [];
}

/// <summary>Keeps the ranking up to date.</summary>
public interface ITournamentController
{
    /// <summary>Asks the server for the present ranking; without an answer the old one stays.</summary>
    Task Update();
}

public sealed class TournamentController(TournamentModel model, IRESTService restService) : ITournamentController
{
    public async Task Update()
    {
        if (await restService.Get<TournamentPlayersRequest, TournamentPlayersResponse>(new TournamentPlayersRequest()) is { } response)
        {
            model.Players = response.players;
        }
    }
}
