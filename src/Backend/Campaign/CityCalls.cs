/*
 * Changes who holds the cities of the campaign map: an attack wears down an enemy city until it
 * falls, and a defeat call ends a riot. Attacks and defeats both spend from the same count of
 * attacks, after CampaignClock has brought the map up to date. The last hit leads from Attack to
 * Conquer, which opens further cities and collections, pays rewards and starts the next village.
 * BringNew isn't a call of the game but fits a player's cities to a longer list in the settings.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Monetisation;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Slot;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Backend.Campaign;

/// <summary>Attacks the enemy's cities and puts down riots. What isn't allowed leaves the map as it is.</summary>
internal static class CityCalls
{
    public static void Add(CallMap calls)
    {
        calls.Play("guest/campaign/attack/{cityId}", Attack);
        calls.Play("guest/campaign/defeat/{cityId}", PutDownRiot);
        calls.Play("guest/campaign/provokeRiot", ProvokeRiot);
    }

    /// <summary>
    /// Brings the cities that an update has added to the map since the player began, and opens the next one. If the map had them before,
    /// the player keeps those that led to the present village.
    /// </summary>
    public static void BringNew(Player player)
    {
        var campaign = player.State.Campaign;
        var cities = player.Settings<CampaignSettings>().cities;
        if (campaign.Cities.Count < cities.Count)
        {
            // The new list is complete before it is assigned, so Find still reads the old one.
            // With 10 known cities, 12 in the settings and level 11, city 10 becomes the player's
            // and city 11 starts closed.
            campaign.Cities =
            [
                .. cities.Select((_, number) =>
                    campaign.Find(number) ?? new CityRecord(number < player.Level ? CityState.Player : CityState.Closed)),
            ];
            // Looks again at all that the cities up to this level unlock, since an added city may
            // hang on one taken long ago.
            OpenCities(player, [.. cities.Take(player.Level).SelectMany(static city => city.unlockCities)]);
        }
    }

    private static AttackResponse Attack(Player player)
    {
        CampaignClock.Advance(player);
        var campaign = player.State.Campaign;
        long number = player.Call.Number("cityId");
        // Each refusal comes before anything is spent, and the answer then shows the map as it
        // stands.
        if (campaign.Attacks == 0
            || campaign.Find(number) is not { Status: CityState.Enemy } city
            || !player.State.Village.IsComplete(player.Call.Tuning.Server.Building.Stages))
        {
            return Describe(player);
        }

        campaign.Attacks--;
        // The time matters as much as the count: MendWalls sets the hits back to 0 once
        // enemyInterval has passed since the last one.
        city = city with { Hits = city.Hits + 1, AttackedAt = player.Call.NowMilliseconds };
        campaign.Change((int)number, city);
        // With an enemyHealth of 3, hits 1 and 2 only describe the map, and the third conquers.
        return city.Hits < player.Settings<CampaignSettings>().enemyHealth ? Describe(player) : Conquer(player, (int)number);
    }

    /// <summary>Gives the city to the player, who moves on to the next village.</summary>
    private static AttackResponse Conquer(Player player, int number)
    {
        var campaign = player.State.Campaign;
        var conquest = player.Settings<CampaignSettings>().cities[number];
        // Has to come before OpenCities, which counts enemy cities against the limit: the fallen
        // one makes room for a new one.
        campaign.Change(number, new CityRecord(CityState.Player, AttackedAt: player.Call.NowMilliseconds));
        OpenCities(player, conquest.unlockCities);
        OpenCollections(player, conquest.unlockCollections);
        campaign.Taxes += player.Call.Tuning.Server.Campaign.TaxesOnConquest;
        int energy = player.Call.Tuning.Server.Campaign.ConquestEnergy;
        player.AddEnergy(energy);
        player.Call.SynchroniseBalances();
        player.Events.AddChips(static game => game.ChipsForConquerCity);
        // Runs while the state still holds the finished village, which is replaced just below.
        bool isPresentDue = GreatVillage.Keep(player);
        int last = player.Call.Tuning.Server.Villages.Count - 1;
        // The level stops at the last village. With 20 villages, level 18 leads to 19, and a
        // conquest at 19 begins 19 anew.
        player.State.Village = VillageState.Empty(Math.Min(player.Level + 1, last));
        return Describe(player) with
        {
            isVillageUpdated = true,
            energy = energy,
            showGreatVillageReward = isPresentDue,
        };
    }

    private static void OpenCities(Player player, IReadOnlyList<int> numbers)
    {
        var campaign = player.State.Campaign;
        // With a limit of 3 and 2 enemy cities, one more may open. At 0 or below, Take yields
        // nothing.
        int room = player.Settings<CampaignSettings>().unlockedCitiesLimit - campaign.Cities.Count(city => city.Status == CityState.Enemy);
        // The filter runs as the loop goes on, so a number listed twice is already an enemy city
        // the second time and takes up no room.
        foreach (int number in numbers.Where(number => campaign.Find(number) is { Status: CityState.Closed }).Take(room))
        {
            campaign.Change(number, new CityRecord(CityState.Enemy));
        }
    }

    private static void OpenCollections(Player player, IReadOnlyList<int> ids)
    {
        foreach (int id in ids)
        {
            // TryAdd leaves a known collection alone, so one already collected isn't set back to
            // false.
            player.State.Cards.Collections.TryAdd(id, false);
        }
    }

    // Unlike an attack, this doesn't need a finished village.
    private static DefeatResponse PutDownRiot(Player player)
    {
        CampaignClock.Advance(player);
        var campaign = player.State.Campaign;
        long number = player.Call.Number("cityId");
        // One attack is enough here, whatever the city's hits; if the check fails, the answer
        // below still tells the present state.
        if (campaign.Attacks > 0 && campaign.Find(number) is { Status: CityState.Resistance })
        {
            campaign.Attacks--;
            campaign.Change((int)number, new CityRecord(CityState.Player, AttackedAt: player.Call.NowMilliseconds));
        }

        return new()
        {
            coins = campaign.Taxes,
            attacks = campaign.Attacks,
            currentTime = player.Call.NowMilliseconds,
            // Here the game expects when the attack was, not how long ago.
            cities =
            [
                .. campaign.Describe(player.Call).cities
                    .Select(city => city with { lastAttackedAt = campaign.Cities[city.id].AttackedAt }),
            ],
        };
    }

    private static CampaignParameters ProvokeRiot(Player player)
    {
        var campaign = player.State.Campaign;
        int own = campaign.Cities.ToList().FindIndex(city => city.Status == CityState.Player);
        // FindIndex gives -1 when the player holds no calm city. Unlike the riots of
        // CampaignClock, this one needs no draw, but it comes only while there is no other.
        if (own >= 0 && !campaign.HasRiot)
        {
            campaign.Change(own, campaign.Cities[own] with { Status = CityState.Resistance, Hits = 0 });
        }

        return campaign.Describe(player.Call);
    }

    /// <summary>
    /// Reads everything from the state, so callers have to finish their changes first.
    /// </summary>
    private static AttackResponse Describe(Player player) => new()
    {
        campaign = player.State.Campaign.Describe(player.Call),
        village = new VillageRecords(player.Call.Tuning).Describe(player.State.Village, player.State.Shields),
        maxEnergy = (int)player.MaxEnergy,
        currentTime = player.Call.NowMilliseconds,
        wheelResponse = WheelCalls.Describe(player),
        adsRewardParameters = player.DescribeAds(),
        // All that are open: a city may have been taken on another computer.
        unlockedCollections =
        [
            .. player.State.Cards.Collections
                .Select(static album => new CollectionParameters { id = album.Key, collected = album.Value }),
        ],
    };
}
