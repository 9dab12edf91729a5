using System.Text.RegularExpressions;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Backend.Accounts;

/// <summary>Keeps the names, pictures and friends of players who have signed in with Facebook, and shows them their friends.</summary>
internal static partial class FriendCalls
{
    // Each friend is looked up whenever the game asks for the list, and all other calls wait meanwhile.
    private const int MostFriends = 500;
    private const int LongestName = 40;

    // The games of all who meet the player fetch this picture, so it must come from Facebook.
    private static readonly string[] PictureHosts = [".fbcdn.net", ".fbsbx.com", "graph.facebook.com"];

    public static void Add(CallMap calls)
    {
        calls.Post<UpdateFriendsRequest>(
            "user/friends/update", (call, request) => new UpdateFriendsResponse { success = Update(call, request.friendIds) });
        calls.Get("user/friends/{friends?}", Describe);
        calls.Post<FacebookChangeProfileDataRequest>(
            "user/profile/update", (call, request) => new FacebookChangeProfileDataResponse { successful = Introduce(call, request) });
    }

    private static bool Update(Call call, IReadOnlyList<string> friends)
    {
        if (Friends.FacebookIdOf(call, call.PlayerId) is null)
        {
            return false;
        }

        call.Documents.Set(FriendList.PathOf(call.PlayerId), new FriendList([.. friends.Distinct().Take(MostFriends)]));
        return true;
    }

    /// <summary>The friends whom the call names, or all if it names none.</summary>
    private static FacebookFriendsResponse Describe(Call call)
    {
        string[] asked = call.Text("friends").Split(',', StringSplitOptions.RemoveEmptyEntries);
        return new()
        {
            friends =
            [
                .. from friend in Friends.Of(call, call.PlayerId)
                   where asked.Length == 0 || asked.Contains(friend.Value)
                   let player = Player.Find(call, friend.Key)
                   where player is not null
                   select new FacebookUserData
                   {
                       uid = friend.Key,
                       fbId = friend.Value,
                       name = player.State.Name,
                       avatarUrl = player.State.Avatar,
                   },
            ],
        };
    }

    private static bool Introduce(Call call, FacebookChangeProfileDataRequest request)
    {
        if (!IsFace(request.avatarUrl)
            || Friends.FacebookIdOf(call, call.PlayerId) is null || Player.Find(call) is not { } player)
        {
            return false;
        }

        // The picture also counts if the name is refused.
        string name = request.name.Trim();
        bool isName = IsName(name);
        (player.State.Name, player.State.Avatar) = (isName ? name : player.State.Name, request.avatarUrl);
        player.Save();
        return isName;
    }

    private static bool IsName(string text) =>
        text.Length is > 0 and <= LongestName && !text.Any(char.IsControl) && !Link().IsMatch(text);

    private static bool IsFace(string address) =>
        int.TryParse(address, out int face) ? face is >= 0 and < NewPlayer.Avatars
        : Uri.TryCreate(address, UriKind.Absolute, out var picture)
            && picture.Scheme == Uri.UriSchemeHttps
            && address.Length <= Account.LongestText
            && PictureHosts.Any(host => picture.Host.EndsWith(host, StringComparison.Ordinal));

    // The name stands in messages on other players' desktops, which make links of such text.
    [GeneratedRegex(@"[/:@]|\bwww\d*\.", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Link();
}
