using System.Buffers;
using System.Text.Json.Nodes;
using HoardQuest.Backend.Storage;

namespace HoardQuest.Backend.Calls;

/// <summary>An answer as it is kept for the case that its call arrives again.</summary>
internal sealed record StoredAnswer(JsonObject? Answer, bool SynchronisesBalances);

/// <summary>A player's last answers to calls that changed something.</summary>
internal static class StoredAnswers
{
    private const int Kept = 50;
    private const int LongestId = 64;

    private static readonly SearchValues<char> IdLetters =
        SearchValues.Create("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-");

    public static StoredAnswer? Find(DocumentSet documents, string playerId, string? requestId) =>
        requestId is null ? null : documents.Find<StoredAnswer>(PathOf(playerId, requestId));

    public static void Keep(DocumentSet documents, string playerId, string requestId, StoredAnswer answer)
    {
        documents.Set(PathOf(playerId, requestId), answer);
        documents.Trim(CollectionOf(playerId), Kept);
    }

    public static string? CheckId(string? requestId)
    {
        if (requestId is not null && (requestId.Length is 0 or > LongestId || requestId.AsSpan().ContainsAnyExcept(IdLetters)))
        {
            throw new BadCallException("The request id must be up to 64 letters, digits and dashes.");
        }

        return requestId;
    }

    private static string CollectionOf(string playerId) => $"answers/{playerId}";

    private static string PathOf(string playerId, string requestId) => $"{CollectionOf(playerId)}/{requestId}";
}
