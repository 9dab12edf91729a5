using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Duel;

/// <summary>
/// Sends what the server waits for from this side. Each request is repeated until the room shows its effect, so that a lost response
/// can't stall the duel.
/// </summary>
internal sealed class DuelRequests(RoundClock clock, DuelData data, IRESTService restService, GameLoop loop, Random random, Log log)
{
    private const double AskAgainAfter = 2.5;

    private Func<Task> _ask = null!;
    private (int Round, bool IsOver)? _askedIn;
    private double _askAt;

    // What a lesson lets the rival throw, and in which round.
    private (int Round, DiceResult? Result) _botResult;

    /// <summary>Tells the server that the player has come to the duel.</summary>
    public Task Arrive() => restService.Get(ReadyToNextRound(0));

    /// <summary>Asks for the next round. The first player does so a moment earlier, so that they don't both do it.</summary>
    public void GetReady(DuelStanding duel) =>
        Ask(ReadyToNextRound(duel.Round + 1), duel, after: duel.Room.players[0] == duel.Self ? 0 : 1);

    public void Throw(DuelStanding duel, DiceResult? result, DiceResult? botResult)
    {
        _botResult = (duel.Round + 1, botResult);
        Ask(new DuelDiceRequest(data.RoomId, result), duel);
    }

    /// <summary>Lets a rival that the server plays throw, after some thought.</summary>
    public void MoveBot(DuelStanding duel)
    {
        double thought = data.Settings.roundTime / 3000.0 * (1 + random.NextDouble());
        var result = _botResult.Round == duel.Round ? _botResult.Result : null;
        Ask(new DuelMoveBotRequest(data.RoomId, result), duel, after: Math.Min(thought, clock.TimeLeft.TotalSeconds));
    }

    /// <summary>Tells the server that a round is over, and gets ready for the next one.</summary>
    public async Task EndRound(DuelStanding duel)
    {
        await Task.WhenAny(CheckRound(duel), Task.Delay(TimeSpan.FromSeconds(AskAgainAfter), loop.WakingTime));
        log.Info("[DUEL] was attacked");
        GetReady(duel);
    }

    /// <summary>Sends what is due. Called in each frame.</summary>
    public void Attend(DuelStanding duel)
    {
        bool isAsked = _askedIn == (duel.Round, duel.IsRoundOver);

        // A throw doesn't wait until the server has given the time of a pause back.
        if (duel.Room.sessionEnd || loop.RealTime.Seconds < _askAt || (clock.IsPaused && !(isAsked && duel.IsPlayersMove)))
        {
            return;
        }

        // A throw in time counts even if its request was lost: it is sent again, and the round isn't ended.
        if (isAsked || (duel is { Round: > 0, IsRoundOver: false } && clock.TimeLeft <= TimeSpan.Zero))
        {
            _askAt = loop.RealTime.Seconds + AskAgainAfter;
            (isAsked ? _ask() : CheckRound(duel)).Forget();
        }
    }

    // The same request each time, so that the server recognises it.
    private void Ask<TResponse>(Request<TResponse> request, DuelStanding duel, double after = 0)
        where TResponse : class, IResponse
    {
        _ask = () => restService.Get(request, showError: false);
        (_askedIn, _askAt) = ((duel.Round, duel.IsRoundOver), loop.RealTime.Seconds + after);
    }

    private DuelReadyRequest ReadyToNextRound(int round)
    {
        log.Info($"[DUEL] try next round: {round}");
        return new DuelReadyRequest(data.RoomId, round);
    }

    // A new request each time. The last one may have been too early by the server's clock, and a repetition could get its stored response.
    private Task CheckRound(DuelStanding duel)
    {
        log.Info($"[DUEL] Start checking {duel.Round}");
        return restService.Get(new DuelRoundCheckRequest(data.RoomId, duel.Round), showError: false);
    }
}
