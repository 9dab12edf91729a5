using System.Globalization;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.Tournaments;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Slot;

namespace HoardQuest.Game.Rewards;

/// <summary>Takes charge of a reward, and returns whether the listener wants no further one of its kind.</summary>
public delegate bool RewardListener(Reward reward);

/// <summary>Sees to it that each reward is paid: by the feature that wants to show it, or else by this service itself.</summary>
public interface IEventRewardsListener : IGameService
{
    /// <summary>Rewards with this id go to the listener, which claims them itself. One that waits already comes at once.</summary>
    void AddRewardListener(string rewardId, RewardListener listener);

    void RemoveRewardListener(string rewardId, RewardListener listener);

    /// <summary>Pays a reward that was claimed already; done when its last chest is open.</summary>
    Task ApplyReward(Reward reward);
}

public sealed class EventsRewardsListener(
    IEventsService eventsService,
    ITournamentsManager tournamentsManager,
    IGameEventsManager gameEventsManager,
    Purse purse,
    ISyncDataManager syncDataManager,
    Turns turns,
    LoaderScreenManager overlay,
    Stage stage,
    Log log) : LiveEventsService, IEventRewardsListener, IDisposable
{
    private readonly Dictionary<string, RewardListener> _rewardListeners = [];
    private readonly OneByOne _claims = new();
    private IDisposable? _rewards;

    public void AddRewardListener(string rewardId, RewardListener listener)
    {
        _rewardListeners[rewardId] = listener;
        if (eventsService.Rewards.FirstOrDefault(reward => reward.Id == rewardId && !reward.IsClaimed) is { } waiting)
        {
            Route(waiting);
        }
    }

    public void RemoveRewardListener(string rewardId, RewardListener listener)
    {
        if (_rewardListeners.GetValueOrDefault(rewardId) == listener)
        {
            _rewardListeners.Remove(rewardId);
        }
        else
        {
            log.Error($"Wrong handler for reward {rewardId}.");
        }
    }

    public async Task ApplyReward(Reward reward)
    {
        var reason = tournamentsManager.TournamentsSettings.Any(tournament => tournament.RewardIds.Contains(reward.Id))
            ? ZAnalyticsMovementReasonType.BonusTournament
            : ZAnalyticsMovementReasonType.EventReward;

        // Coins and energy come with the server's balances, which another response may have brought already.
        syncDataManager.SyncAll();
        foreach (var item in reward.GetResources().ToGoods())
        {
            await purse.AddBesideBalances(item, reason, ChestUnlockGamePlacement.Sales);
            log.Info(string.Create(CultureInfo.InvariantCulture, $"Received reward resource: {item.Type} {item.Amount}"));
        }
    }

    public void Dispose() => _rewards?.Dispose();

    protected override Task Start()
    {
        _rewards = eventsService.Rewards.Follow(Route);
        return Task.CompletedTask;
    }

    private void Route(Reward reward)
    {
        if (!_rewardListeners.TryGetValue(reward.Id, out var listener))
        {
            if (!IsForSlotMachine(reward))
            {
                reward.IsClaimed = true;
                Claim(reward).Forget();
            }
        }
        else if (listener(reward))
        {
            RemoveRewardListener(reward.Id, listener);
        }
    }

    // The slot machine shows and claims the prizes of events and tournaments. The prize for a place in a tournament waits for it. That of a
    // step is paid at once if there is no machine, or if it was left in an earlier session. A server may already have events that this
    // game has no window for.
    private bool IsForSlotMachine(Reward reward)
    {
        var tournament = tournamentsManager.TournamentsSettings.FirstOrDefault(known => known.RewardIds.Contains(reward.Id));
        string? game = tournament is null
            ? gameEventsManager.GameEventsSettings.FirstOrDefault(known => known.Steps.Any(step => step.RewardId == reward.Id))?.Id
            : tournament.GameEventId;
        if (game is null)
        {
            return false;
        }

        if (GameEventIconRecord.Of(game) is not null)
        {
            return tournament is not null || (!reward.IsLeftOver && stage.Find<SlotGameView>() is not null);
        }

        log.Error(tournament is null
            ? $"Can't find Receive Reward window for the GameEvent {game}."
            : $"Can't find Receive Reward window for the Tournament {tournament.Id}.");
        return false;
    }

    // A chest waits until the player has a moment, and other rewards don't wait for it.
    private async Task Claim(Reward reward)
    {
        using var turn = reward.HasChest ? await turns.Take(Turn.Chest) : null;

        // Without the hold, the player could begin to spin before the chest opens.
        bool isClaimed;
        using (turn is null ? null : await overlay.Hold())
        {
            isClaimed = await _claims.Do(() => Request(reward));
        }

        if (isClaimed)
        {
            await ApplyReward(reward);
        }
    }

    // Meanwhile somebody else may have signed in, or the player's game on another computer has claimed the reward.
    private async Task<bool> Request(Reward reward)
    {
        if (!eventsService.Rewards.Contains(reward))
        {
            syncDataManager.SyncAll();
            return false;
        }

        bool isIssued = await eventsService.GetReward(reward.Id);
        if (!isIssued)
        {
            log.Warning($"Reward {reward.Id} has NOT been issued!");
        }

        return isIssued;
    }
}
