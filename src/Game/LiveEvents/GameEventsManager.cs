using HoardQuest.Game.Foundation.Startup;

namespace HoardQuest.Game.LiveEvents;

/// <summary>Runs the events in which chips are collected.</summary>
public interface IGameEventsManager : IGameService;

/// <summary>The server runs no events yet, so there is nothing to wait for.</summary>
public sealed class GameEventsManager : LiveEventsService, IGameEventsManager
{
    /// <summary>Names the settings that belong to the server's version.</summary>
    public string ServerVersion { get; private set; } = "";

    protected override void Start(string serverVersion)
    {
        ServerVersion = serverVersion;
        BeReady();
    }
}
