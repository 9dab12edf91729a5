/*
 * Answers two guest calls: one reads the player's name, picture and connect-reward flag, the other
 * replaces name and picture together. Both new values come from the route and are checked before
 * either is written.
 */
using System.Globalization;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Backend.Accounts;

/// <summary>The name and the picture by which others know a player.</summary>
internal static class ProfileCalls
{
    public static void Add(CallMap calls)
    {
        calls.Play("guest/profile/load", Describe);
        calls.Play("guest/profile/change/{name}/{avatar}", Change);
    }

    private static ProfileDataResponse Describe(Player player)
    {
        player.Call.SynchroniseBalances();
        return new()
        {
            name = player.State.Name,
            avatarUrl = player.State.Avatar,
            receivedConnectReward = player.State.Gifts.ConnectRewardTaken,
        };
    }

    private static GuestChangeProfileDataResponse Change(Player player)
    {
        string name = player.Call.Text("name");
        long avatar = player.Call.Number("avatar");
        // One bad value refuses both: a good name with avatar -1, or with NewPlayer.Avatars
        // itself, changes nothing.
        if (!GuestName.IsAllowed(name) || avatar is < 0 or >= NewPlayer.Avatars)
        {
            return new();
        }

        player.State.Name = name;
        // Stored as text because the same field may hold a picture's web address, which
        // FriendCalls puts there.
        player.State.Avatar = avatar.ToString(CultureInfo.InvariantCulture);
        return new() { successful = true };
    }
}
