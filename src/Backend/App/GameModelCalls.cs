using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Campaign;
using HoardQuest.Backend.Duel;
using HoardQuest.Backend.Monetisation;
using HoardQuest.Backend.PetsCollections;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Slot;
using HoardQuest.Backend.Tuning;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Backend.Village;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Backend.App;

/// <summary>Tells a starting game everything about its player.</summary>
internal static class GameModelCalls
{
    public static void Add(CallMap calls) => calls.Play("guest/gameModel", Start);

    private static GameModelMainResponse Start(Player player)
    {
        EndLastGame(player);
        CityCalls.BringNew(player);
        Albums.Open(player);
        player.State.Counts.Sessions++;
        player.State.Victims.RaidIsNew = false;
        player.PublishVillage();
        // Only with the balances does the game learn when the next energy comes.
        player.Call.SynchroniseBalances();
        return Describe(player);
    }

    /// <summary>Settles what was going on when the player left, and what has happened since.</summary>
    private static void EndLastGame(Player player)
    {
        player.Call.Services.Away.Return(player.Uid);
        Absence.End(player);
        DuelEnd.LeaveByClosing(player);
        Visits.LeaveByClosing(player);
        RewardBook.ReturnClaimedChests(player);
        SaleCalls.PayLeftGifts(player);
        player.State.News = [.. player.State.News.Select(static visit => visit with { IsTold = false })];
    }

    private static GameModelMainResponse Describe(Player player)
    {
        var call = player.Call;
        var state = player.State;
        return new()
        {
            IncreaseEnergyTimeout = call.Tuning.Server.Energy.StepMilliseconds,
            playerModelResponse = new() { playerModel = DescribePlayer(player) },
            villageResponse = new() { village = new VillageRecords(call.Tuning).Describe(state.Village, state.Shields) },
            petModelResponse = state.Pets.Describe(call),
            raidVictimResponse = Rivals.DescribeRaidVictim(player),
            attackVictimResponse = Rivals.DescribeAttackVictim(player),
            generateCampaignResponse = DescribeCampaign(player),
            wheelResponse = WheelCalls.Describe(player),
            adsResponse = player.DescribeAds(),
            remoteFeaturesResponse = new() { Features = call.Services.Operator.Wishes.Features },
            tutorialData = new() { completedPages = KnownPages.Of(player) },
            startAwardIsAvailable = !state.Gifts.StartAwardTaken,
            showGreatVillageReward = state.Gifts.GreatVillageIsDue,
            analyticsResponse = Describe(state.Counts),
        };
    }

    private static PlayerModelParameters DescribePlayer(Player player)
    {
        var state = player.State;
        return new()
        {
            coins = player.Coins,
            energy = player.VisibleEnergy,
            maxEnergy = (int)player.MaxEnergy,
            energyRestoringTime = player.EnergyRestoredAt + player.Call.Tuning.Server.Energy.StepMilliseconds - player.Call.NowMilliseconds,
            rating = state.Rating,
            food = state.Pets.ShownFood,
            freeFeedTime = state.Pets.FedForFreeAt,
            numSpins = state.Spins.Count,
            campaign = state.Campaign.Describe(player.Call),
            collections = Describe(player.Call.Tuning, state.Cards),
            userType = Friends.FacebookIdOf(player.Call, player.Uid) is not null ? UserType.Facebook : UserType.Guest,
            name = state.Name,
            avatarUrl = state.Avatar,
            receivedConnectReward = state.Gifts.ConnectRewardTaken,
            zeroEnergyRewardReceived = state.Gifts.ZeroEnergyTaken,
            payer = state.IsPayer,
            oneSignalId = state.Devices,
        };
    }

    private static CollectionsParameters Describe(TuningFiles tuning, CardsState cards)
    {
        var settings = tuning.Settings<CollectionsSettings>().cards;
        return new()
        {
            collections = cards.Collections.ToDictionary(
                collection => $"{collection.Key}",
                collection => new CollectionParameters { id = collection.Key, collected = collection.Value }),
            cards = cards.Counts.Where(card => settings.ContainsKey($"{card.Key}")).ToDictionary(
                card => $"{card.Key}",
                card => new CollectionCardParameters
                {
                    id = card.Key,
                    count = card.Value,
                    collectionId = settings[$"{card.Key}"].collectionId,
                }),
        };
    }

    private static GenerateRebelsAndTaxesResponse DescribeCampaign(Player player)
    {
        var settings = player.Settings<CampaignSettings>();
        return new()
        {
            successful = true,
            campaign = player.State.Campaign.Describe(player.Call),
            zoomingDuration = settings.zoomingDuration,
            zoomingPercentage = settings.zoomingPercentage,
            enemyInterval = settings.enemyInterval,
            currentTime = player.Call.NowMilliseconds,
        };
    }

    private static AnalyticsResponse Describe(PlayCounts counts) => new()
    {
        sessionId = counts.Sessions,
        gameplayStarted = counts.Started,
        gameplayFinished = counts.Finished,
        gameplayCountDuel = counts.Duels,
        gameplayCountVillageAttack = counts.Attacks,
        gameplayCountVillageRaid = counts.Raids,
    };
}
