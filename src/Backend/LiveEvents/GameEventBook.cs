using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.LiveEvents;

/// <summary>A player's events in which chips are collected: which of them run, and how far the player has come.</summary>
internal sealed class GameEventBook
{
    private readonly Player _player;
    private readonly Dictionary<string, GameEventRecord> _records;

    public GameEventBook(Player player)
    {
        _player = player;
        _records = Call.Documents.Find<Dictionary<string, GameEventRecord>>(Path) ?? [];
    }

    public bool PaysForThreeSymbols => Running.Any(static game => game.ChipsForHit3Symbols > 0);

    private Call Call => _player.Call;

    private string Path => GameEventRecord.PathOf(_player.Uid);

    private IEnumerable<GameEventModel> Running => Call.Tuning.Settings<Events>().gameEvents.Where(IsRunning);

    /// <summary>Chooses the event whose chips the reels show. Of the running ones that the game knows, one that pays comes first.</summary>
    public string ChoosePrimary(IReadOnlyList<string> known) =>
        Running.Where(game => known.Contains(game.Id)).MaxBy(static game => game.ChipsForHit3Symbols > 0)?.Id ?? "";

    /// <summary>Whether the event has ever been opened.</summary>
    public bool Knows(string id) => _records.ContainsKey(id);

    public IReadOnlyList<string> FindOpen() =>
        [.. _records.Values.Where(static record => record.IsOpen).Select(static record => record.EventId)];

    /// <summary>When the event began; null if it isn't open.</summary>
    public DateTimeOffset? StartOf(string id) => _records.GetValueOrDefault(id) is { IsOpen: true } record ? record.InitialTime : null;

    /// <summary>Whether the event is open but doesn't show, since it began too long ago or while the clock was ahead.</summary>
    public bool IsOutOfSight(string id) =>
        _records.GetValueOrDefault(id) is { IsOpen: true } record
        && Call.Tuning.Settings<Events>().gameEvents.Any(game => game.Id == id && !record.IsInTime(game, Call.Now));

    /// <summary>
    /// Opens an event that began at this time, without chips. If the player has already been in this very event, the chips stay.
    /// </summary>
    public void Open(string id, DateTimeOffset start)
    {
        var known = _records.GetValueOrDefault(id);
        if (known is { IsOpen: true } && known.InitialTime == start)
        {
            return;
        }

        // A clock that was set back may have closed the event before it was over. Then it goes on.
        _records[id] = known?.InitialTime == start ? known with { FinishTime = default } : new() { EventId = id, InitialTime = start };
        Save();
    }

    /// <returns>Whether it was open.</returns>
    public bool Close(string id)
    {
        if (_records.GetValueOrDefault(id) is not { IsOpen: true } record)
        {
            return false;
        }

        _records[id] = record with { FinishTime = Call.Now > record.InitialTime ? Call.Now : record.InitialTime };
        Save();
        return true;
    }

    /// <summary>
    /// Adds the chips that each running event pays, and lays ready the rewards of the steps reached with them.
    /// </summary>
    public void AddChips(Func<GameEventModel, long> price)
    {
        List<string> rewards = [];
        foreach (var game in Running)
        {
            long before = _records[game.Id].CollectedChips;
            long now = before + price(game);
            _records[game.Id] = _records[game.Id] with { CollectedChips = now };
            if (now > before)
            {
                TournamentRace.Find(Call, game.Id)?.Rank(_player, now);
            }

            rewards.AddRange(game.StepsReached(now).Skip(game.StepsReached(before).Count()).Select(static step => step.RewardId));
        }

        // The chips are saved first, because the game shows the steps before it looks for their rewards.
        Save();
        foreach (string reward in rewards)
        {
            RewardBook.Grant(_player, reward);
        }
    }

    private bool IsRunning(GameEventModel game) =>
        _records.GetValueOrDefault(game.Id) is { IsOpen: true } record
        && (TournamentRace.Find(Call, game.Id)?.IsOn(record.InitialTime) ?? record.IsInTime(game, Call.Now));

    private void Save() => Call.Documents.Set(Path, _records);
}
