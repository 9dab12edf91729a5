using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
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
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly IFirestoreProvider _cloud = null!;
    [Inject] private readonly Purse _purse = null!;
    [Inject] private readonly Live<CoinsSystem> _coins = null!;
    [Inject] private readonly GameLoop _loop = null!;

    public void Construct()
    {
        if (_state.DuelRewards is not null || _state.IsMissed)
        {
            button.ForceOpen();
            _events.OnMainLoaderDeactivated.Take(1).Subscribe(home => Tell(home.SlotGameController).Forget()).AddTo(button.Lifetime);
        }
        else if (_data.RoomId.Length > 0)
        {
            _events.OnStartupWindowsShowed.Take(1).Subscribe(_ => Recall().Forget()).AddTo(button.Lifetime);
        }
    }

    private async Task Tell(ISlotGameController machine)
    {
        if (_state.IsMissed)
        {
            (_state.IsMissed, _data.RoomId) = (false, "");
            await _windows.Show(new DuelMissedWindow()).Closed();
            return;
        }

        IReadOnlyList<DuelReward> won = _state.DuelRewards ?? [];
        _state.DuelRewards = null;
        if (_state.IsTutorial)
        {
            await PayFirst(machine);
        }

        await ShowResult(won, isPaid: false);
        button.CheckAnimation();
        button.StartAnimation();
    }

    /// <summary>The game was closed before its player had seen the end of a duel. If he has won all the same, he gets to know it now.</summary>
    private async Task Recall()
    {
        var room = await _cloud.DefaultInstance.Get<DuelRoom>($"duels/{_data.RoomId}");
        if (room is { sessionEnd: true, players.Count: 2 } && room.winnerUid == _restService.UserId.CurrentValue)
        {
            _state.Result = DuelGameResult.Win;
            _state.Winner = Duellist.Of(room.players.First(side => side.userId == room.winnerUid));
            _state.Loser = Duellist.Of(room.players.First(side => side.userId != room.winnerUid));
            await ShowResult(room.duelGameRewards, isPaid: true);
        }

        _data.RoomId = "";
    }

    /// <param name="won">What the winner gets.</param>
    /// <param name="isPaid">All but chests is part of what the player has since the start of the game.</param>
    private async Task ShowResult(IReadOnlyList<DuelReward> won, bool isPaid)
    {
        RewardItem[] rewards = [.. won.Select(reward => RewardItem.Of(reward, _data.CountOf(reward)))];
        await _windows.Show(new DuelResultWindow(_state.Result, rewards, _state.Winner, _state.Loser, rewards.Length > 0 ? _data.RoomId : "")).Closed();
        _data.RoomId = "";
        foreach (var reward in rewards.Where(reward => !isPaid || reward.ChestId is not null))
        {
            await _purse.AddBesideBalances(reward, ZAnalyticsMovementReasonType.Duel, ChestUnlockGamePlacement.Duel);
        }

        // The server has paid long ago; now the player has seen it, too.
        _sync.Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);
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
}
