using System.Text.Json;
using HoardQuest.Backend.Storage;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.Documents;

/// <summary>Decides which documents a player may see. What is not named here stays on the server.</summary>
internal static class DocumentAccess
{
    /// <summary>Collections with a document for each player, which only that player may see.</summary>
    public static IReadOnlyList<string> Personal { get; } = ["users", "villages", "rewards", "offers", "events", "marathons", "messages"];

    private static readonly string[] Common = [RewardRecord.CommonPath, OfferRecordModel.CommonPath];

    public static bool MayRead(string playerId, StoredDocument document)
    {
        string[] parts = document.Path.Split('/');
        return parts switch
        {
            ["servers", _, "settings", _] or ["tournaments", ..] => true,
            ["duels", _] => document.Json is null || IsInRoom(playerId, document.Json),
            [var collection, var id] => (id == playerId && Personal.Contains(collection)) || Common.Contains(document.Path),
            _ => false,
        };
    }

    /// <summary>
    /// Whether clients can read this. A ranking is read by its coins alone: for any other order, all of its players would have to be looked
    /// at while everybody waits.
    /// </summary>
    public static bool MayList(DocumentQuery query) =>
        (query.Collection.Split('/'), query.OrderBy) is (["tournaments"], _) or (["tournaments", _, "rating"], "coins");

    /// <summary>Whether clients can listen to changes there. A ranking changes too often for that, so it can only be read.</summary>
    public static bool MayFollow(string path) => path.Split('/') is not ["tournaments", _, "rating", ..];

    private static bool IsInRoom(string playerId, string json)
    {
        using var room = JsonDocument.Parse(json);
        return room.RootElement.TryGetProperty("players", out var players)
            && players.ValueKind == JsonValueKind.Array
            && players.EnumerateArray().Any(player => player.TryGetProperty("userId", out var id) && id.ValueEquals(playerId));
    }
}
