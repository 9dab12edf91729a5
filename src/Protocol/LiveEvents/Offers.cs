using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.LiveEvents;

/// <summary>The settings document "offers": the offers that come and go.</summary>
public sealed record Offers
{
    public int maxOffersVisible { get; init; }
    public IReadOnlyList<OfferModel> offers { get; init => field = value ?? []; } = [];
}

/// <summary>An offer, and how often it comes back.</summary>
public sealed record OfferModel
{
    public string Id { get; init => field = value ?? ""; } = "";

    /// <summary>The highest is shown first.</summary>
    public int Priority { get; init; }

    public string RewardId { get; init => field = value ?? ""; } = "";
    public TimeSpan LifeTime { get; init; }
    public TimeSpan ResetInterval { get; init; }
    public ResetIntervalType ResetIntervalType { get; init; }

    /// <summary>How often it may open; 0 for no limit.</summary>
    public int Repeat { get; init; }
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
    public string OfferId { get; init => field = value ?? ""; } = "";
    public int RepeatCount { get; init; }
    public DateTimeOffset OpenTime { get; init; }

    /// <summary>Counts only when later than the opening.</summary>
    public DateTimeOffset CloseTime { get; init; }
}
