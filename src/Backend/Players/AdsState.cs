using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.Monetisation;

namespace HoardQuest.Backend.Players;

/// <summary>The ads that a player has watched. Each counts until its own period has passed.</summary>
internal sealed class AdsState
{
    /// <summary>When the player watched the ads of each kind, in milliseconds since 1970.</summary>
    public Dictionary<AdKind, IReadOnlyList<long>> Watched { get; set; } = [];

    public int CountOf(AdLimit limit, long now) => Counting(limit, now).Count();

    /// <summary>Milliseconds until the next ad of a kind stops counting, or a whole period if none counts.</summary>
    public long PauseOf(AdLimit limit, long now) =>
        Counting(limit, now).Select(time => time + limit.Period - now).DefaultIfEmpty(limit.Period).Min();

    /// <summary>Counts one more ad, if it may be watched now.</summary>
    public bool Watch(AdLimit limit, int level, long now)
    {
        if (level < limit.FromLevel || level > limit.ToLevel || CountOf(limit, now) >= limit.Most)
        {
            return false;
        }

        Watched[limit.Kind] = [.. Counting(limit, now), now];
        return true;
    }

    // A time in the future is left from a clock that was set back.
    private IEnumerable<long> Counting(AdLimit limit, long now) =>
        Watched.GetValueOrDefault(limit.Kind, []).Where(time => time > now - limit.Period && time <= now);
}

/// <summary>What an ad pays for.</summary>
internal enum AdKind
{
    Energy,
    EmptyEnergy,
    Coins,
    Fix,
    Upgrade,
}

/// <summary>How many ads of a kind count at most, for how long, and in which villages they are offered.</summary>
internal sealed record AdLimit(AdKind Kind, int Most, long Period, int FromLevel, int ToLevel)
{
    public static AdLimit Of(AdKind kind, TuningFiles tuning)
    {
        var ads = tuning.Settings<AdsSettings>();
        var server = tuning.Server.Ads;
        return kind switch
        {
            AdKind.Energy => new(kind, ads.energyMaxShowedADS, ads.energyTimeRestoring, ads.energyMinLevel, ads.energyMaxLevel),
            AdKind.EmptyEnergy => new(
                kind,
                ads.energyOnEmptyEnergyMaxAdsCount,
                server.EmptyEnergyRestoringMilliseconds,
                ads.energyOnEmptyEnergyMinLevel,
                ads.energyOnEmptyEnergyMaxLevel),
            AdKind.Coins => new(kind, ads.coinMaxShowedADS, ads.coinTimeRestoring, ads.coinsMinLevel, ads.coinsMaxLevel),
            AdKind.Fix => new(
                kind,
                ads.buildingFixRewardsEnabled ? ads.buildingFixMaxShowedADS : 0,
                server.BuildingFixRestoringMilliseconds,
                ads.buildingFixMinVillageLevel,
                ads.buildingFixMaxVillageLevel),
            _ => new(
                kind,
                ads.buildingUpgradeRewardsEnabled ? ads.buildingUpgradeMaxShowedADS : 0,
                server.BuildingUpgradeRestoringMilliseconds,
                ads.buildingUpgradeMinVillageLevel,
                ads.buildingUpgradeMaxVillageLevel),
        };
    }
}
