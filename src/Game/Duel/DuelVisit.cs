using HoardQuest.Engine.Loop;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Game.Duel;

/// <summary>The player's visit to the arena. Each way out leads home, where the player is told how the duel has ended.</summary>
internal sealed class DuelVisit(
    DuelTurn turn, DuelShow show, VisitAnalytics reports, DuelData data, DuelStateHolder stateHolder, IRESTService restService,
    IPlayerController player, CampaignEntrance entrance, GameLoop loop)
{
    private const float AfterEnd = 1.9f;

    private bool _hasStarted;

    /// <summary>Whether the duel has ended or the player has left it. The arena may still be on the screen.</summary>
    public bool IsOver { get; set; }

    public void Start()
    {
        _hasStarted = true;
        reports.Start(ZAnalyticsGameplayType.Duel);
    }

    /// <summary>Leaves after the last throw.</summary>
    public async Task Finish(DuelStanding duel)
    {
        End();
        show.End(duel.Result);
        await loop.Motions.Wait(AfterEnd);
        ShowResultWindow(duel);
        HoldFirstRewardBack();
    }

    /// <summary>Leaves because the player wants to.</summary>
    public void Exit(DuelStanding duel)
    {
        if (!IsOver)
        {
            End();
            stateHolder.Verdict = GiveUp();
            ShowResultWindow(duel);
        }
    }

    /// <summary>Leaves without a result. A player who hasn't seen the duel begin is told so at home.</summary>
    public void Miss()
    {
        // If the room never arrived, the server still counts the player as in it. This call gives the token back.
        restService.Get(new ExitDuelQueueRequest(data.RoomId), showError: false).Forget();
        if (IsOver)
        {
            return;
        }

        End();
        if (_hasStarted)
        {
            reports.Finish(ZAnalyticsGameplayType.Duel);
        }

        (stateHolder.IsMissed, data.RoomId) = (!_hasStarted, "");
        entrance.GoHome();
    }

    private async Task GiveUp()
    {
        restService.HoldBalancesBack();
        bool isHeard = await restService.Get(new DuelExitRequest(data.RoomId), showError: false) is not null;

        // If the response has taken too long, the reward has been shown without it.
        if (isHeard && !stateHolder.Verdict.IsCompleted)
        {
            HoldFirstRewardBack();
        }
    }

    private void End()
    {
        IsOver = true;
        turn.End();
    }

    private void ShowResultWindow(DuelStanding duel)
    {
        reports.Finish(ZAnalyticsGameplayType.Duel);
        stateHolder.Note(duel);
        entrance.GoHome();
    }

    // The server has paid for the first duel by now; at home the player sees it arrive, and not before.
    private void HoldFirstRewardBack()
    {
        if (stateHolder.IsFirst)
        {
            int won = stateHolder.DuelRewards?.Contains(DuelReward.Energy) == true ? data.CountOf(DuelReward.Energy) : 0;
            player.SetCoinsValue(Math.Max(0, player.Model.MoneyAmount.CurrentValue - data.Settings.FirstTimeMoney));
            player.SetEnergyValue(Math.Max(0, player.Model.EnergyAmount.CurrentValue - data.Settings.FirstTimeEnergy - won));
        }
    }
}
