using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Accounts;

/// <summary>Asks what signing in with Facebook pays.</summary>
public sealed class GetRewardDataForFacebookConnectRequest()
    : Request<GetRewardDataForFacebookConnectResponse>($"guest/facebook/connect/data");

/// <summary>What signing in with Facebook pays.</summary>
public sealed record GetRewardDataForFacebookConnectResponse : IResponse
{
    public long coinsReward { get; init; }
    public long energyReward { get; init; }
}

/// <summary>Takes the reward for signing in with Facebook. The client takes over the new balances at once.</summary>
public sealed class ReceiveRewardForMigratingToFacebookRequest()
    : Request<ReceiveRewardForMigratingToFacebookResponse>($"guest/receiveReward");

/// <summary>Takes the reward for signing in with Facebook. The client first shows the gain.</summary>
public sealed class ReceiveRewardForMigratingToFacebookNotSynchRequest()
    : Request<ReceiveRewardForMigratingToFacebookResponse>($"guest/receiveReward/notSynch");

/// <summary>The player's balances after the reward.</summary>
public sealed record ReceiveRewardForMigratingToFacebookResponse : IResponse
{
    public bool successful { get; init; }
    public long coins { get; init; }
    public int energy { get; init; }
}

/// <summary>Takes the bonus for rating the game.</summary>
public sealed class ReceiveRewardBeforeReviewFacebookRequest()
    : Request<ReceiveRewardBeforeReviewFacebookResponse>($"guest/receiveRewardBeforeReview");

/// <summary>The player's balances after the bonus.</summary>
public sealed record ReceiveRewardBeforeReviewFacebookResponse : IResponse
{
    public bool successful { get; init; }
    public long coins { get; init; }
    public int energy { get; init; }
}
