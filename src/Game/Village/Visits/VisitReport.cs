using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Visits;

/// <summary>What the server says to the report of a visit.</summary>
public enum ReportAnswer
{
    Accepted,
    Refused,
    None,
}

/// <summary>
/// Tells the server what the player has done. Coins are shown as soon as they are found; once the server has responded, its balance
/// replaces the one shown.
/// </summary>
public sealed class VisitReport(
    IRESTService rest,
    IPlayerController player,
    ISyncDataManager sync,
    Live<ISlotGameModel> machine,
    Live<IWheelModel> wheel,
    FailureWindows failures,
    Log log)
{
    private readonly string? _visitor = rest.UserId.CurrentValue;
    private bool _isAnswered;
    private bool _hasEarned;

    // Reels and wheel take the balances over themselves, once they may be seen.
    private bool IsWinSecret => machine.Value.SpinIsRoll.CurrentValue || wheel.Value.WheelIsSpinning.Value;

    /// <summary>The player has found coins.</summary>
    public void Earn(long coins)
    {
        _hasEarned = true;
        if (_isAnswered)
        {
            TakeServersWord();
        }
        else
        {
            // The server books them with the report. Until then its balances know nothing of them.
            sync.PauseForSync();
            player.SetCoinsValue(player.Model.MoneyAmount.CurrentValue + coins);
        }
    }

    /// <summary>
    /// Sends the report. Without an answer the player can have it sent again any number of times; after a refusal, once.
    /// </summary>
    public Task Send(Func<Task<ReportAnswer>> send) => Send(send, wasRefused: false);

    /// <summary>
    /// Reports a visit to a village that the game has made up. It always counts as accepted, since the server's balance is shown
    /// afterwards in any case.
    /// </summary>
    public async Task<ReportAnswer> FakeRequest(GainRequest gain, string visit)
    {
        log.Warning(FormattableString.Invariant($"Sending FAKE request after {visit} to add coins {gain.addCoins}"));
        await rest.Post(gain);
        return ReportAnswer.Accepted;
    }

    private async Task Send(Func<Task<ReportAnswer>> send, bool wasRefused)
    {
        ReportAnswer answer;
        try
        {
            answer = await send();
        }
        finally
        {
            // A late answer may come when the player is back at the reels.
            if (!IsWinSecret)
            {
                sync.RestoreSyncing();
            }
        }

        // An early answer mustn't tell what the player is about to see.
        _isAnswered = true;
        if (_hasEarned)
        {
            TakeServersWord();
        }

        // Another player can't send this report. The server keeps the visit open for the one who made it.
        if ((answer == ReportAnswer.None || (answer == ReportAnswer.Refused && !wasRefused)) && rest.IsHere(_visitor)
            && await failures.OfferRetry())
        {
            await Send(send, answer == ReportAnswer.Refused);
        }
    }

    private void TakeServersWord() => sync.SyncAll();
}
