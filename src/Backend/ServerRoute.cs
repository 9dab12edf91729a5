using HoardQuest.Backend.Calls;

namespace HoardQuest.Backend;

/// <summary>Tells a starting client where to send its calls and which settings hold there.</summary>
internal static class ServerRoute
{
    public const string ServerVersion = "1";

    public static void Add(CallMap calls) =>
        calls.Get(
            "anon/serverRoute/{clientVersion}",
            call => new { url = call.ServerAddress, analytics = call.Services.Operator.Wishes.Analytics, serverVersion = ServerVersion });

    /// <summary>
    /// Tells games that the server is there. They ask every few seconds and wait for a second only, so this isn't a call: however long one
    /// takes, nobody is told that the connection is broken.
    /// </summary>
    public static void Map(IEndpointRouteBuilder routes) => routes.MapGet("/anon/serverRoute", static context => context.Respond("{}"));
}
