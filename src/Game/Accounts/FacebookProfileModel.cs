using HoardQuest.Engine.Drawing;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Accounts;

/// <summary>What only a profile from Facebook tells.</summary>
public interface IFacebookProfileModel
{
    string FacebookUid { get; }

    string Email { get; }

    /// <summary>The web address of the player's picture, or the number of one of the game's own faces.</summary>
    string AvatarUrl { get; }
}

/// <summary>The profile of a player who has come in with Facebook.</summary>
public sealed class FacebookProfileModel : IFacebookProfileModel, IProfileModel
{
    private readonly List<string> _invitedFriends = [];

    public UserType UserType => UserType.Facebook;

    public required string Name { get; init; }

    public string LastName { get; init; } = "";

    public required string Uid { get; init; }

    public required string FacebookUid { get; init; }

    public string Email { get; init; } = "";

    public string AvatarUrl { get; init; } = "";

    public PictureId? Avatar { get; init; }

    public bool ReceivedConnectReward { get; set; }

    /// <summary>The Facebook ids of those whom the player has invited since the profile was loaded.</summary>
    public IReadOnlyList<string> InvitedFriends => _invitedFriends;

    public void ReceiveReward() => ReceivedConnectReward = true;

    public void AddInvitedFriends(IEnumerable<string> friends) => _invitedFriends.AddRange(friends.Distinct().Except(_invitedFriends));
}
