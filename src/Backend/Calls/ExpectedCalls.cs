namespace HoardQuest.Backend.Calls;

/// <summary>
/// Calls that the game sends and no feature answers yet. They get an empty object, with which the game can go on.
/// A feature that answers one takes precedence, and its line here can go.
/// </summary>
internal static class ExpectedCalls
{
    public static IReadOnlyList<string> Addresses { get; } =
    [
        "guest/duel/add_seconds/{room}/{seconds}",
        "guest/duel/check/{room}/{round}",
        "guest/duel/check_tutorial/{room}/{round}/{result}",
        "guest/duel/dice/{room}",
        "guest/duel/dice_tutorial/{room}/{result}",
        "guest/duel/exit/{room}",
        "guest/duel/exitQueue/{room}",
        "guest/duel/join/{serverVersion}",
        "guest/duel/join_tutorial",
        "guest/duel/move_bot/{room}",
        "guest/duel/move_bot_tutorial/{room}/{result}",
        "guest/duel/ready/{room}/{round}",
        "guest/duel/repair/{room}",
        "guest/duel/secondPlayer/{room}",
        "guest/duelRewardForAds/{duel}",
        "guest/iap/coins/actual/{product}/{building}",
        "guest/iap/validate",
        "guest/invites/{friends?}",
        "user/friends/update",
        "user/friends/{friends}",
        "user/profile/update",
    ];
}
