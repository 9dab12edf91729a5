using HoardQuest.Protocol.TutorialPages;

namespace HoardQuest.Backend.TutorialPages;

/// <summary>The pages that the game can't show yet. To the game they are over, so that nothing waits for them.</summary>
internal static class SkippedPages
{
    private static readonly string[] Ids =
    [
        "build_tutor_page", "swipe_to_slots_tutor_page", "spin_until_attack1", "attack", "spin_until_raid", "raid",
        "spin_until_campaign", "campaign", "spin_until_campaign1", "campaign1", "spin_until_campaign2", "campaign2", "spin_until_riot", "riot",
        "spin_until_autospin", "facebook_connect_rewards", "bet_x", "unlock_collections", "collections", "unlock_pet", "pet",
        "spin_until_duel", "duel_start", "duel",
    ];

    /// <summary>What the player has done, and all that he can't do.</summary>
    public static IReadOnlyList<CompletedTutorialPagesDataRecord> AddTo(IReadOnlyList<CompletedTutorialPagesDataRecord> done) =>
        [.. LeaveOut(done), .. Ids.Select(static id => new CompletedTutorialPagesDataRecord(id, 1, IsFinished: true))];

    /// <summary>What the player has really done. The game sends everything back, and a page that comes later must still be new to him.</summary>
    public static IReadOnlyList<CompletedTutorialPagesDataRecord> LeaveOut(IReadOnlyList<CompletedTutorialPagesDataRecord> pages) =>
        [.. pages.Where(static page => !Ids.Contains(page.PageId))];
}
