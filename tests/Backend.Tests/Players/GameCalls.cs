using System.Net;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend.Tests.Players;

/// <summary>Sends the game's own requests and reads the answers into the game's own records.</summary>
internal static class GameCalls
{
    /// <summary>Asks with a GET; null is an empty answer.</summary>
    public static async Task<T?> Ask<T>(this TestPlayer player, IRequest<T> request)
        where T : class, IResponse =>
        Read<T>(await player.Get(request.Address));

    /// <summary>Asks with a POST that brings the request itself.</summary>
    public static async Task<T?> Send<T>(this TestPlayer player, IRequest<T> request)
        where T : class, IResponse =>
        Read<T>(await player.Send(HttpMethod.Post, request.Address, body: ProtocolJson.Write(request)));

    /// <summary>Reads the player's own document of a collection; null if there is none.</summary>
    public static async Task<T?> Look<T>(this TestPlayer player, string collection)
        where T : class =>
        ProtocolJson.Read<T>((await player.Get($"documents/{collection}/{player.Uid}")).Body!["data"]?.ToJsonString() ?? "");

    public static async Task<SyncPlayerModel> Balances(this TestPlayer player) => (await player.Look<SyncPlayerModel>("users"))!;

    private static T? Read<T>(TestAnswer answer)
        where T : class
    {
        Assert.Equal(HttpStatusCode.OK, answer.Status);
        return ProtocolJson.Read<T>(answer.Body?.ToJsonString() ?? "");
    }
}
