using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Foundation.Push;

/// <summary>Messages that reach the player while the game is closed.</summary>
public interface IPushService
{
    /// <summary>Messages can arrive.</summary>
    bool Ready { get; }

    /// <summary>This device's id at the message service; null until there is one.</summary>
    string? UserId { get; }

    Task Init(OneSignalSettings? settings);
}

/// <summary>A desktop has no such service, so this one is never ready and keeps nobody waiting.</summary>
public sealed class NoPushService : IPushService
{
    public bool Ready => false;

    public string? UserId => null;

    public Task Init(OneSignalSettings? settings) => Task.CompletedTask;
}
