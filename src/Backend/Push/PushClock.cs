/*
 * Listens to the Due event of the away list and answers it by taking the next player from that
 * list inside a run of the store. What the player awaited is compared with a fresh forecast from
 * Messenger: moments that have come and are still news become messages. The forecast is then
 * handed to the list as what to await next.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Storage;
using HoardQuest.Protocol.App;

namespace HoardQuest.Backend.Push;

/// <summary>Tells players who are away what time has brought them.</summary>
internal sealed class PushClock : IAsyncDisposable
{
    // A computer that sleeps meanwhile, or whose line breaks, gets the messages afterwards.
    private static readonly TimeSpan LongestBreak = TimeSpan.FromDays(1);

    private readonly DocumentStore _store;
    private readonly CallServices _services;
    private readonly ILogger _logger;

    public PushClock(DocumentStore store, CallServices services, ILogger logger)
    {
        (_store, _services, _logger) = (store, services, logger);
        services.Away.Due += Look;
    }

    public ValueTask DisposeAsync() => _services.Away.DisposeAsync();

    private void Look()
    {
        try
        {
            _store.Run(documents => _services.Away.TakeNext() is { } next && LookAt(next, documents));
        }
        catch (Exception error)
        {
            // The timer would end the server with it.
            _logger.LogError(error, "A message to a player failed.");
        }
    }

    private bool LookAt(AwayPlayer away, DocumentSet documents)
    {
        Call call = new(CallPath.None, _services, away.Uid, documents);
        // After a full day away, a player stays on the list only while a stream still follows
        // their messages.
        if (Player.Find(call) is not { } player
            || (call.Now - away.LeftAt >= LongestBreak && !_services.Streams.IsFollowed(away.Uid, PushMessages.PathOf(away.Uid))))
        {
            // The game has been closed.
            _services.Away.Return(away.Uid);
            return false;
        }

        if (_services.Away.Find(away.Uid) is null)
        {
            return false;
        }

        // Kept as an array because IsNews searches it for each moment that has come, and Foresee
        // would otherwise work everything out again each time.
        Moment[] foreseen = [.. Messenger.Foresee(player)];
        // Full energy awaited for 12:00 is no news at 12:05 if the forecast now says 14:00.
        foreach (var moment in away.Awaited.Where(moment => moment.At <= call.Now && Messenger.IsNews(player, moment, foreseen)))
        {
            Messenger.Tell(player, moment.Template);
        }

        _services.Away.Await(away, foreseen);
        return true;
    }
}
