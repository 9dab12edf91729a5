using System.Net;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.TutorialPages.Duel;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.Duel;

/// <summary>Tells the player at the slot machine how the duel has ended, and hands over what was won.</summary>
public sealed class DuelHomecoming(DuelButtonController button)
{
    private const float CoinsTime = 3;

    // By then the first coins can be seen, and the counter may run.
    private const float CoinsBeforeSum = 1;
    private const int LookAgain = 100;

    private const float Breath = 0.5f;

    // A player who has left a duel is told that it is lost if the server hasn't said by then who has won.
    private const float LongestWait = 10;

    [Inject] private readonly GlobalEventsModel _events = null!;
    [Inject] private readonly DuelStateHolder _state = null!;
    [Inject] private readonly DuelData _data = null!;
    [Inject] private readonly FirstStartDuelStateHolder _first = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly IFirestoreProvider _cloud = null!;
    [Inject] private readonly IPlayerController _player = null!;
    [Inject] private readonly Purse _purse = null!;
    [Inject] private readonly Live<CoinsSystem> _coins = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly LoaderScreenManager _loaderScreen = null!;
    [Inject] private readonly SceneLoader _scenes = null!;
    [Inject] private readonly Stage _stage = null!;
    [Inject] private readonly GameLoop _loop = null!;

    public void Construct()
    {
        if (_state.DuelRewards is not null || _state.IsMissed)
        {
            button.ForceOpen();

            // The reels would shine for a moment between the clouds and the result. After a first duel, coins fly over them before it.
            var dusk = _state.IsFirst ? null : _stage.Foreground.Add(new Dusk());
            _events.OnMainLoaderDeactivated.Take(1).Subscribe(home =>
            {
                Tell(home.SlotGameController).Forget();
                dusk?.Dispose();
            }).AddTo(button.Lifetime);
        }
        else if (_data.RoomId.Length > 0)
        {
            _events.OnStartupWindowsShowed.Take(1).Subscribe(_ => RecallOnce().Forget()).AddTo(button.Lifetime);
            // If the player leaves the slot machine before that, prizes don't wait any longer.
            Disposable.Create(_data.EndRecall).AddTo(button.Lifetime);
        }
    }

    private async Task Tell(ISlotGameController machine)
    {
        using var turn = _turns.TakeNow();
        if (!_state.Verdict.IsCompleted)
        {
            using var hold = await _loaderScreen.Hold();
            await Task.WhenAny(_state.Verdict, Rest(LongestWait));

            // From here on the reward is shown, also if the response still comes.
            _state.Verdict = Task.CompletedTask;
        }

        if (_state.IsMissed)
        {
            (_state.IsMissed, _data.RoomId) = (false, "");
            await _windows.Show(new DuelMissedWindow()).Closed();
            return;
        }

        if (_state.IsFirst)
        {
            await PayFirst(machine);
            if (!button.Exists)
            {
                // The player has left the slot machine, and is shown the result on the next visit.
                return;
            }
        }

        var rewards = TakePrizes();
        HoldEnergyBack(rewards);
        await ShowResult(rewards);
        foreach (var reward in rewards)
        {
            await _purse.AddBesideBalances(reward, ZAnalyticsMovementReasonType.Duel, ChestUnlockGamePlacement.Duel);
            if (reward.Type == ResourceType.Energy)
            {
                machine.PlaySmokeEnergyAnimation(0);
            }
        }

        button.CheckAnimation();
        button.StartAnimation();
    }

    private async Task RecallOnce()
    {
        try
        {
            await Recall();
        }
        finally
        {
            _data.EndRecall();
        }
    }

