using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Accounts;

/// <summary>Asks for the player's name and picture.</summary>
public sealed class ProfileDataRequest() : Request<ProfileDataResponse>($"guest/profile/load");

/// <summary>The player's name and picture.</summary>
public sealed record ProfileDataResponse : IResponse
{
    public string name { get; init => field = value ?? ""; } = "";

    /// <summary>The number of a built-in picture, or an address.</summary>
    public string avatarUrl { get; init => field = value ?? ""; } = "";

    public bool receivedConnectReward { get; init; }
}

/// <summary>Changes a guest's name and picture.</summary>
public sealed class GuestChangeProfileDataRequest(string name, int avatar)
    : Request<GuestChangeProfileDataResponse>($"guest/profile/change/{name}/{avatar}");

/// <summary>Whether name and picture were accepted.</summary>
public sealed record GuestChangeProfileDataResponse : IResponse
{
    public bool successful { get; init; }
}
