using HoardQuest.Protocol.TutorialPages;

namespace HoardQuest.Backend.TutorialPages;

/// <summary>Pages that the game has yet to learn to show. Players count as done with them, or they would wait for them for ever.</summary>
internal static class UntaughtPages
{
    private static readonly CompletedTutorialPagesDataRecord[] Pages =
    [
        .. ((string[])[
            "build_tutor_page", "swipe_to_slots_tutor_page", "spin_until_attack1", "attack", "spin_until_raid", "raid", "bet_x",
            "facebook_connect_rewards", "spin_until_autospin", "unlock_collections", "duel_start", "spin_until_duel", "spin_until_campaign",
            "campaign", "spin_until_campaign1", "campaign1", "spin_until_campaign2", "campaign2", "spin_until_riot", "riot",
        ]).Select(static page => new CompletedTutorialPagesDataRecord(page, IsFinished: true)),
    ];

    /// <summary>What the player has done, and what nobody can teach him.</summary>
    public static IReadOnlyList<CompletedTutorialPagesDataRecord> AddTo(IReadOnlyList<CompletedTutorialPagesDataRecord> done) =>
        [.. done, .. Pages.ExceptBy(done.Select(static page => page.PageId), static page => page.PageId)];
}
