using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>A player's row in a tournament.</summary>
/// <param name="Place">Counted from 1; null in the player's own row below the others.</param>
/// <param name="Name">The player's name.</param>
/// <param name="Coins">The player's chips.</param>
/// <param name="Avatar">The player's face.</param>
/// <param name="Reward">What the place would pay.</param>
/// <param name="IsSelf">Whether this is the own row of the player who looks at the ranking, below the others.</param>
public sealed record TournamentRatingItemData(
    int? Place, string Name, long Coins, PictureId? Avatar, IReadOnlyList<RewardItem> Reward, bool IsSelf = false);

/// <summary>Reads who is in front in a tournament.</summary>
public sealed class TournamentRating(
    IFirestoreProvider cloud,
    ITournamentsManager tournaments,
    IEventsService eventsService,
    IPlayerModel player,
    UrlSpritesContainer sprites,
    Log log)
{
    private const int MaxRecords = 100;
    private const int MaxRecordsInRatingList = 5;

    /// <summary>
    /// Loads the first five, and below them the player's own row if it isn't among them. Empty if the ranking can't be read.
    /// </summary>
    public async Task<IReadOnlyList<TournamentRatingItemData>> Load(string eventId)
    {
        if (tournaments.TournamentsSettings.FirstOrDefault(tournament => tournament.GameEventId == eventId) is not { } tournament)
        {
            return [];
        }

        var profile = player.Profile.CurrentValue;
        string path = $"tournaments/{tournament.Id}/rating";
        IReadOnlyList<(string Id, TournamentUserRecord Data)> records;
        TournamentUserRecord? own;
        try
        {
            records = await cloud.DefaultInstance.Query<TournamentUserRecord>(path, "coins", descending: true, MaxRecords);
            own = records.FirstOrDefault(record => record.Id == profile?.Uid).Data;
            if (profile is not null && own is null)
            {
                own = await cloud.DefaultInstance.Get<TournamentUserRecord>($"{path}/{profile.Uid}");
            }
        }
        catch (Exception problem) when (problem is HttpRequestException or OperationCanceledException)
        {
            log.Error(problem, "Failed to get Tournament rating.");
            return [];
        }

        var first = records.Take(MaxRecordsInRatingList).Where(static record => record.Data.coins > 0).ToArray();
        var rows = await Task.WhenAll(first.Select(async (record, index) => new TournamentRatingItemData(
            index + 1,
            record.Data.name,
            record.Data.coins,
            await sprites.ConvertUriToSpriteAsync(record.Data.avatarUrl),
            GoodsOf(index))));
        return profile is null || first.Any(record => record.Id == profile.Uid)
            ? rows
            : [.. rows, new(null, profile.Name, own?.coins ?? 0, profile.Avatar, [], IsSelf: true)];

        RewardItem[] GoodsOf(int index) => RewardHelper.GetGoods(tournament.RewardIds.ElementAtOrDefault(index), eventsService);
    }
}
