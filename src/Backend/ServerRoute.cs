using HoardQuest.Backend.Calls;

namespace HoardQuest.Backend;

/// <summary>Tells a starting client where to send its calls and which settings hold there.</summary>
internal static class ServerRoute
{
    public const string ServerVersion = "1";

    public static void Add(CallMap calls) =>
        calls.Get(
            "anon/serverRoute/{clientVersion?}",
            call => new { url = call.ServerAddress, analytics = call.Services.Operator.Wishes.Analytics, serverVersion = ServerVersion });
}
