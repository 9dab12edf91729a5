using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Protocol.Duel;
using R3;

namespace HoardQuest.Game.Duel;

/// <summary>Tells the player at the slot machine how his duel has ended, and gives him what he has won.</summary>
public sealed class DuelHomecoming(DuelButtonController button)
{
    private const float CoinsTime = 3;

    private static readonly TimeSpan Breath = TimeSpan.FromSeconds(0.5);

    [Inject] private readonly GlobalEventsModel _events = null!;
    [Inject] private readonly DuelStateHolder _state = null!;
    [Inject] private readonly DuelData _data = null!;
    [Inject] private readonly FirstStartDuelStateHolder _first = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly Purse _purse = null!;
    [Inject] private readonly Live<CoinsSystem> _coins = null!;
    [Inject] private readonly GameLoop _loop = null!;

    public void Construct()
    {
        if (_state.DuelRewards is null && !_state.IsMissed)
        {
            return;
        }

        button.ForceOpen();
        _events.OnMainLoaderDeactivated.Take(1).Subscribe(home => Tell(home.SlotGameController).Forget()).AddTo(button.Lifetime);
    }

    private async Task Tell(ISlotGameController machine)
    {
        if (_state.IsMissed)
        {
            _state.IsMissed = false;
            await _windows.Show(new DuelMissedWindow()).Closed();
            return;
        }

        IReadOnlyList<DuelReward> won = _state.DuelRewards ?? [];
        _state.DuelRewards = null;
        if (_state.IsTutorial)
        {
            await PayFirst(machine);
        }

        RewardItem[] rewards = [.. won.Select(reward => RewardItem.Of(reward, CountOf(reward)))];
        await _windows.Show(new DuelResultWindow(_state.Result, rewards, _state.Winner, _state.Loser)).Closed();
        foreach (var reward in rewards)
        {
            await _purse.AddBesideBalances(reward, ZAnalyticsMovementReasonType.Duel, ChestUnlockGamePlacement.Duel);
        }

        // The server has paid long ago; now the player has seen it, too.
        _sync.Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);
        button.CheckAnimation();
        button.StartAnimation();
    }

    /// <summary>The first duel pays for the player's courage, however it has ended.</summary>
    private async Task PayFirst(ISlotGameController machine)
    {
        await Task.Delay(Breath, _loop.GameTime);
        _coins.Value.Play(CoinsTime);
        TaskCompletionSource arrived = new();
        machine.PlaySmokeEnergyAnimation(_first.Settings?.FirstTimeEnergy ?? 0, () => arrived.TrySetResult());
        await arrived.Task;
        await Task.Delay(Breath, _loop.GameTime);
    }

    private int CountOf(DuelReward reward) => _data.Settings.Rewards.FirstOrDefault(row => row.reward == reward)?.Count ?? 1;
}
