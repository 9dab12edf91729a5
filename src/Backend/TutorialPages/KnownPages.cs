using HoardQuest.Backend.Players;
using HoardQuest.Protocol.TutorialPages;

namespace HoardQuest.Backend.TutorialPages;

/// <summary>
/// How far a player has come in the tutorial. Players from before there were pages need none about what they have already done.
/// </summary>
internal static class KnownPages
{
    private const int CardsOfCollector = 12;
    private const int SpinsOfExpert = 100;
    private const int CitiesOfRuler = 3;

    private static readonly (Func<Player, bool> Knows, string[] Pages)[] Experience =
    [
        (static player => player.Level > 0, ["build_tutor_page"]),
        (static player => player.State.Spins.Count > 0, ["swipe_to_slots_tutor_page"]),
        (static player => player.State.Counts.Attacks > 0, ["spin_until_attack1", "attack"]),
        (static player => player.State.Counts.Raids > 0, ["spin_until_raid", "raid"]),
        (static player => player.State.Spins.Count >= SpinsOfExpert, ["bet_x", "facebook_connect_rewards", "spin_until_autospin"]),
        (static player => player.Level > 0, ["spin_until_campaign", "campaign", "spin_until_campaign1", "campaign1"]),
        (static player => player.Level > 1, ["spin_until_campaign2", "campaign2"]),
        (static player => player.State.Cards.Counts.Count >= CardsOfCollector, ["unlock_collections", "collections"]),
        (static player => player.State.Pets.Found.Values.Any(static pet => pet.Level > 1 || pet.Experience > 0), ["unlock_pet", "pet"]),
        (static player => player.State.Counts.Duels > 0, ["spin_until_duel", "duel_start", "duel"]),
        (static player => player.Level >= CitiesOfRuler, ["spin_until_riot", "riot"]),
    ];

    /// <summary>All these pages, finished, as for a player who needs no tutorial.</summary>
    public static IReadOnlyList<CompletedTutorialPagesDataRecord> All { get; } =
        [.. Experience.SelectMany(static entry => entry.Pages).Select(Finish)];

    /// <summary>How far the player has come on each page. A game that is older than the pages has none stored.</summary>
    public static IReadOnlyList<CompletedTutorialPagesDataRecord> Of(Player player) => player.State.TutorialPages.Count > 0
        ? [.. player.State.TutorialPages.Where(page => !IsToldTooSoon(page, player))]
        : [.. Experience.Where(entry => entry.Knows(player)).SelectMany(static entry => entry.Pages).Select(Finish)];

    // Older games celebrated the first city although its walls had mended, and then waited for a riot that couldn't come.
    private static bool IsToldTooSoon(CompletedTutorialPagesDataRecord page, Player player) =>
        page.PageId == "campaign2"
        && player.Level == 0
        && !player.State.TutorialPages.Any(static other => other is { PageId: "riot", IsFinished: true });

    private static CompletedTutorialPagesDataRecord Finish(string id) => new(id, 1, IsFinished: true);
}
