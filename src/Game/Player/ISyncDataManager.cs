using R3;

namespace HoardQuest.Game.Player;

/// <summary>Keeps the player's balances and the clock in step with the server.</summary>
public interface ISyncDataManager
{
    void Initialize(IGameModel gameModel, IPlayerController playerController);

    /// <summary>Sets the chosen balances to the values that the server sent last.</summary>
    void Sync(bool coins, bool energy, bool energyRestoringTime, bool duelTokens);

    /// <summary>Sets all balances to the values that the server sent last.</summary>
    void SyncAll() => Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);

    /// <summary>
    /// Whether the player has enough. Before the answer is no, the balances are brought up to date: the player may have got more on
    /// another computer.
    /// </summary>
    bool Covers(ReadOnlyReactiveProperty<long> balance, long price)
    {
        if (balance.CurrentValue < price)
        {
            SyncAll();
        }

        return balance.CurrentValue >= price;
    }

    DateTime GetServerTime();

    /// <summary>Keeps balances as they are, so that a show isn't spoilt.</summary>
    void PauseForSync();

    /// <summary>The same for a show whose outcome the game adds itself: a document that arrives meanwhile mustn't add it again.</summary>
    void PauseForShow();

    /// <summary>Ends the pause, and takes over the balances if anybody asked for them meanwhile.</summary>
    void RestoreSyncing();
}
