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
