/*
 * Fetches the ranking, waits for the players' faces and swaps the finished list into the shared
 * model in one step. Update does the work and uses Convert for each player. If loading a face
 * throws, the swap isn't reached and the old list stays.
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
public interface ITournamentController
{
    /// <summary>Asks the server for the present ranking; without an answer the old one stays.</summary>
    Task Update();
}

public sealed class TournamentController(
    LeaderboardModel model, IRESTService restService, UrlSpritesContainer spriteLoader, GameLoop loop, Log log)
    : ITournamentController
{
    public async Task Update()
    {
        if (await restService.Get(new TournamentPlayersRequest()) is not { } response)
        {
            return;
        }

        long answered = loop.RealTime.GetTimestamp();

        // From now on only the faces of those who are ranked now are remembered.
        var icons = response.players
            .Select(player => spriteLoader.ConvertUriToSpriteAsync(player.avatarUrl, toMain: false)).ToArray();
        // Must follow ToArray, which starts the loading of the faces that are to be kept.
        spriteLoader.EndClean();
        // Tasks and players have the same order, so Zip pairs them by index. The views rely on the
        // descending order, as they take a player's index for the place.
        model.Characters =
            [.. response.players.Zip(await Task.WhenAll(icons), Convert).OrderByDescending(static player => player.PointOfRaiting)];
        log.Info(string.Create(
            CultureInfo.InvariantCulture,
            $"TournamentController.Update WITH tasks list completed in {loop.RealTime.GetElapsedTime(answered).TotalSeconds}s"));
    }

    /// <summary>
    /// The named places are passed on even if customPosition is false; HasCustomPosition tells
    /// readers whether to use them.
    /// </summary>
    private TournamentCharacter Convert(TournamentResponsePlayerInfo player, PictureId? icon) => new()
    {
        Name = player.name,
        Icon = icon,
        PointOfRaiting = player.rating,
        IsPlayer = player.uid == restService.UserId.CurrentValue,
        IsGlobal = player.isGlobal,
        IsFriend = player.isFriend,
        IsInOneCountry = player.sameCountry,
        HasCustomPosition = player.customPosition,
        CustomPositions = player.position,
    };
}
