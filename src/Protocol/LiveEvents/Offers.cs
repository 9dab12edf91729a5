using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.LiveEvents;

/// <summary>The offers that come and go.</summary>
public sealed record Offers : ISettings
{
    public static string Name => "offers";

    public int maxOffersVisible { get; init; }
    public IReadOnlyList<OfferModel> offers { get; init => field = value ?? []; } = [];
}

/// <summary>An offer, and when it can be had.</summary>
public interface IOfferSettings
{
    string Id { get; }

    /// <summary>The highest is shown first.</summary>
    int Priority { get; }

    string RewardId { get; }

    /// <summary>How many openings there were up to this moment, as far as the record and the schedule tell.</summary>
    int GetRepeatCount(OfferRecordModel? record, DateTimeOffset now);

    bool IsOpened(OfferRecordModel? record, DateTimeOffset now);

    /// <summary>Whether the offer is open, and how long it stays so.</summary>
    (bool IsOpened, TimeSpan TimeLeft) GetCurrentState(OfferRecordModel? record, DateTimeOffset now);
}

/// <summary>
/// An offer, and how often it comes back. Only one opening is recorded; all later ones are calculated from it.
/// </summary>
public sealed record OfferModel : IOfferSettings
{
    private static readonly (bool, TimeSpan) ClosedForGood = (false, TimeSpan.MaxValue);

    public string Id { get; init => field = value ?? ""; } = "";

    public int Priority { get; init; }

    public string RewardId { get; init => field = value ?? ""; } = "";
    public TimeSpan LifeTime { get; init; }
    public TimeSpan ResetInterval { get; init; }
    public ResetIntervalType ResetIntervalType { get; init; }

    /// <summary>How often it may open; 0 for no limit.</summary>
    public int Repeat { get; init; }

    /// <summary>From the end of an opening to the next one.</summary>
    private TimeSpan Pause => ResetIntervalType switch
    {
        ResetIntervalType.FromOfferOpened => ResetInterval > LifeTime ? ResetInterval - LifeTime : TimeSpan.Zero,
        ResetIntervalType.FromOfferClosed => ResetInterval,
        _ => throw new NotSupportedException($"Offer {Id} is repeated by an unknown rule."),
    };

    public int GetRepeatCount(OfferRecordModel? record, DateTimeOffset now)
    {
        if (record is null)
        {
            return 0;
        }

        var (cycles, opening) = CyclesSince(EndOf(record), now);
        long count = record.RepeatCount + cycles + (now >= opening ? 1 : 0);
        return (int)Math.Min(count, Repeat > 0 ? Repeat : int.MaxValue);
    }

    public bool IsOpened(OfferRecordModel? record, DateTimeOffset now) => GetCurrentState(record, now).IsOpened;

    public (bool IsOpened, TimeSpan TimeLeft) GetCurrentState(OfferRecordModel? record, DateTimeOffset now)
    {
        if (record is null)
        {
            return ClosedForGood;
        }

        var end = EndOf(record);
        if (now < end)
        {
            return (true, end - now);
        }

        var (cycles, opening) = CyclesSince(end, now);
        bool isUsedUp = Repeat > 0 && cycles >= Repeat - record.RepeatCount;
        return isUsedUp || opening == DateTimeOffset.MaxValue ? ClosedForGood
            : now < opening ? (false, opening - now)
            : (true, opening + LifeTime - now);
    }

    // The server may have ended the opening early.
    private DateTimeOffset EndOf(OfferRecordModel record) =>
        record.CloseTime > record.OpenTime ? record.CloseTime : record.OpenTime + LifeTime;

    /// <summary>
    /// Counts the whole cycles (a pause, then an opening) since the end of the recorded opening, and finds when the offer opens in the
    /// current one.
    /// </summary>
    private (long Cycles, DateTimeOffset Opening) CyclesSince(DateTimeOffset end, DateTimeOffset now)
    {
        var cycle = Pause + LifeTime;
        if (now < end || cycle <= TimeSpan.Zero)
        {
            return (0, DateTimeOffset.MaxValue);
        }

        long cycles = (now - end).Ticks / cycle.Ticks;
        return (cycles, end + TimeSpan.FromTicks(cycle.Ticks * cycles) + Pause);
    }
}

/// <summary>From when the time until an offer's return is counted.</summary>
[JsonConverter(typeof(EnumByName<ResetIntervalType>))]
public enum ResetIntervalType
{
    FromOfferOpened = 0,
    FromOfferClosed = 1,
}

/// <summary>An offer opened for a player, or for all: the entries of the documents "offers"/{user id} and "offers"/"game".</summary>
public sealed record OfferRecordModel
{
    public const string CommonPath = "offers/game";

    public string OfferId { get; init => field = value ?? ""; } = "";
    public int RepeatCount { get; init; }
    public DateTimeOffset OpenTime { get; init; }

    /// <summary>Counts only when later than the opening.</summary>
    public DateTimeOffset CloseTime { get; init; }

    public static string PathOf(string? player) => $"offers/{player}";
}
