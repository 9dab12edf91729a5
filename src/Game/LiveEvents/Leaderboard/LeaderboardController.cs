/*
 * Fetches the ranking from the server, loads the players' faces and then replaces the list in the
 * shared model, best rating first. Update drives it all; Convert turns each answer and its face
 * into a character with the help of ListsOf and PositionsOf. Readers of the model see the old list
 * until the last face has come.
 */
using System.Globalization;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents.Leaderboard;

/// <summary>Keeps the ranking up to date.</summary>
public interface ILeaderboardController
{
    /// <summary>Asks the server for the present ranking; without an answer the old one stays.</summary>
    Task Update();
}

public sealed class LeaderboardController(
    LeaderboardModel model, IRESTService restService, UrlSpritesContainer spriteLoader, GuestProfileSettings faces, GameLoop loop, Log log)
    : ILeaderboardController
{
    public async Task Update()
    {
        if (await restService.Get(new TournamentPlayersRequest()) is not { } response)
        {
            return;
        }

        // Taken after the answer, so the logged time covers the faces and not the request.
        long answered = loop.RealTime.GetTimestamp();

        // From now on only the faces of those who are ranked now are remembered.
        var icons = response.players
            .Select(player => spriteLoader.ConvertUriToSpriteAsync(player.avatarUrl, faces, toMain: false)).ToArray();
        // ToArray has already started the requests for the faces. A lazy Select would start them
        // only after this call.
        spriteLoader.EndClean();
        // WhenAll keeps the order of its tasks, so Zip gives each player the right face. Equal
        // ratings stay in the server's order.
        model.Characters =
            [.. response.players.Zip(await Task.WhenAll(icons), Convert).OrderByDescending(static player => player.PointOfRaiting)];
        log.Info(string.Create(
            CultureInfo.InvariantCulture,
            $"TournamentController.Update WITH tasks list completed in {loop.RealTime.GetElapsedTime(answered).TotalSeconds}s"));
    }

    private TournamentCharacter Convert(TournamentResponsePlayerInfo player, PictureId? icon) => new()
    {
        Name = player.name,
        Icon = icon,
        PointOfRaiting = player.rating,
        IsPlayer = player.uid == restService.UserId.CurrentValue,
        Lists = ListsOf(player).ToHashSet(),
        CustomPositions = player.customPosition ? PositionsOf(player) : null,
    };

    /// <summary>
    /// The flags are independent: a player can be in several lists or in none.
    /// </summary>
    private static IEnumerable<TournamentState> ListsOf(TournamentResponsePlayerInfo player)
    {
        if (player.isFriend)
        {
            yield return TournamentState.Friends;
        }

        if (player.sameCountry)
        {
            yield return TournamentState.Country;
        }

        if (player.isGlobal)
        {
            yield return TournamentState.Global;
        }
    }

    /// <summary>
    /// Names match in any case, so "friends" gives Friends; names that don't parse are dropped. No
    /// two keys may mean the same list, or ToDictionary throws.
    /// </summary>
    private static Dictionary<TournamentState, int> PositionsOf(TournamentResponsePlayerInfo player) => player.position
        .Where(static place => Enum.TryParse<TournamentState>(place.Key, ignoreCase: true, out _))
        .ToDictionary(static place => Enum.Parse<TournamentState>(place.Key, ignoreCase: true), static place => place.Value);
}
