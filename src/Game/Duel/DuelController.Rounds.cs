using HoardQuest.Engine.Motion;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Protocol.Duel;
using R3;

namespace HoardQuest.Game.Duel;

// What the player sees of each round.
public sealed partial class DuelController
{
    private const float AfterHit = 0.9f;
    private const float AfterEnd = 1.9f;

    private readonly Subject<DuelRoom> _duelRoundCheckStream = new();
    private readonly ReactiveProperty<bool> _diceButtonShowed = new(false, null);

    private int _currentRound;
    private int _lastAnimatedRound;
    private long _rivalCoins;
    private double _diceShownAt;
    private Tween _pause = null!;

    /// <summary>Emits the room when a new round begins.</summary>
    public Observable<DuelRoom> DuelRoundCheckStream => _duelRoundCheckStream;

    /// <summary>Whether the dice can be thrown.</summary>
    public ReadOnlyReactiveProperty<bool> DiceButtonShowed => _diceButtonShowed;

    public bool IsPlayersMove { get; private set; }

    /// <summary>How much of the player's castle stands, from 0 to 1.</summary>
    public float HP => _room is { } room ? Math.Clamp(Self(room).hp / 100f, 0, 1) : 1;

    private async Task Show(DuelRoom room)
    {
        if (room.round > _currentRound)
        {
            await BeginRound(room);
        }

        if (room.round > 0 && Active(room).result != DiceResult.WaitingToDice && _lastAnimatedRound < room.round)
        {
            EndMove();
            if (Active(room).userId == Uid)
            {
                // Two missed turns in a row lose the duel.
                _screen.Warning.Enabled = Active(room).result == DiceResult.NotDiced && room is { isTutorial: false, sessionEnd: false };
            }

            // After an absence the player sees where things stand, not each throw that was missed.
            if (Active(room).result != DiceResult.NotDiced && _room!.round <= room.round + 1)
            {
                await ShowThrow(room, Active(room));
            }
            else
            {
                _screen.Arena.Dice.TakeUp();
            }

            _log.Info($"<color=red>Animations competed {_currentRound}</color>");
        }

        Settle(_screen.Arena.Player1, _screen.Player1, Self(room));
        Settle(_screen.Arena.Player2, _screen.Player2, Rival(room));
        if (room is not { isTutorial: true, sessionEnd: true })
        {
            _screen.Coins.Value = Self(room).coins;
        }

        _rivalCoins = Rival(room).coins;
        if (_lastAnimatedRound < room.round && Active(room).result != DiceResult.WaitingToDice && !IsOver)
        {
            _log.Info("<color=blue>Round end</color>");
            await Task.WhenAny(CheckRound(room), Task.Delay(TimeSpan.FromSeconds(AskAgainAfter), _loop.WakingTime));
            _log.Info("[DUEL] was attacked");
            _lastAnimatedRound = room.round;
            _readyAt = _loop.RealTime.Seconds + RequestDelayTime(room);
        }

        // A player who has left meanwhile knows the result already.
        if (room.sessionEnd && !IsOver)
        {
            await Finish(room);
        }
    }

    private async Task BeginRound(DuelRoom room)
    {
        bool isFirst = _currentRound == 0;
        _currentRound = room.round;
        if (isFirst)
        {
            _log.Info("[Duel] ready to Round #1.");
            await CountDown(room);
        }

        IsPlayersMove = room.activePlayerUid == Uid;
        _isTimerShown = true;
        LogTimer(Math.Max(0, (int)Math.Round(TimeLeftIn(room).TotalSeconds)));
        _moveBotAt = _loop.RealTime.Seconds + (_duelSettings.roundTime / 3000.0 * (1 + _random.NextDouble()));
        _duelRoundCheckStream.OnNext(room);
        _screen.ShowEnemyTurnText(IsPlayersMove ? Texts.DuelTurnYour : Texts.DuelTurnEnemy);
        _screen.EnableButtons(IsPlayersMove);
        _screen.Player1.Breathe(IsPlayersMove);
        _screen.Player2.Breathe(!IsPlayersMove);
        if (IsPlayersMove)
        {
            ShowDiceButton(room.round).Forget();
        }
        else
        {
            _screen.HideDiceButton();
            _screen.Arena.Dice.Shake();
        }
    }

    // With -1 it goes on from where it stood.
    private void LogTimer(int seconds) => _log.Info($"[DUEL] start round timer for {seconds} seconds.");

    // A player who arrives late begins at a smaller number. The limit is for a computer that has just woken and knows the server's time
    // only roughly.
    private async Task CountDown(DuelRoom room)
    {
        var begin = room.roundEndTimestamp.UtcDateTime - TimeSpan.FromMilliseconds(_duelSettings.roundTime);
        double left = Math.Min((begin - _syncDataManager.GetServerTime()).TotalSeconds, _duelSettings.StartCountdownTime / 1000.0);
        int seconds = (int)Math.Round(left);
        if (seconds <= 0)
        {
            return;
        }

        var counter = _screen.Add(new StartCounterController());
        await counter.Count(seconds);
        counter.End();
    }

