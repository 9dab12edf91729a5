using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Accounts;

/// <summary>Tells the server who the player's friends are.</summary>
public sealed class UpdateFriendsRequest(IReadOnlyList<string> friendIds) : Request<UpdateFriendsResponse>($"user/friends/update")
{
    public IReadOnlyList<string> friendIds { get; } = friendIds ?? [];
}

/// <summary>Whether the friends were stored.</summary>
public sealed record UpdateFriendsResponse : IResponse
{
    public bool success { get; init; }
}

/// <summary>Asks which of these friends play, and under which name.</summary>
public sealed class FacebookFriendsRequest(IEnumerable<string> ids) : Request<FacebookFriendsResponse>($"user/friends/{ids}");

/// <summary>The friends who play.</summary>
public sealed record FacebookFriendsResponse : IResponse
{
    public IReadOnlyList<FacebookUserData> friends { get; init => field = value ?? []; } = [];
}

/// <summary>A friend who plays.</summary>
public sealed record FacebookUserData
{
    public string uid { get; init => field = value ?? ""; } = "";
    public string avatarUrl { get; init => field = value ?? ""; } = "";
    public string name { get; init => field = value ?? ""; } = "";
    public string fbId { get; init => field = value ?? ""; } = "";
}

/// <summary>Gives the player the name and picture of the linked account.</summary>
public sealed class FacebookChangeProfileDataRequest(string name, string avatarUrl)
    : Request<FacebookChangeProfileDataResponse>($"user/profile/update/")
{
    public string name { get; } = name ?? "";
    public string avatarUrl { get; } = avatarUrl ?? "";
}

/// <summary>Whether name and picture were stored.</summary>
public sealed record FacebookChangeProfileDataResponse : IResponse
{
    public bool successful { get; init; }
}
