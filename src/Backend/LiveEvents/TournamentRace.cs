using System.Globalization;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Storage;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.LiveEvents;

/// <summary>
/// A tournament: the chips of an event count against those of everybody else who plays here, and against rivals that the server makes up.
/// </summary>
internal sealed class TournamentRace(Call call, TournamentModel model)
{
    private const string Tournaments = "tournaments";

    // Games show no more of a ranking.
    private const int Shown = 100;

    // Rivals don't move with every call, because each call would then write all of them.
    private static readonly TimeSpan RivalsMoveEvery = TimeSpan.FromMinutes(10);

    private string Path => $"{Tournaments}/{model.Id}";

    private string RatingPath => RatingOf(model.Id);

    /// <summary>The tournament that an event belongs to, if it belongs to one.</summary>
    public static TournamentRace? Find(Call call, string eventId) =>
        call.Tuning.Settings<TournamentsSettings>().Values.FirstOrDefault(tournament => tournament.GameEventId == eventId) is { } model
            ? new TournamentRace(call, model)
            : null;

    /// <summary>Moves a player's chips and places to the account under which the game goes on.</summary>
    public static void Move(Player player, string uid)
    {
        foreach (var model in player.Settings<TournamentsSettings>().Values)
        {
            new TournamentRace(player.Call, model).Rename(player, uid);
        }
    }

    /// <summary>
    /// Forgets some of those who were far behind in tournaments that are over. Otherwise the next one would have to forget all at once,
    /// and everybody would wait.
    /// </summary>
    /// <returns>How many were forgotten.</returns>
    public static int ForgetLast(DocumentSet documents) =>
        documents.Query<TournamentRecord>(new DocumentQuery(Tournaments))
            .Where(static tournament => !IsRunning(tournament.Document))
            .Sum(tournament => documents.ForgetLast(RatingOf(tournament.Id), Shown));

    /// <summary>
    /// Begins and ends the tournament by the clock, lets the player in, and pays for the player's place in the last one.
    /// </summary>
    public void Advance(Player player, TriggerPhase phase, bool mayJoin)
    {
        Keep(phase);
        if (player.Events.StartOf(model.GameEventId) is { } start
            && !(phase.IsActive && phase.Start == start)
            && !PayPlace(player, start)
            && !HasPrizeWaiting(player))
        {
            // The event stays open until the prize is taken, because the prize comes out of the event's icon.
            player.Events.Close(model.GameEventId);
        }

        if (phase.IsActive && mayJoin && IsOn(phase.Start))
        {
            player.Events.Open(model.GameEventId, phase.Start);
        }
    }

    /// <summary>Whether the tournament that began at this time is still running.</summary>
    public bool IsOn(DateTimeOffset start) =>
        call.Documents.Find<TournamentRecord>(Path) is { } record && IsRunning(record) && record.StartTime == start;

    /// <summary>Ranks the player by this many chips.</summary>
    public void Rank(Player player, long chips) =>
        call.Documents.Set(
            $"{RatingPath}/{player.Uid}",
            new TournamentUserRecord { coins = chips, name = player.State.Name, avatarUrl = player.State.Avatar });

    private static bool IsRunning(TournamentRecord record) => record.FinishTime <= record.StartTime;

    // The clock was set back by some hours, to before the beginning; or a flat battery has taken it to a time before all tournaments.
    private bool IsYetToCome(TournamentRecord record, TriggerPhase phase) =>
        phase.Start == DateTimeOffset.MinValue || record.StartTime - call.Now is { Ticks: > 0, TotalDays: < 1 };

    private static string RatingOf(string id) => $"{Tournaments}/{id}/rating";

    private static string ResultsPath(string id, DateTimeOffset start) =>
        string.Create(CultureInfo.InvariantCulture, $"results/{id}-{start.ToUnixTimeSeconds()}");

    private void Keep(TriggerPhase phase)
    {
        var last = call.Documents.Find<TournamentRecord>(Path);
        if (last is not null && IsRunning(last) && (phase.IsActive ? phase.Start != last.StartTime : !IsYetToCome(last, phase)))
        {
            End(last);
        }

        if (!phase.IsActive)
        {
            return;
        }

        if (last?.StartTime != phase.Start)
        {
            call.Documents.ForgetAll(RatingPath);
            call.Documents.Set(
                Path, new TournamentRecord { StartTime = phase.Start, FinishTime = phase.Start, EstimatedFinishTime = phase.End });
        }
        else if (IsRunning(last) && last.EstimatedFinishTime != phase.End)
        {
            // It has been made longer or shorter.
            call.Documents.Set(Path, last with { EstimatedFinishTime = phase.End });
        }

        MoveRivals(phase.Start, phase.End, call.Now);
    }

