using System.Buffers;
using HoardQuest.Backend.Storage;

namespace HoardQuest.Backend.Calls;

/// <summary>Keeps the last answers that each player got to calls that changed something.</summary>
internal sealed class StoredAnswers
{
    private const string Family = "answers";
    private const int Kept = 50;

    // Fifty answers usually take a quarter of this. Those to fifty starts in a row would take more, and fill the disk.
    private const int LettersKept = 128 * 1024;
    private const int MostPlayers = 1000;
    private const int LongestId = 64;

    private static readonly SearchValues<char> IdLetters =
        SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-");

    // Nearly every call is a new one, and these paths tell so without a look into the database. The oldest comes first.
    private readonly Dictionary<string, Queue<(string Path, int Letters)>> _paths = [];

    public StoredAnswer? Find(DocumentSet documents, string playerId, string? requestId)
    {
        if (requestId is null)
        {
            return null;
        }

        string path = PathOf(playerId, requestId);
        if (!PathsOf(documents, playerId).Any(known => known.Path == path))
        {
            return null;
        }

        var answer = documents.Find<StoredAnswer>(path);
        if (answer is null)
        {
            // The answer was rolled back with its transaction, or has been forgotten as an old one. Other paths may be wrong, too.
            _paths.Remove(playerId);
        }

        return answer;
    }

    public void Keep(DocumentSet documents, string playerId, string requestId, StoredAnswer answer)
    {
        string path = PathOf(playerId, requestId);
        var paths = PathsOf(documents, playerId);
        documents.Set(path, answer);
        paths.Enqueue((path, answer.Answer?.Length ?? 0));
        while (paths.Count > Kept || (paths.Count > 1 && paths.Sum(static known => known.Letters) > LettersKept))
        {
            documents.Forget(paths.Dequeue().Path);
        }
    }

    /// <summary>Moves a guest's answers to the account that takes over the game, since the game may repeat a call there.</summary>
    public void Move(DocumentSet documents, string guest, string account)
    {
        foreach (var answer in documents.Query<StoredAnswer>(new DocumentQuery(CollectionOf(guest), LatestFirst: true)).Reverse())
        {
            documents.Set(PathOf(account, answer.Id), answer.Document);
            documents.Forget(PathOf(guest, answer.Id));
        }

        _paths.Remove(guest);
        _paths.Remove(account);
    }

    /// <summary>Forgets some of the answers that were kept up to a revision, for all players.</summary>
    /// <returns>How many were forgotten.</returns>
    public static int ForgetOld(DocumentSet documents, long revision) => documents.ForgetOld(Family, revision);

    public static string? CheckId(string? requestId)
    {
        if (requestId is not null && (requestId.Length is 0 or > LongestId || requestId.AsSpan().ContainsAnyExcept(IdLetters)))
        {
            throw new BadCallException("The request id must be up to 64 letters, digits and dashes.");
        }

        return requestId;
    }

    private Queue<(string Path, int Letters)> PathsOf(DocumentSet documents, string playerId)
    {
        if (_paths.TryGetValue(playerId, out var known))
        {
            return known;
        }

        if (_paths.Count >= MostPlayers)
        {
            _paths.Clear();
        }

        DocumentQuery latest = new(CollectionOf(playerId), LatestFirst: true);
        return _paths[playerId] = new(documents.QueryStored(latest).Reverse().Select(static answer => (answer.Path, answer.Json!.Length)));
    }

    private static string CollectionOf(string playerId) => $"{Family}/{playerId}";

    private static string PathOf(string playerId, string requestId) => $"{CollectionOf(playerId)}/{requestId}";
}
