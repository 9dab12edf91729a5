/*
 * Keeps the latest server data and the latest player document, and writes balances to the player's
 * controller when a sync is asked for or forced. Initialize must come first; it subscribes to the
 * server data and to the user id, and each new id moves the listener to that player's document.
 * All syncs end in Sync, which does nothing while paused or while data is missing. Two flags
 * remember what was put off: _isSyncDue waits for RestoreSyncing, _isSyncOwed for the next
 * document.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Game.Player;

/// <summary>Follows the server's clock and the player's document, and sets the balances from it when asked to.</summary>
public sealed class SyncDataManager(IRESTService restService, IFirestoreProvider firestoreProvider, GameLoop loop, Log log)
    : ISyncDataManager, IDisposable
{
    private readonly CompositeDisposable _disposable = [];
    private IGameModel? _gameModel;
    private IPlayerController? _playerController;
    private SyncDataModel? _lastData;
    private SyncPlayerModel? _lastPlayerData;
    private IDisposable? _listener;
    /// <summary>
    /// Local time minus server time: if this computer reads 12:00:05 when the server says 12:00:00,
    /// it is 5 seconds, which GetServerTime takes off again.
    /// </summary>
    private TimeSpan _deltaTime;
    private bool _isSyncPaused;
    private bool _isSyncDue;
    private bool _isSyncOwed;

    public void Initialize(IGameModel gameModel, IPlayerController playerController)
    {
        (_gameModel, _playerController) = (gameModel, playerController);
        // Drops the subscriptions of an earlier call, so that a repeated Initialize doesn't handle
        // each update twice.
        _disposable.Clear();
        restService.SyncData.Subscribe(OnSyncData).AddTo(_disposable);
        restService.UserId.DistinctUntilChanged().Subscribe(ListenTo).AddTo(_disposable);
    }

    public DateTime GetServerTime() => (loop.RealTime.GetUtcNow() - _deltaTime).UtcDateTime;

    public void PauseForSync() => _isSyncPaused = true;

    public void PauseForShow()
    {
        restService.HoldBalancesBack();
        PauseForSync();
    }

    public void RestoreSyncing()
    {
        _isSyncPaused = false;
        if (_isSyncDue)
        {
            SyncAll();
        }
    }

    public void SyncAll() => Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);

    public void Sync(bool coins, bool energy, bool energyRestoringTime, bool duelTokens)
    {
        // Only the fact of a request during a pause is remembered, not which balances it named;
        // RestoreSyncing then syncs all of them.
        _isSyncDue = _isSyncPaused;
        if (_gameModel is null || _playerController is not { } player
            || _lastData is null || _lastPlayerData is not { } document || _isSyncPaused)
        {
            return;
        }

        // After a lost connection the latest document is still on its way. The previous one would undo for a moment what was won meanwhile.
        _isSyncOwed = !firestoreProvider.DefaultInstance.HasTold(SyncPlayerModel.PathOf(restService.UserId.CurrentValue));
        // Nothing is lost by leaving here: the flag makes OnPlayerData sync everything when the
        // document arrives.
        if (_isSyncOwed)
        {
            return;
        }

        var (restored, remaining) = RestoreEnergy(document, player.Model.MaxEnergy.CurrentValue);
        if (coins)
        {
            player.SetCoinsValue(document.coins);
        }

        if (energy)
        {
            player.SetEnergyValue(restored);
        }

        if (duelTokens)
        {
            player.SetDuelTokensValue(document.duelTokens);
        }

        if (energyRestoringTime)
        {
            // The remaining time is turned into a moment on this computer's clock, not the
            // server's.
            player.UpdateEnergyRestoringTime(loop.RealTime.GetUtcNow() + remaining);
        }
    }

    public void Dispose()
    {
        _disposable.Dispose();
        _listener?.Dispose();
    }

    /// <summary>The energy at this moment: the document's, with what has come back since it was written.</summary>
    private (long Energy, TimeSpan Remaining) RestoreEnergy(SyncPlayerModel document, long maxEnergy)
    {
        long step = _gameModel!.IncreaseEnergyTimeout;
        long elapsed = new DateTimeOffset(GetServerTime()).ToUnixTimeMilliseconds() - document.gameSlotModel.lastEnergyAutoUpdatedAt;
        // Without a positive interval nothing comes back over time, and the divisions below would
        // fail on zero.
        if (step <= 0)
        {
            return (document.energy, TimeSpan.Zero);
        }

        if (elapsed < step)
        {
            return (document.energy, TimeSpan.FromMilliseconds(step - elapsed));
        }

        // Whole intervals count, so the division must come before the multiplication. With a step
        // of 600,000 ms, 1,500,000 ms elapsed, EnergyRecover 5 and energy 10 of 50, two intervals
        // give 20, and the next is due in 300,000 ms. Energy already at or above the maximum is
        // left as it is, not cut down.
        long energy = document.energy < maxEnergy
            ? Math.Min(document.energy + elapsed / step * _gameModel.EnergyRecover, maxEnergy)
            : document.energy;
        return (energy, TimeSpan.FromMilliseconds(step - elapsed % step));
    }

    private void OnSyncData(SyncDataModel? data)
    {
        log.Info("[SyncManager] <color=red>updated</color>");
        if (data is null)
        {
            return;
        }

        _lastData = data;
        _deltaTime = loop.RealTime.GetUtcNow() - DateTimeOffset.FromUnixTimeMilliseconds(data.currentTime);
        // Without force, the new data is only stored and waits for the next sync.
        if (data.force)
        {
            SyncAll();
        }
    }

    private void ListenTo(string? userId)
    {
        _listener?.Dispose();

        // After a sign-in the balances may still be the guest's, and only the new player's document says when the next energy comes. It is
        // applied as soon as it arrives.
        (_lastPlayerData, _isSyncOwed) = (null, true);
        // Without a user there is nothing to listen to, and the cleared document keeps Sync from
        // writing anything.
        _listener = string.IsNullOrEmpty(userId)
            ? null
            : firestoreProvider.DefaultInstance.Listen<SyncPlayerModel>(SyncPlayerModel.PathOf(userId), OnPlayerData);
    }

    private void OnPlayerData(SyncPlayerModel? data)
    {
        if (data is null)
        {
            return;
        }

        _lastPlayerData = data;
        if (_isSyncOwed || _lastData is { force: true })
        {
            SyncAll();
        }
    }
}
