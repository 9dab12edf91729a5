/*
 * Opens chests, hands out cards and pays for complete albums, keeping the shared model in step
 * with the server. UnlockChest picks cards, requests them through GiveCards and shows them
 * meanwhile. Collect trades an album and emits its rewards through the model, whose event leads
 * back to Pay and, for a chest, to UnlockChest. Card requests of both kinds queue in _answers
 * before TakeOver writes their counts. Init must run before the first reward, since it makes the
 * subscription that calls Pay.
 */
using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Serves all collections of the player who is signed in.</summary>
public sealed class GlobalCollectionsController(
    Live<ICombinedCollectionsModel> collections,
    Live<BaseCollectionsData> data,
    IRESTService restService,
    ChestShow show,
    Purse purse,
    ISyncDataManager syncDataManager,
    IAnalyticsController analytics,
    Random random,
    ProjectBuildSettings build,
    Log log) : IGlobalCollectionsController, IDisposable
{
    /// <summary>With the buttons for developers, chests hold only cards with a lower id than this, missing ones first.</summary>
    private const int DebugCards = 9;

    // Each answer says how many cards there are, so the last one has to be the newest.
    private OneByOne _answers = new();
    private IDisposable? _rewards;

    /// <summary>
    /// Can be called again for another player: the old subscription is dropped so that a reward is
    /// not paid twice, and the new one goes to the model that is current now. A fresh queue keeps
    /// new requests from lining up behind the previous player's.
    /// </summary>
    public void Init()
    {
        _answers = new();
        _rewards?.Dispose();
        _rewards = collections.Value.OnReceivedReward.Subscribe(Pay);
    }

    public void UnlockCollection(CollectionParameters collection)
    {
        if (collections.Value.Collections.GetValueOrDefault(collection.id) is { } opened)
        {
            // Set before Update, because subscribers read IsLocked when they rebuild the shelves.
            opened.IsLocked.Value = false;
            collections.Value.Update();
        }
    }

    public async Task UnlockChest(string chestId, ChestUnlockGamePlacement placement, bool isLast = true)
    {
        // The id must be known both as a reward and in the loaded settings. Otherwise nothing is
        // shown or requested.
        if (RewardItem.Chest(chestId) is not { Type: var kind } || !data.Value.Chests.TryGetValue(chestId, out var chest))
        {
            log.Error($"[GlobalCollectionsController]: Nobody knows the chest '{chestId}'.");
            return;
        }

        // WoodenChest itself gives 1 and the type after it 2, so the chest types must stay
        // consecutive in ResourceType.
        int number = kind - ResourceType.WoodenChest + 1;

        // A chest that an album pays is part of that album's celebration, and what the player has paid for waits for nothing.
        if (placement is not (ChestUnlockGamePlacement.CollectionReward or ChestUnlockGamePlacement.Shop))
        {
            await show.EndCelebrations();
        }

        if (placement is ChestUnlockGamePlacement.Raid or ChestUnlockGamePlacement.Campaign or ChestUnlockGamePlacement.Duel)
        {
            await show.Introduce(number);
        }

        var candidates = collections.Value.Collections.Values.Where(static collection => !collection.IsLocked.Value)
            .SelectMany(static collection => collection.Cards);
        // The sort is stable, so cards with equal counts keep the order of their albums. With
        // fewer candidates than cardCount, the developers' chest simply holds fewer cards.
        var cards = build.DebugCollectionsButtons
            ? [.. candidates.Where(static card => card.Id < DebugCards)
                .OrderBy(static card => card.Count.CurrentValue).Take(chest.cardCount)]
            : ChestDrop.Draw(chest, candidates, random);
        // Counts are read before GiveCards can overwrite them. Remove succeeds once per card, so
        // only the first copy of a missing card is marked as new: drawing 5, 5, 7 with only 5
        // missing gives true, false, false.
        var lacking = cards.Where(static card => card.Count.CurrentValue == 0).ToHashSet();
        NewCard[] found = [.. cards.Select(card => new NewCard(card, lacking.Remove(card)))];
        // Not awaited yet, so that the show starts while the server answers. The show gets the
        // same task and can follow its outcome.
        var given = GiveCards([.. cards.Select(static card => (int)card.Id)]);
        var seen = show.Open(number, found, given, collections.Value, isLast);
        if (!await given)
        {
            log.Error($"[GlobalCollectionsController]: The server refuses the cards of '{chestId}'.");
            return;
        }

        foreach (var card in cards)
        {
            log.Info($"Opened card: [{card.Id}] {card.Title.Key} {card.Rarity}");
            if (!build.DebugCollectionsButtons)
            {
                analytics.LogAppEvent(AnalyticsAppEvent.CollectionsReceivedNewCard, ("cardTitle", card.Title.Key));
            }
        }

        string items = string.Join(", ", cards.Select(static card => card.Id.ToString(CultureInfo.InvariantCulture)));
        analytics.LogAppEvent(AnalyticsAppEvent.ChestOpened, ("chest_id", chestId), ("reward_items", items));
        await seen;
    }

    public async Task<IReadOnlyList<RewardItem>> Collect(int collectionId)
    {
        // Taken before the request, so that the check after the wait concerns the player who asked
        // and not whoever is signed in by then.
        string? player = restService.UserId.CurrentValue;
        if (await _answers.Do(() => restService.Get(new CollectRequest(collectionId))) is not { successful: true } response
            || !restService.IsHere(player)
            || !collections.Value.Collections.TryGetValue(collectionId, out var collection))
        {
            log.Error("GlobalCollectionsController.Collect: something went wrong");
            syncDataManager.SyncAll();
            return [];
        }

        // Set before TakeOver, whose Update recounts the albums waiting to be collected. The other
        // way round, this one could still be counted.
        collection.HasBeenCollected.Value = true;
        TakeOver(response.cards.Values);
        analytics.LogAppEvent(AnalyticsAppEvent.CollectionsCollected, ("collectionId", collectionId));

        // Coins and energy come with the server's balances. These are taken over now, or another response might bring them in the middle of
        // the celebration.
        syncDataManager.SyncAll();
        // Rewards are paid one after another, each waiting for its subscribers. The id is filled
        // in here so that they can tell which album pays.
        foreach (var reward in response.rewards)
        {
            await collections.Value.ReceivedReward(reward with { collectionId = collectionId });
        }

        // Rewards that RewardItem cannot represent come out as null, and OfType drops them.
        return [.. response.rewards.Select(static reward => RewardItem.Of(reward.type, reward.value)).OfType<RewardItem>()];
    }

    public async Task<bool> GiveCards(params int[] cardIds)
    {
        // No answer and a refusal both end here, with the counts untouched.
        if (await _answers.Do(() => restService.GetAtLast(new CardsGiveRequest(cardIds))) is not { successful: true } response)
        {
            return false;
        }

        TakeOver(response.cardModels);
        return true;
    }

    public void Dispose() => _rewards?.Dispose();

    // The server counts the cards; what it says holds.
    private void TakeOver(IEnumerable<CollectionCardParameters> cards)
    {
        // Counts are totals and not increments, so applying the same answer twice does no harm.
        // Unknown collections and cards are skipped. Update follows once, after the loop, so
        // subscribers see the finished state.
        foreach (var card in cards)
        {
            collections.Value.Collections.GetValueOrDefault(card.collectionId)
                ?.Cards.FirstOrDefault(known => known.Id == card.id)?.SetCount(card.count);
        }

        collections.Value.Update();
    }

    /// <summary>
    /// The returned task is what Collect waits for through ReceivedReward. A reward that RewardItem
    /// doesn't know completes at once.
    /// </summary>
    private Task Pay(CollectionDataRewardParameters reward)
    {
        // A chest is passed on by its own id, so that an unknown one is logged.
        if (reward.type == CollectionDataRewardType.Chest)
        {
            return UnlockChest(reward.value, ChestUnlockGamePlacement.CollectionReward);
        }

        return RewardItem.Of(reward.type, reward.value) is { } goods
            ? purse.AddBesideBalances(goods, ZAnalyticsMovementReasonType.CollectCollection, ChestUnlockGamePlacement.CollectionReward)
            : Task.CompletedTask;
    }
}
