using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Duel;

/// <summary>Says that the player is ready for a round.</summary>
public sealed class DuelReadyRequest(string roomID, int round) : Request<DuelReadyResponse>($"guest/duel/ready/{roomID}/{round}");

/// <summary>The server has taken note.</summary>
public sealed record DuelReadyResponse : IResponse;

/// <summary>Throws the dice; the guided duel names the result.</summary>
public sealed class DuelDiceRequest(string roomID, DiceResult? definedResult = null)
    : Request<DuelDiceResponse>(definedResult is { } result
        ? (RequestPath)$"guest/duel/dice_tutorial/{roomID}/{result}"
        : $"guest/duel/dice/{roomID}");

/// <summary>The player's throw.</summary>
public sealed record DuelDiceResponse : IResponse
{
    /// <summary>Milliseconds.</summary>
    public int timeToRoundEnd { get; init; }

    public DiceResult Result { get; init; }
}

/// <summary>Throws the dice for an opponent that the server plays; the guided duel names the result.</summary>
public sealed class DuelMoveBotRequest(string roomID, DiceResult? definedResult = null)
    : Request<DuelMoveBotResponse>(definedResult is { } result
        ? (RequestPath)$"guest/duel/move_bot_tutorial/{roomID}/{result}"
        : $"guest/duel/move_bot/{roomID}");

/// <summary>The opponent's throw.</summary>
public sealed record DuelMoveBotResponse : IResponse
{
    public DiceResult Result { get; init; }
}

/// <summary>Asks the server to end a round whose time is over.</summary>
public sealed class DuelRoundCheckRequest(string roomID, int round) : Request<DuelRoundCheckResponse>($"guest/duel/check/{roomID}/{round}");

/// <summary>The round has ended if its time was over.</summary>
public sealed record DuelRoundCheckResponse : IResponse;

/// <summary>Repairs the player's castle for coins.</summary>
public sealed class DuelCastleRepairRequest(string roomID) : Request<DuelCastleRepairResponse>($"guest/duel/repair/{roomID}");

/// <summary>The player's coins after the repair.</summary>
public sealed record DuelCastleRepairResponse : IResponse
{
    public long coinsLeft { get; init; }
    public bool success { get; init; }
}

/// <summary>Gives a round more time, because the guided duel has stopped it.</summary>
public sealed class DuelAddTimerSecondsRequest(string roomId, int numSeconds)
    : Request<DuelAddTimerSecondsResponse>($"guest/duel/add_seconds/{roomId}/{numSeconds}")
{
    public string roomId { get; } = roomId;
    public int numSeconds { get; } = numSeconds;
}

/// <summary>The round has more time.</summary>
public sealed record DuelAddTimerSecondsResponse : IResponse;

/// <summary>Leaves a duel, which loses it.</summary>
public sealed class DuelExitRequest(string roomID) : Request<DuelExitResponse>($"guest/duel/exit/{roomID}");

/// <summary>The player has left the duel.</summary>
public sealed record DuelExitResponse : IResponse;
