using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;

namespace HoardQuest.Backend.Accounts;

/// <summary>The Facebook ids of those whom a player has invited and who haven't begun to play.</summary>
internal sealed record Invitations(IReadOnlyList<string> Ids)
{
    public static string PathOf(string uid) => $"invitations/{uid}";
}

/// <summary>
/// Keeps whom players have invited, and pays them for each friend who then begins to play. The ids come from the player's game, so they may
/// be invented. Nobody can sign in with an invented one.
/// </summary>
internal static class InvitationCalls
{
    // Each is looked up whenever the game starts, and all other calls wait meanwhile. The oldest go first.
    private const int MostInvited = 500;
    private const int LongestId = 20;

    public static void Add(CallMap calls)
    {
        calls.Get("guest/invites/{friends?}", static call => new FacebookAppInviteResponse
        {
            successful = Invite(call, call.Text("friends").Split(',')),
        });
        calls.Play("guest/checkRewards", PayForFriends);
    }

    private static bool Invite(Call call, string[] friends)
    {
        if (Friends.FacebookIdOf(call, call.PlayerId) is not { } me || !friends.All(IsId))
        {
            return false;
        }

        var news = friends.Where(friend => friend != me && FindPlayer(call, friend) is null);
        call.Documents.Set(
            Invitations.PathOf(call.PlayerId), new Invitations([.. InvitedBy(call).Union(news).TakeLast(MostInvited)]));
        return true;
    }

    private static FacebookInviteRewardsResponse PayForFriends(Player player)
    {
        var invited = InvitedBy(player.Call).ToLookup(friend => FindPlayer(player.Call, friend));
        Player[] newcomers = [.. invited.Select(static friend => friend.Key).OfType<Player>()];
        if (newcomers.Length > 0)
        {
            player.Call.Documents.Set(Invitations.PathOf(player.Uid), new Invitations([.. invited[null]]));
        }

        // Another player may have invited the same friend, and been paid.
        newcomers = [.. newcomers.Where(static friend => !friend.State.Gifts.InviterIsPaid)];
        foreach (var friend in newcomers)
        {
            friend.State.Gifts.InviterIsPaid = true;
            friend.Save();
            player.AddCoins(player.Settings<InitialSettings>().facebookInviteCoins);
            player.AddEnergy(player.Settings<InitialSettings>().facebookInviteEnergy);
            player.Call.SynchroniseBalances();
        }

        return new() { successful = true, rewardGivenFor = [.. newcomers.Select(static friend => friend.State.Name)] };
    }

    private static bool IsId(string text) => text.Length is > 0 and <= LongestId && text.All(char.IsAsciiDigit);

    private static IReadOnlyList<string> InvitedBy(Call call) =>
        call.Documents.Find<Invitations>(Invitations.PathOf(call.PlayerId))?.Ids ?? [];

    private static Player? FindPlayer(Call call, string friend) =>
        AccountService.FindUser(call.Documents, AccountService.FacebookProvider, friend) is { } uid ? Player.Find(call, uid) : null;
}
