/*
 * Registers the game model with its interfaces, the sync manager behind ISyncDataManager, and the
 * two helpers for the account under their own types.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Player.Settings;

namespace HoardQuest.Game.Player;

/// <summary>Binds what looks after the player's state and account.</summary>
public static class PlayerInstaller
{
    public static void Install(Container container)
    {
        container.Bind<GameModel>().WithInterfaces();
        container.Bind<ISyncDataManager>().To<SyncDataManager>();
        container.Bind<CopyUIDHelper>().ToSelf();
        container.Bind<AccountExit>().ToSelf();
    }
}
