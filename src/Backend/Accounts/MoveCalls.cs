using System.Text.Json.Nodes;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Documents;
using HoardQuest.Backend.Duel;
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Accounts;

/// <summary>Lets a guest go on playing under another account.</summary>
internal static class MoveCalls
{
    // Messages stay behind: they tell of an absence that is over.
    private static readonly string[] Belongings = ["players", .. DocumentAccess.Personal.Except(["messages"])];

    public static void Add(CallMap calls)
    {
        calls.Post<IsUserExistsRequest>("anon/account/exists", (call, request) => new IsUserExistsResponse
        {
            exists = !string.IsNullOrEmpty(request.uid) && Player.Find(call, request.uid) is not null,
        });
        calls.Get("guest/account/game", call => Player.Find(call) is { } player ? Describe(player) : new GameSummaryResponse());
        calls.Post<LinkGuestToCurrentAccountRequest>("guest/account/move", (call, request) => new LinkGuestToCurrentAccountResponse
        {
            successful = Move(call, call.Accounts.FindUser(request.guestToken)),
        });
    }

    private static GameSummaryResponse Describe(Player player) => new()
    {
        exists = true,
        name = player.State.Name,
        avatarUrl = player.State.Avatar,
        villageLevel = player.Level,
        townHallStage = player.State.Village[HouseBonus.TownHall].Stage,
        coins = player.Coins,
    };

    private static bool Move(Call call, string? guest)
    {
        // Nobody's progress is written over. And a game moves only once, because each search for its player has to follow all moves.
        if (guest is null
            || !IsGuest(call, guest)
            || IsGuest(call, call.PlayerId)
            || Player.Find(call, guest) is not { } player
            || Player.Find(call) is not null)
        {
            return false;
        }

        // A duel knows its players by their accounts.
        DuelEnd.Leave(player);
        player.State.Duel = null;
        player.Save();
        TournamentRace.Move(player, call.PlayerId);
        foreach (string collection in Belongings)
        {
            if (call.Documents.Find<JsonNode>($"{collection}/{guest}") is { } belonging)
            {
                call.Documents.Set($"{collection}/{call.PlayerId}", belonging);
                call.Documents.Delete($"{collection}/{guest}");
            }
        }

        MovedGuests.Note(call.Documents, guest, call.PlayerId);
        call.Services.Answers.Move(call.Documents, guest, call.PlayerId);
        return true;
    }

    // Only a guest signs in by password alone.
    private static bool IsGuest(Call call, string uid) =>
        call.Documents.Find<Account>(Account.PathOf(uid))?.Providers is [{ ProviderId: AccountService.PasswordProvider }];
}