    /// <summary>
    /// Shows the result of a duel whose end the player hasn't seen, because the game was closed before.
    /// A tutorial duel that isn't over goes on instead.
    /// </summary>
    private async Task Recall()
    {
        string uid = _restService.UserId.CurrentValue ?? "";
        string joined = _data.RoomId;

        // Since the start of the game, the player may have looked for another rival and given up.
        var room = joined.Length == 0 ? null : await FindRoom(joined);
        if (!_restService.IsHere(uid))
        {
            // Somebody else has signed in. The duellist is told at the next start.
            return;
        }

        if (room is { sessionEnd: false, isTutorial: true } && room.ownerUid == uid)
        {
            await GoOn(uid);
            return;
        }

        // If the player never arrived, there is nothing to tell.
        if (DuelStanding.Of(room, uid) is { Room.sessionEnd: true } duel)
        {
            _data.Settings = _first.Settings ?? _data.Settings;
            using var turn = await _turns.Take(Turn.Prize);
            if (!_restService.IsHere(uid))
            {
                return;
            }

            _state.Note(duel);
            // The prizes are paid already: balances are read when the game starts, and a chest that still waits is opened after this.
            // Only the report about them is due.
            var rewards = TakePrizes();
            await ShowResult(rewards);
            foreach (var sum in rewards.Where(static reward => reward.ChestId is null))
            {
                await _purse.AddBesideBalances(sum, ZAnalyticsMovementReasonType.Duel, ChestUnlockGamePlacement.Duel);
            }
        }

        _data.Forget(joined);
    }

    // A player who has closed the game before the duel began has given up the place, and may no longer read the room.
    private async Task<DuelRoom?> FindRoom(string id)
    {
        try
        {
            return await _cloud.DefaultInstance.Get<DuelRoom>(DuelRoom.PathOf(id));
        }
        catch (HttpRequestException refusal) when (refusal.StatusCode == HttpStatusCode.Forbidden)
        {
            return null;
        }
    }

    /// <summary>Leads back to the tutorial duel, which has waited for the player.</summary>
    private async Task GoOn(string uid)
    {
        _tutorials.RestoreTutorialPage(DuelStartTutorialPage.TutorialPageKey, 1, markAsFinished: true);
        using var turn = await _turns.Take(Turn.Lesson);
        if (!_restService.IsHere(uid))
        {
            return;
        }

        TaskCompletionSource covered = new();
        _loaderScreen.Lock(ScreenType.SceneLoader, covered.SetResult);
        var left = await _restService.Get(new JoinToTutorialDuelQueueRequest());
        await covered.Task;
        if (left?.settings is not { } settings)
        {
            _loaderScreen.Unlock();
            return;
        }

        (_state.IsTutorial, _data.Settings, _data.RoomId) = (true, settings, left.roomID);
        _windows.CloseAll();
        _scenes.Load(DuelSceneController.SceneName);
    }

    private RewardItem[] TakePrizes()
    {
        var won = _state.DuelRewards ?? [];
        _state.DuelRewards = null;
        return [.. won.Select(reward => RewardItem.Of(reward, _data.CountOf(reward)))];
    }

    private async Task ShowResult(IReadOnlyList<RewardItem> rewards)
    {
        await _windows.Show(new DuelResultWindow(
            _state.Result, rewards, _state.Winner, _state.Loser, rewards.Count > 0 ? _state.RoomId : "")).Closed();
        _data.Forget(_state.RoomId);
    }

    // The server has paid already. The counter runs when the energy flies to it.
    private void HoldEnergyBack(IReadOnlyList<RewardItem> rewards)
    {
        _sync.SyncAll();
        long energy = rewards.AmountOf(ResourceType.Energy);
        if (energy > 0)
        {
            _player.SetEnergyValue(Math.Max(0, _player.Model.EnergyAmount.CurrentValue - energy));
        }
    }

    /// <summary>Shows the coins and energy that the first duel brings, however it has ended.</summary>
    private async Task PayFirst(ISlotGameController machine)
    {
        await Rest(Breath);
        if (!button.Exists)
        {
            return;
        }

        _coins.Value.Play(CoinsTime);
        await Rest(CoinsBeforeSum);
        _sync.Sync(coins: true, energy: false, energyRestoringTime: false, duelTokens: false);
        await Rest(CoinsTime - CoinsBeforeSum);
        if (!button.Exists)
        {
            return;
        }

        TaskCompletionSource arrived = new();
        Disposable.Create(() => arrived.TrySetResult()).AddTo(button.Lifetime);
        machine.PlaySmokeEnergyAnimation(_first.Settings?.FirstTimeEnergy ?? 0, () => arrived.TrySetResult());
        await arrived.Task;
        await Rest(Breath);
        // The player may have begun to spin or opened a window meanwhile.
        await AsyncHelper.WaitUntilAsync(
            () => !button.Exists || (_windows.GetWindows().Length == 0 && machine.DisableAutospin()), LookAgain);
    }

    private Task Rest(float seconds) => Task.Delay(TimeSpan.FromSeconds(seconds), _loop.GameTime);
}
