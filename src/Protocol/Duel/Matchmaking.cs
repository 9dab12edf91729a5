using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Duel;

/// <summary>Looks for an opponent.</summary>
public sealed class JoinToDuelQueueRequest(string serverVersion) : Request<JoinToDuelQueueResponse>($"guest/duel/join/{serverVersion}/");

/// <summary>Starts the guided first duel, or resumes it.</summary>
public sealed class JoinToTutorialDuelQueueRequest() : Request<JoinToDuelQueueResponse>($"guest/duel/join_tutorial/");

/// <summary>The room where the duel will be fought, and its rules.</summary>
public sealed record JoinToDuelQueueResponse : IResponse
{
    public string roomID { get; init => field = value ?? ""; } = "";
    public DateTimeOffset startTime { get; init; }
    public DuelSettings? settings { get; init; }
    public DuelReward guaranteedReward { get; init; }
    public bool IsTutorial { get; init; }
}

/// <summary>Gives up looking for an opponent.</summary>
public sealed class ExitDuelQueueRequest(string roomID) : Request<ExitDuelQueueResponse>($"guest/duel/exitQueue/{roomID}");

/// <summary>The search is over.</summary>
public sealed record ExitDuelQueueResponse : IResponse;

/// <summary>Ends the search, and asks who the opponent is.</summary>
public sealed class SecondPlayerRequest(string roomID) : Request<SecondPlayerResponse>($"guest/duel/secondPlayer/{roomID}");

/// <summary>The opponent.</summary>
public sealed record SecondPlayerResponse : IResponse
{
    /// <summary>The number of a built-in picture, or an address.</summary>
    public string url { get; init => field = value ?? ""; } = "";

    public string name { get; init => field = value ?? ""; } = "";
}
