/*
 * Checks that AddInvitedFriends keeps each id once, within one call and across calls, in the order
 * of first mention.
 */
using HoardQuest.Game.Accounts;

namespace HoardQuest.Game.Tests.Accounts;

public sealed class ProfileTests
{
    [Fact]
    public void Each_invited_friend_is_remembered_once()
    {
        FacebookProfileModel profile = new() { Name = "Ann", Uid = "1", FacebookUid = "2" };

        profile.AddInvitedFriends(["a", "b", "a"]);
        profile.AddInvitedFriends(["b", "c"]);

        Assert.Equal(["a", "b", "c"], profile.InvitedFriends);
    }
}
