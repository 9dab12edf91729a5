namespace HoardQuest.Backend.Calls;

/// <summary>
/// Calls that the game sends and no feature answers yet. They get an empty object, with which the game can go on.
/// A feature that answers one takes precedence, and its line here can go.
/// </summary>
internal static class ExpectedCalls
{
    public static IReadOnlyList<string> Addresses { get; } =
    [
        "guest/invites/{friends?}",
        "user/friends/update",
        "user/friends/{friends}",
        "user/profile/update",
    ];
}
