using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.LiveEvents;

/// <summary>Everything that events, offers and the calendar can pay.</summary>
public sealed record Rewards : ISettings
{
    public static string Name => "rewards";

    public IReadOnlyList<ResourceRewardModel> resourceRewards { get; init => field = value ?? []; } = [];
    public IReadOnlyList<PurchaseRewardModel> purchaseRewards { get; init => field = value ?? []; } = [];
    public IReadOnlyList<RewardListModel> rewardLists { get; init => field = value ?? []; } = [];

    /// <summary>All definitions; an id occurs only once among them.</summary>
    public IReadOnlyList<IRewardSettings> All() => [.. resourceRewards, .. purchaseRewards, .. rewardLists];
}

/// <summary>Works out the amounts that a reward consists of. The game shows them, the server pays them.</summary>
public static class RewardParts
{
    /// <summary>All amounts that a reward contains, also inside other rewards. A reward that contains itself counts once.</summary>
    public static IEnumerable<ResourceRewardModel> PartsOf(this IReadOnlyList<IRewardSettings> definitions, IRewardSettings? reward) =>
        Follow(definitions, reward, []);

    private static IEnumerable<ResourceRewardModel> Follow(
        IReadOnlyList<IRewardSettings> definitions, IRewardSettings? reward, IRewardSettings[] above) =>
        reward switch
        {
            ResourceRewardModel resource => [resource],
            RewardListModel list when !above.Contains(list) =>
                list.Rewards.SelectMany(id => Follow(definitions, definitions.Single(other => other.Id == id), [.. above, list])),
            PurchaseRewardModel { StorePackId.Length: > 0 } pack when !above.Contains(pack) =>
                Follow(definitions, definitions.Single(other => other.Id == pack.GoodsRewardId), [.. above, pack]),
            _ => [],
        };
}

/// <summary>What all definitions of rewards have in common.</summary>
public interface IRewardSettings
{
    string Id { get; }
    RewardType RewardType { get; }
}

/// <summary>An amount of one resource.</summary>
public sealed record ResourceRewardModel : IRewardSettings
{
    public string Id { get; init => field = value ?? ""; } = "";
    public ResourceType ResourceType { get; init; }
    public RewardType RewardType { get; init; }
    public long Amount { get; init; }
}

/// <summary>The goods of a pack in the store.</summary>
public sealed record PurchaseRewardModel : IRewardSettings
{
    public string Id { get; init => field = value ?? ""; } = "";
    public string StorePackId { get; init => field = value ?? ""; } = "";
    public PurchaseType PurchaseType { get; init; }
    public double Discount { get; init; }
    public string GoodsRewardId { get; init => field = value ?? ""; } = "";

    [JsonIgnore]
    public RewardType RewardType => RewardType.Unique;
}

/// <summary>Several rewards at once.</summary>
public sealed record RewardListModel : IRewardSettings
{
    public string Id { get; init => field = value ?? ""; } = "";
    public RewardType RewardType { get; init; }
    public IReadOnlyList<string> Rewards { get; init => field = value ?? []; } = [];
}

/// <summary>What a reward is made of.</summary>
[JsonConverter(typeof(EnumByName<ResourceType>))]
public enum ResourceType
{
    Coins = 0,
    Energy = 1,
    Food = 2,
    Experience = 3,
    Rating = 4,
    WoodenChest = 5,
    SilverChest = 6,
    GoldenChest = 7,
}

/// <summary>How to book a reward that is granted again. This server treats all kinds alike.</summary>
[JsonConverter(typeof(EnumByName<RewardType>))]
public enum RewardType
{
    Unique = 0,
    Rewritable = 1,
    Appendable = 2,
}

/// <summary>How a pack is sold.</summary>
[JsonConverter(typeof(EnumByName<PurchaseType>))]
public enum PurchaseType
{
    InAppPurchase = 0,
    Discount = 1,
}