    // The places of winners are kept until they come for their prizes.
    private void End(TournamentRecord record)
    {
        MoveRivals(record.StartTime, record.EstimatedFinishTime, record.EstimatedFinishTime);
        HashSet<string> rivals = [.. call.Tuning.Server.Bots.Select(static bot => bot.Uid)];
        var places = call.Documents
            .Query<TournamentUserRecord>(new DocumentQuery(RatingPath, "coins", Descending: true, Limit: model.RewardIds.Count))
            .Index()
            .Where(entry => entry.Item.Document.coins > 0 && !rivals.Contains(entry.Item.Id))
            .ToDictionary(static entry => entry.Item.Id, static entry => entry.Index);
        KeepPlaces(ResultsPath(model.Id, record.StartTime), places);
        call.Documents.Set(Path, record with { FinishTime = record.EstimatedFinishTime });
    }

    private void Rename(Player player, string uid)
    {
        string standing = $"{RatingPath}/{player.Uid}";
        if (call.Documents.Find<TournamentUserRecord>(standing) is { } record)
        {
            call.Documents.Set($"{RatingPath}/{uid}", record);
            call.Documents.Delete(standing);
        }

        if (player.Events.StartOf(model.GameEventId) is { } start
            && call.Documents.Find<Dictionary<string, int>>(ResultsPath(model.Id, start)) is { } places
            && places.Remove(player.Uid, out int place))
        {
            places.Add(uid, place);
            KeepPlaces(ResultsPath(model.Id, start), places);
        }
    }

    private bool PayPlace(Player player, DateTimeOffset start)
    {
        string path = ResultsPath(model.Id, start);
        if (call.Documents.Find<Dictionary<string, int>>(path) is not { } places || !places.Remove(player.Uid, out int place))
        {
            return false;
        }

        KeepPlaces(path, places);
        if (place >= model.RewardIds.Count)
        {
            return false;
        }

        RewardBook.Grant(player, model.RewardIds[place]);
        return true;
    }

    // Once all winners have come, the document is deleted.
    private void KeepPlaces(string path, Dictionary<string, int> places)
    {
        if (places.Count > 0)
        {
            call.Documents.Set(path, places);
        }
        else
        {
            call.Documents.Delete(path);
        }
    }

    private bool HasPrizeWaiting(Player player) => model.RewardIds.Any(reward => RewardBook.IsWaiting(player, reward));

    /// <summary>Each rival collects evenly until the end; who is strong changes from one tournament to the next.</summary>
    private void MoveRivals(DateTimeOffset start, DateTimeOffset end, DateTimeOffset now)
    {
        var tuning = call.Tuning.Server.Tournament;
        var bots = call.Tuning.Server.Bots;
        int count = Math.Min(tuning.Rivals, bots.Count);
        int number = (int)(start.ToUnixTimeSeconds() / 86_400);
        // They are a move ahead of the clock: in the first minutes, too, there is somebody to beat.
        double moves = Math.Floor((now - start) / RivalsMoveEvery) + 1;
        double share = Math.Min(1, moves * (RivalsMoveEvery / (end - start)));
        Random luck = new(number);
        for (int i = count - 1; i >= 0; i--)
        {
            var bot = bots[(number + i) % bots.Count];
            double final = (tuning.ScoreMin + ((tuning.ScoreMax - tuning.ScoreMin) * Math.Pow((i + 0.5) / count, tuning.Shape)))
                * (0.9 + (luck.NextDouble() * 0.2));
            TournamentUserRecord record = new()
            {
                coins = (long)Math.Ceiling(final * share),
                name = bot.Name,
                avatarUrl = bot.Avatar.ToString(CultureInfo.InvariantCulture),
            };
            string path = $"{RatingPath}/{bot.Uid}";
            if (i == count - 1 && call.Documents.Find<TournamentUserRecord>(path) == record)
            {
                // The strongest hasn't moved, so nobody has.
                return;
            }

            call.Documents.Set(path, record);
        }
    }
}
