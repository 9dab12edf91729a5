using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>A player's row in a tournament.</summary>
/// <param name="Place">Counted from 1; null for a player without chips, or beyond the first hundred.</param>
/// <param name="Name">The player's name.</param>
/// <param name="Coins">The player's chips.</param>
/// <param name="Avatar">The player's face.</param>
/// <param name="Reward">What the place would pay.</param>
/// <param name="IsSelf">Whether this is the player who looks at the ranking.</param>
public sealed record TournamentRatingItemData(
    int? Place, string Name, long Coins, PictureId? Avatar, IReadOnlyList<RewardItem> Reward, bool IsSelf = false);

/// <summary>Reads who is in front in a tournament, and where the player is.</summary>
public sealed class TournamentRating(
    IFirestoreProvider cloud,
    ITournamentsManager tournaments,
    IEventsService eventsService,
    IPlayerModel player,
    UrlSpritesContainer sprites,
    GuestProfileSettings faces,
    Log log)
{
    private const int MaxRecords = 100;
    private const int MaxRecordsInRatingList = 5;

    /// <summary>The first five rows, and below them the player's own if it isn't among them. Empty if the ranking can't be read.</summary>
    public async Task<IReadOnlyList<TournamentRatingItemData>> Load(string eventId)
    {
        if (tournaments.TournamentsSettings.FirstOrDefault(tournament => tournament.GameEventId == eventId) is not { } tournament)
        {
            return [];
        }

        var profile = player.Profile.CurrentValue;
        string path = $"tournaments/{tournament.Id}/rating";
        IReadOnlyList<(string Id, TournamentUserRecord Data)> records;
        TournamentUserRecord? own = null;
        try
        {
            records = await cloud.DefaultInstance.Query<TournamentUserRecord>(path, "coins", descending: true, MaxRecords);
            if (profile is not null && records.All(record => record.Id != profile.Uid))
            {
                own = await cloud.DefaultInstance.Get<TournamentUserRecord>($"{path}/{profile.Uid}");
            }
        }
        catch (Exception problem) when (problem is HttpRequestException or OperationCanceledException)
        {
            log.Error(problem, "Failed to get Tournament rating.");
            return [];
        }

        var ranked = records.Where(static record => record.Data.coins > 0).Index().ToArray();
        var rows = await Task.WhenAll(ranked
            .Where(entry => entry.Index < MaxRecordsInRatingList || entry.Item.Id == profile?.Uid)
            .Select(async entry => new TournamentRatingItemData(
                entry.Index + 1,
                entry.Item.Data.name,
                entry.Item.Data.coins,
                await sprites.ConvertUriToSpriteAsync(entry.Item.Data.avatarUrl, faces),
                RewardHelper.GetGoods(tournament.RewardIds.ElementAtOrDefault(entry.Index), eventsService),
                entry.Item.Id == profile?.Uid)));
        return profile is null || rows.Any(static row => row.IsSelf)
            ? rows
            : [.. rows, new(null, profile.Name, own?.coins ?? 0, profile.Avatar, [], IsSelf: true)];
    }
}
