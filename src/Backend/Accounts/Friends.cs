using HoardQuest.Backend.Calls;

namespace HoardQuest.Backend.Accounts;

/// <summary>The Facebook ids of those whom a player names as friends.</summary>
internal sealed record FriendList(IReadOnlyList<string> Ids)
{
    public static string PathOf(string uid) => $"friends/{uid}";
}

/// <summary>Knows who are friends. The lists come from their games, so two are friends only if each has named the other.</summary>
internal static class Friends
{
    /// <summary>The ids of a player's friends who have signed in here, with the ids that Facebook knows them by.</summary>
    public static IReadOnlyDictionary<string, string> Of(Call call, string uid)
    {
        Dictionary<string, string> friends = [];
        if (FacebookIdOf(call, uid) is { } me)
        {
            foreach (string id in NamedBy(call, uid).Where(id => id != me))
            {
                if (AccountService.FindUser(call.Documents, AccountService.FacebookProvider, id) is { } friend
                    && NamedBy(call, friend).Contains(me))
                {
                    friends[friend] = id;
                }
            }
        }

        return friends;
    }

    public static string? FacebookIdOf(Call call, string uid) =>
        call.Documents.Find<Account>(Account.PathOf(uid))?.Providers
            .FirstOrDefault(static provider => provider.ProviderId == AccountService.FacebookProvider)?.UserId;

    private static IReadOnlyList<string> NamedBy(Call call, string uid) =>
        call.Documents.Find<FriendList>(FriendList.PathOf(uid))?.Ids ?? [];
}
