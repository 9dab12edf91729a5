using HoardQuest.Backend.Players;
using HoardQuest.Backend.TutorialPages;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.TutorialPages;

/// <summary>A part of the tutorial, with a player who has come just so far that it begins.</summary>
/// <param name="Name">What it is about.</param>
/// <param name="Pages">The pages that are to be learned, in their order.</param>
/// <param name="Prepare">Makes a newcomer the player who is to learn this.</param>
internal sealed record Course(string Name, string[] Pages, Action<ServerPlayer> Prepare)
{
    private const double Patience = 900;

    public static IReadOnlyList<Course> All { get; } =
    [
        new("first", ["build_tutor_page", "swipe_to_slots_tutor_page", "attack", "raid", "bet_x", "spin_until_autospin"], static player =>
            player.State.TutorialPages = []),
        new("campaign", ["campaign", "campaign1", "campaign2", "riot"], static player =>
        {
            Forget(player, "campaign", "riot");
            player.State.Village = new(0, [.. Enumerable.Repeat(new BuildingState(5), 5)]);
        }),
        new("autospin", ["spin_until_autospin"], static player =>
        {
            Forget(player, "autospin");
            player.State.Spins.Count = 10;
        }),
        new("albums", ["unlock_collections", "collections"], static player => Begin(player, village: 3, "collections")),
        new("duel", ["spin_until_duel", "duel_start", "duel"], static player => Begin(player, village: 3, "duel")),
        new("pet", ["unlock_pet", "pet"], static player =>
        {
            Begin(player, village: 4, "pet");
            player.State.Pets.Found["racoon"] = new();
        }),
    ];

    public static IReadOnlyList<string> Names => [.. All.Select(static course => course.Name)];

    public static Course Named(string name) => All.First(course => course.Name == name);

    /// <summary>Lets a pupil learn all pages of this part.</summary>
    public void Take(Pupil pupil)
    {
        foreach (string page in Pages)
        {
            pupil.LearnUntil(page, Patience);
        }
    }

    private static void Begin(ServerPlayer player, int village, string subject)
    {
        Forget(player, subject);
        player.State.Village = VillageState.Empty(village);
    }

    private static void Forget(ServerPlayer player, params string[] subjects) =>
        player.State.TutorialPages = [.. KnownPages.All.Where(page => !subjects.Any(page.PageId.Contains))];
}