    private async Task ShowDiceButton(int round)
    {
        await _screen.ShowDiceButton();
        _diceShownAt = _loop.RealTime.Seconds;

        // The player may have thrown already, either just now or before coming back to this round.
        _diceButtonShowed.Value = _screen.DiceButton.Interactable && _currentRound == round;
    }

    private void EndMove()
    {
        _isTimerShown = false;
        _diceButtonShowed.Value = false;
        _screen.EndPressing();
        _screen.EnableButtons(false);
        _screen.Player1.Breathe(false);
        _screen.Player2.Breathe(false);
    }

    private async Task ShowThrow(DuelRoom room, DuelPlayer active)
    {
        bool isRivals = active.userId != Uid;
        var (attacker, victim) = isRivals ? (_screen.Arena.Player2, _screen.Arena.Player1) : (_screen.Arena.Player1, _screen.Arena.Player2);
        await _screen.Arena.Dice.Play(active.result, isRivals, blank: room.id.Sum(static letter => letter) + room.round);
        if (IsOver)
        {
            // The player has left while the dice were rolling.
            return;
        }

        if (active.result is DiceResult.Gates or DiceResult.Lamp)
        {
            bool isGate = active.result == DiceResult.Gates;
            await _screen.Arena.PlayGuardAnimation(
                isGate ? SlotGameFxType.DuelGateFx : SlotGameFxType.DuelHealFx,
                attacker,
                moveAfter: isGate ? !attacker.HasGate : attacker.IsDamaged);
        }

        switch (active.result)
        {
            case DiceResult.Catapults or DiceResult.Rider or DiceResult.Warrior:
                int hp = (isRivals ? Self(room) : Rival(room)).hp;
                await attacker.Attack(active.result, victim);
                victim.TakeHit(active.result, hp);
                (isRivals ? _screen.Player1 : _screen.Player2).HpBar.ChangeHP(hp);
                await Wait(AfterHit);
                break;
            case DiceResult.Gates when !attacker.HasGate:
                await attacker.RaiseGate();
                break;
            case DiceResult.Lamp when attacker.IsDamaged:
                attacker.StartHealAnimation(Sounds.DuelLamp);
                attacker.ChangeHP(active.hp);
                (isRivals ? _screen.Player2 : _screen.Player1).HpBar.ChangeHP(active.hp);
                await Wait(DuelPlayerView.HealTime);
                break;
            default:
                long won = active.coins - (isRivals ? _rivalCoins : _screen.Coins.Value);
                // A lesson that is taken again pays nothing.
                if (won > 0)
                {
                    await _screen.PlayCoinsAnimation(isRivals, won, active.coins, active.result == DiceResult.Money);
                }

                break;
        }
    }

    /// <summary>Brings a side into the state that the server has sent. Health gained without a throw comes from a repair.</summary>
    private static void Settle(DuelPlayerView view, DuelSideHud hud, DuelPlayer player)
    {
        if (player.hp != view.HP)
        {
            if (player.hp > view.HP)
            {
                view.StartHealAnimation(Sounds.DuelRepair);
            }

            view.ChangeHP(player.hp);
            hud.HpBar.ChangeHP(player.hp);
        }

        view.ShowGate(player.hasGates);
    }

    private async Task Finish(DuelRoom room)
    {
        IsOver = true;
        EndMove();
        _screen.HideDiceButton();
        var result = DuelStateHolder.ResultFor(room, Uid);
        if (result != DuelGameResult.Draw)
        {
            (result == DuelGameResult.Win ? _screen.Arena.Player2 : _screen.Arena.Player1).Fall();
            (result == DuelGameResult.Win ? _screen.Arena.Player1 : _screen.Arena.Player2).Cheer();
        }

        await Wait(AfterEnd);
        ShowResultWindow(room, result);
    }

    /// <summary>Goes home, where the result is shown.</summary>
    private void ShowResultWindow(DuelRoom room, DuelGameResult result)
    {
        _reports.Finish(ZAnalyticsGameplayType.Duel);
        _stateHolder.Note(room, Uid, result);
        if (_stateHolder.IsFirst)
        {
            // The server has paid for the first duel already; at home the player sees it arrive, and not before.
            int won = _stateHolder.DuelRewards?.Contains(DuelReward.Energy) == true ? _duelData.CountOf(DuelReward.Energy) : 0;
            _playerController.SetCoinsValue(Math.Max(0, _playerModel.MoneyAmount.CurrentValue - _duelSettings.FirstTimeMoney));
            _playerController.SetEnergyValue(Math.Max(0, _playerModel.EnergyAmount.CurrentValue - _duelSettings.FirstTimeEnergy - won));
        }

        _entrance.GoHome();
    }

    private Motion Wait(float seconds) => _pause.SetSpeed(1 / seconds).Replay();
}
