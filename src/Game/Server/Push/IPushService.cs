using HoardQuest.Protocol.App;
using R3;

namespace HoardQuest.Game.Server.Push;

/// <summary>The server's messages to a player who is away. They arrive while the game runs, minimised or behind other windows.</summary>
public interface IPushService
{
    /// <summary>Messages can be shown.</summary>
    bool Ready { get; }

    /// <summary>This installation's id for messages; null until they can be shown.</summary>
    string? UserId { get; }

    /// <summary>All messages, also those that aren't shown because the player is here.</summary>
    Observable<PushMessage> ReceivedNotifications { get; }

    /// <summary>Messages that the player has pressed.</summary>
    Observable<PushMessage> OpenedNotifications { get; }

    /// <summary>Starts the service. Only the first call with settings counts.</summary>
    Task Init(OneSignalSettings? settings);
}
