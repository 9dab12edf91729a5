using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Accounts;

/// <summary>Tells the server whom the player has invited, by their Facebook ids.</summary>
public sealed class FacebookAppInviteRequest(IEnumerable<string> ids) : Request<FacebookAppInviteResponse>($"guest/invites/{ids}");

/// <summary>Whether the server has noted the invitations.</summary>
public sealed record FacebookAppInviteResponse : IResponse
{
    public bool successful { get; init; }
}

/// <summary>Takes the rewards for invited friends who have begun to play since the last time.</summary>
public sealed class FacebookInviteRewardsRequest() : Request<FacebookInviteRewardsResponse>($"guest/checkRewards");

/// <summary>The friends for whom the player has just been rewarded.</summary>
public sealed record FacebookInviteRewardsResponse : IResponse
{
    public bool successful { get; init; }

    /// <summary>Their names in the game.</summary>
    public IReadOnlyList<string> rewardGivenFor { get; init => field = value ?? []; } = [];
}
