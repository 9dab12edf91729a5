using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.Monetisation;

/// <summary>The packs that are offered to a player for a while. Each is opened once here, and then comes back by the clock.</summary>
internal sealed class OfferBook(Player player)
{
    // A player who comes back after weeks isn't greeted with one offer after the other.
    private static readonly TimeSpan Pause = TimeSpan.FromDays(1);

    private static readonly TimeSpan Shortest = TimeSpan.FromMilliseconds(1);

    private Call Call => player.Call;

    private string Path => OfferRecordModel.PathOf(player.Uid);

    /// <summary>Opens the next offer whose time has come for the first time, if the game has room to show it.</summary>
    public void Open()
    {
        var records = Read(Path);
        BringBack(records);
        FirstOpeningTuning[] unknown =
            [.. Call.Tuning.Server.Offers.FirstOpenings.Where(opening => IsDue(opening) && !records.ContainsKey(opening.Offer))];
        if (unknown.Length == 0 || records.Values.Any(record => record.OpenTime > Call.Now - Pause))
        {
            return;
        }

        var settings = Call.Tuning.Settings<Offers>();
        if (settings.offers.Count(offer => offer.IsOpened(records.GetValueOrDefault(offer.Id), Call.Now)) < settings.maxOffersVisible)
        {
            string next = unknown.MinBy(static opening => opening.AfterDays)!.Offer;
            records[next] = new() { OfferId = next, RepeatCount = 1, OpenTime = Call.Now };
            Call.Documents.Set(Path, records);
        }
    }

    /// <summary>Moves all offers along with a clock that has leapt, so that each stays open for as long as it would have.</summary>
    public void Move(TimeSpan leap) =>
        Call.Documents.Set(Path, Read(Path).ToDictionary(static offer => offer.Key, offer => Move(offer.Value, leap)));

    /// <summary>Lays the goods of a paid pack ready and ends its offer. The goods come even if the offer has ended meanwhile.</summary>
    /// <returns>Whether the pack has ever been offered to the player.</returns>
    public bool Sell(string product)
    {
        if (Call.Tuning.Settings<Rewards>().purchaseRewards.FirstOrDefault(pack => pack.StorePackId == product) is not { } goods)
        {
            return false;
        }

        var records = Read(Path);
        OfferModel? offer = Call.Tuning.Settings<Offers>().offers.FirstOrDefault(offer => offer.RewardId == goods.Id);
        // An offer has the id of its pack, by which it is still found if it was withdrawn while the player paid.
        string id = offer?.Id ?? product;
        if ((records.GetValueOrDefault(id) ?? Read(OfferRecordModel.CommonPath).GetValueOrDefault(id)) is not { } record)
        {
            return false;
        }

        if (FindAge(offer, record) is { } age)
        {
            // An end counts only when it is later than the opening.
            records[id] = new()
            {
                OfferId = id,
                RepeatCount = offer?.GetRepeatCount(record, Call.Now) ?? record.RepeatCount,
                OpenTime = Call.Now - (age > Shortest ? age : Shortest),
                CloseTime = Call.Now,
            };
            Call.Documents.Set(Path, records);
        }

        RewardBook.Grant(player, goods.GoodsRewardId);
        return true;
    }

    // For how long the offer has been open, if it is. One that was withdrawn counts as open, for it may be offered again.
    private TimeSpan? FindAge(OfferModel? offer, OfferRecordModel record)
    {
        if (offer is null)
        {
            return Call.Now - record.OpenTime;
        }

        return offer.GetCurrentState(record, Call.Now) is (true, var left) ? offer.LifeTime - left : null;
    }

    // An opening out of the future, left from a clock that was set back, would last until the clock has caught up.
    private void BringBack(Dictionary<string, OfferRecordModel> records)
    {
        OfferRecordModel[] early = [.. records.Values.Where(record => LatestOf(record) > Call.Now)];
        foreach (var record in early)
        {
            records[record.OfferId] = Move(record, Call.Now - LatestOf(record));
        }

        if (early.Length > 0)
        {
            Call.Documents.Set(Path, records);
        }
    }

    private static OfferRecordModel Move(OfferRecordModel record, TimeSpan by) => record with
    {
        OpenTime = record.OpenTime + by,
        CloseTime = record.CloseTime > record.OpenTime ? record.CloseTime + by : default,
    };

    private static DateTimeOffset LatestOf(OfferRecordModel record) =>
        record.CloseTime > record.OpenTime ? record.CloseTime : record.OpenTime;

    private bool IsDue(FirstOpeningTuning opening) =>
        player.Level >= opening.FromLevel && Call.Now >= player.State.Began + TimeSpan.FromDays(opening.AfterDays);

    private Dictionary<string, OfferRecordModel> Read(string path) => Call.Documents.Find<Dictionary<string, OfferRecordModel>>(path) ?? [];
}
