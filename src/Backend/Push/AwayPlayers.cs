namespace HoardQuest.Backend.Push;

/// <summary>
/// The players who have left a game that is still open, and when to look at each of them again. One timer serves them all. It is
/// used only under the store's lock.
/// </summary>
internal sealed class AwayPlayers : IAsyncDisposable
{
    // Games don't report that their player is back. But somebody is there who has just won or spent something.
    private static readonly TimeSpan Presence = TimeSpan.FromMinutes(1);

    // When an event begins, many players are due at once. The calls of others get their turn in between.
    private static readonly TimeSpan Breath = TimeSpan.FromMilliseconds(5);

    // At each look, players whose game has been closed are forgotten. Besides, timers can't wait for longer than some weeks.
    private static readonly TimeSpan LongestWait = TimeSpan.FromDays(1);

    private readonly TimeProvider _time;
    private readonly ITimer _timer;
    private readonly Dictionary<string, AwayPlayer> _players = [];
    private readonly SortedSet<(DateTimeOffset At, string Uid)> _looks = [];

    public AwayPlayers(TimeProvider time)
    {
        _time = time;
        _timer = time.CreateTimer(_ => Due?.Invoke(), null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
    }

    /// <summary>Raised on another thread when it may be time to look at a player.</summary>
    public event Action? Due;

    public void Leave(string uid, string language, IEnumerable<Moment> awaited)
    {
        var now = _time.GetUtcNow();
        var player = _players.TryGetValue(uid, out var known) ? known : _players[uid] = new AwayPlayer(uid);

        // A game also says so when its connection was broken. What has come meanwhile is still to be told then.
        Moment[] missed = player.PlayedAt == default ? [.. player.Awaited.Where(moment => moment.At <= now)] : [];
        (player.Language, player.PlayedAt, player.LeftAt) = (language, default, now);
        Await(player, awaited);
        if (missed.Length > 0)
        {
            player.Awaited = [.. missed, .. player.Awaited];
            LookAt(player, now);
        }
    }

    public void Return(string uid)
    {
        if (_players.Remove(uid, out var player))
        {
            _looks.Remove((player.LookAt, uid));
        }
    }

    public void NotePlay(string uid)
    {
        if (_players.TryGetValue(uid, out var player))
        {
            player.PlayedAt = _time.GetUtcNow();
        }
    }

    /// <summary>The player, unless they are there.</summary>
    public AwayPlayer? Find(string uid) =>
        _players.TryGetValue(uid, out var player) && _time.GetUtcNow() - player.PlayedAt >= Presence ? player : null;

    /// <summary>The next player who is due, if there is one. Unless told otherwise, they are due again in a minute.</summary>
    public AwayPlayer? TakeNext()
    {
        var next = FindNext();
        if (next?.LookAt <= _time.GetUtcNow())
        {
            LookAt(next, _time.GetUtcNow() + Presence);
            return next;
        }

        SetTimer();
        return null;
    }

    /// <summary>Looks at the player again when the first of these moments has come, or after a day.</summary>
    public void Await(AwayPlayer player, IEnumerable<Moment> awaited)
    {
        var now = _time.GetUtcNow();
        player.Awaited = [.. awaited.Where(moment => moment.At > now)];
        LookAt(player, player.Awaited.Select(static moment => moment.At).Append(now + LongestWait).Min());
    }

    public ValueTask DisposeAsync() => _timer.DisposeAsync();

    // Many players leave their game several times an hour. Most of them still await the same.
    private void LookAt(AwayPlayer player, DateTimeOffset moment)
    {
        if (player.LookAt != moment)
        {
            _looks.Remove((player.LookAt, player.Uid));
            player.LookAt = moment;
            _looks.Add((moment, player.Uid));
            SetTimer();
        }
    }

    private void SetTimer()
    {
        if (FindNext() is { } next)
        {
            var wait = next.LookAt - _time.GetUtcNow();
            _timer.Change(wait < Breath ? Breath : wait > LongestWait ? LongestWait : wait, Timeout.InfiniteTimeSpan);
        }
    }

    private AwayPlayer? FindNext() => _looks.Count > 0 ? _players[_looks.Min.Uid] : null;
}

/// <summary>A player who has left an open game, with the language of that game.</summary>
internal sealed class AwayPlayer(string uid)
{
    public string Uid => uid;

    public string Language { get; set; } = "";

    public DateTimeOffset LeftAt { get; set; }

    public DateTimeOffset PlayedAt { get; set; }

    public DateTimeOffset LookAt { get; set; }

    public IReadOnlyList<Moment> Awaited { get; set; } = [];
}

/// <summary>When time brings something, and the message that tells of it.</summary>
/// <param name="Template">The message's id; empty if there is nothing to tell.</param>
/// <param name="Event">The event that begins or ends; empty for all else.</param>
/// <param name="At">The moment.</param>
internal sealed record Moment(string Template, string Event, DateTimeOffset At);
