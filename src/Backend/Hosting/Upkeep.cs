using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Duel;
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Storage;
using Microsoft.Data.Sqlite;

namespace HoardQuest.Backend.Hosting;

/// <summary>Looks after the database while the server runs, so little at a time that no player waits for it.</summary>
internal sealed class Upkeep : IAsyncDisposable
{
    private static readonly TimeSpan Breath = TimeSpan.FromMilliseconds(5);
    private static readonly TimeSpan CopyEvery = TimeSpan.FromMinutes(2);

    // A game may still repeat a call after hours, so only answers that are older than this are forgotten.
    private static readonly TimeSpan ForgetEvery = TimeSpan.FromHours(12);

    private readonly DocumentStore _store;
    private readonly DatabaseFile _file;
    private readonly TimeProvider _time;
    private readonly ILogger _logger;
    private readonly CancellationTokenSource _end = new();
    private readonly Task _work;

    public Upkeep(DocumentStore store, DatabaseFile file, TimeProvider time, ILogger logger)
    {
        (_store, _file, _time, _logger) = (store, file, time, logger);
        _work = Task.WhenAll(KeepCopies(), ForgetOld());
    }

    public async ValueTask DisposeAsync()
    {
        if (!_end.IsCancellationRequested)
        {
            await _end.CancelAsync();
            await _work.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            _end.Dispose();
        }
    }

    private async Task KeepCopies()
    {
        long copied = _store.Revision;
        var taken = TimeSpan.Zero;
        while (true)
        {
            // The larger a database is, the more seldom it is copied.
            await Task.Delay(CopyEvery + (taken * 50), _time, _end.Token);
            if (_store.Revision == copied)
            {
                continue;
            }

            long began = _time.GetTimestamp();
            copied = _store.Revision;
            await Try(() => _file.KeepCopy(_store, _end.Token));
            taken = _time.GetElapsedTime(began);
        }
    }

    /// <summary>
    /// Forgets the answers that were kept, and the duels that were deleted, before the last pause. Also shortens the rankings of past
    /// tournaments.
    /// </summary>
    private async Task ForgetOld()
    {
        while (true)
        {
            long last = _store.Revision;
            await Task.Delay(ForgetEvery, _time, _end.Token);
            await Try(async () =>
            {
                foreach (var forget in (Func<DocumentSet, int>[])
                    [
                        documents => StoredAnswers.ForgetOld(documents, last),
                        documents => DuelTable.ForgetDeleted(documents, last),
                        TournamentRace.ForgetLast,
                    ])
                {
                    while (_store.Run(forget) > 0)
                    {
                        await Task.Delay(Breath, TimeProvider.System, _end.Token);
                    }
                }
            });
        }
    }

    // A disk that is full now may have room later.
    private async Task Try(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception error)
            when (error is SqliteException or IOException or UnauthorizedAccessException && !_end.IsCancellationRequested)
        {
            _logger.LogWarning("The database can't be looked after: {Reason}", error.Message);
        }
    }
}
