using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Server;
using HoardQuest.Game.TutorialPages.Duel;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Duel;
using R3;

namespace HoardQuest.Game.Duel;

/// <summary>Lets the player throw the dice and repair the castle in their turn, and wait in the rival's.</summary>
internal sealed class DuelTurn(
    DuelScreen screen, RoundClock clock, DuelRequests requests, DuelSettings settings, IRESTService restService,
    ITutorialManager tutorials, IAnalyticsController analytics, VibrationManager vibrations, GameLoop loop, Log log)
{
    private const string Lesson = DuelTutorialPage.TutorialPageKey;
    private const int ThrowVibration = 100;

    // How many seconds the dice wait for their lesson to begin. After that they can be thrown without it.
    private const double LongestWaitForLesson = 1;

    private readonly AlwaysNotifying<bool> _diceButtonShowed = new(false);
    private DuelStanding? _duel;
    private Motion? _diceArrive;
    private double _diceShownAt;

    public ReadOnlyReactiveProperty<bool> DiceButtonShowed => _diceButtonShowed;

    public bool IsPlayersMove => _duel is { IsPlayersMove: true };

    private bool CanMove => screen.DiceButton.Interactable;

    // On a slow line the buttons are still there when the time is up. While the lesson explains something, the clocks stand still.
    private bool IsInTime => clock.IsPaused || clock.TimeLeft > TimeSpan.Zero;

    /// <summary>Brings the dice in for the player's turn, or takes them away for the rival's. They can't be thrown yet.</summary>
    public void BringDice(DuelStanding duel)
    {
        if (duel.IsPlayersMove)
        {
            _diceArrive = screen.ShowDiceButton();
        }
        else
        {
            screen.HideDiceButton();
        }
    }

    public void Begin(DuelStanding duel)
    {
        _duel = duel;
        clock.Start();
        screen.ShowEnemyTurnText(IsPlayersMove ? Texts.DuelTurnYour : Texts.DuelTurnEnemy);
        screen.EnableButtons(IsPlayersMove);
        screen.OwnHud.Breathe(IsPlayersMove);
        screen.RivalsHud.Breathe(!IsPlayersMove);
        if (IsPlayersMove)
        {
            ShowDiceButton(duel).Forget();
        }
        else
        {
            screen.Arena.Dice.Shake();
        }
    }

    public void End()
    {
        _diceButtonShowed.Value = false;
        screen.EnableButtons(false);
        screen.EndPressing();
        screen.OwnHud.Breathe(false);
        screen.RivalsHud.Breathe(false);
    }

    /// <summary>Throws the dice because the player has pressed the button. In the first duel they wait for their lesson.</summary>
    public void Throw()
    {
        bool lacksLesson = _duel!.Room.isTutorial && !tutorials.IsPageFinished(Lesson) && tutorials.CurrentPageId != Lesson;
        bool isLessonNear = lacksLesson && (!_diceButtonShowed.Value || loop.RealTime.Seconds < _diceShownAt + LongestWaitForLesson);
        if (!isLessonNear && IsInTime)
        {
            log.Info("[DUEL] Dice button click");
            if (lacksLesson)
            {
                log.Error("Can't start Duel tutorial.");
            }

            DoDice();
        }
    }

    public void DoDice(DiceResult? definedResult = null, DiceResult? definedBotResult = null)
    {
        if (CanMove)
        {
            requests.Throw(_duel!, definedResult, definedBotResult);
            vibrations.Vibrate(ThrowVibration);
            screen.Arena.Dice.TakeUp();
            End();
        }
    }

    /// <summary>Repairs the castle because the player has pressed the button.</summary>
    /// <param name="duel">How the duel stands now.</param>
    public async Task Repair(DuelStanding duel)
    {
        if (!IsInTime)
        {
            return;
        }

        log.Info("[DUEL] Heal button click");
        var self = duel.Self;
        if (!tutorials.TutorialIsActive && settings.RepairPrice(self.townHallCost) >= self.coins)
        {
            screen.ShowNotEnoughMoney();
            return;
        }

        screen.HealButton.Interactable = false;
        var answer = await restService.Get(new DuelCastleRepairRequest(duel.Room.id), showError: false);
        screen.HealButton.Interactable = CanMove;
        if (answer is { success: true })
        {
            AnalyticsHelper.LogSpentGoodEvent(
                analytics, answer.coinsLeft - self.coins, ZAnalyticsGoodsType.Coins, ZAnalyticsMovementReasonType.DuelRepair);
        }
        else
        {
            screen.HealButton.Refuse();
        }
    }

    private async Task ShowDiceButton(DuelStanding duel)
    {
        await _diceArrive!;
        _diceShownAt = loop.RealTime.Seconds;

        // The player may have thrown already, either just now or before coming back to this round.
        _diceButtonShowed.Value = CanMove && _duel == duel;
    }
}
