using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Accounts;

/// <summary>Asks whether somebody already plays with this account.</summary>
public sealed class IsUserExistsRequest(string uid) : Request<IsUserExistsResponse>($"anon/account/exists")
{
    public string uid { get; } = uid;
}

/// <summary>Whether the account has a player.</summary>
public sealed record IsUserExistsResponse : IResponse
{
    public bool exists { get; init; }
}

/// <summary>Asks how far the signed-in player's game has come. If there is none yet, this doesn't begin one.</summary>
public sealed class GameSummaryRequest() : Request<GameSummaryResponse>($"guest/account/game");

/// <summary>How far a player's game has come.</summary>
public sealed record GameSummaryResponse : IResponse
{
    public bool exists { get; init; }
    public string name { get; init => field = value ?? ""; } = "";
    public string avatarUrl { get; init => field = value ?? ""; } = "";
    public int villageLevel { get; init; }
    public int townHallStage { get; init; }
    public long coins { get; init; }
}

/// <summary>Moves a guest's progress to the account that is signed in.</summary>
public sealed class LinkGuestToCurrentAccountRequest(string guestToken) : Request<LinkGuestToCurrentAccountResponse>($"guest/account/move")
{
    public string guestToken { get; } = guestToken;
}

/// <summary>Whether the progress has moved.</summary>
public sealed record LinkGuestToCurrentAccountResponse : IResponse
{
    public bool successful { get; init; }
}
