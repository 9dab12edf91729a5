/*
 * Logs each event it receives as the record's text, values included.
 */
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Village.Sandbox;

public sealed class EventsDebugLogger(Log log) : IDebugEventListener
{
    public void ReceiveEvent(IEvent eventData) => log.Info($"Received event '{eventData}'");
}
