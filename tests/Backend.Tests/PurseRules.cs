/*
 * Gives the backend tests a tiny set of rules to call over the guest routes, with a purse per
 * player as its main state. Add registers the routes, and their handlers read and write documents
 * through the Call they receive. Earning and stealing go through PurseOf and PathOf, so both agree
 * on where a purse lies and what a new player owns. Other routes fail on purpose, return nothing,
 * echo their arguments or store a score.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Storage;

namespace HoardQuest.Backend.Tests;

/// <summary>The smallest game that can go wrong: players earn coins and take them from each other.</summary>
internal static class PurseRules
{
    /// <summary>
    /// Owned by a player who has no stored purse yet; reading such a purse does not store it.
    /// </summary>
    public const long Start = 1000;

    public static void Add(CallMap calls)
    {
        calls.BeforeEachCall(call => call.Documents.Set($"visits/{call.PlayerId}", new Visit(call.NowMilliseconds)));
        calls.Get("guest/earn/{coins}", Earn);
        calls.Get("guest/steal/{victim}/{coins}", Steal);
        calls.Get("guest/purse", call => PurseOf(call.Documents, call.PlayerId));
        calls.Get("guest/visit", call => call.Documents.Get<Visit>($"visits/{call.PlayerId}"));
        calls.Get("guest/break", Break);
        calls.Get("guest/repeat/{text}/{day}", call => new { text = call.Text("text"), day = call.Choice<DayOfWeek>("day") });
        calls.Get("guest/nothing", _ => null);
        calls.Post<Score>("guest/score", PostScore);
    }

    private static Purse Earn(Call call)
    {
        var purse = PurseOf(call.Documents, call.PlayerId);
        purse = new Purse(purse.Coins + call.Number("coins"));
        call.Documents.Set(PathOf(call.PlayerId), purse);
        call.SynchroniseBalances();
        return purse;
    }

    /// <summary>
    /// Moves coins without making any: taking 1000 from a new victim leaves 0 and gives a new thief
    /// 2000. Asking for 1001 exceeds the purse, so the refusal returns before either document is
    /// set.
    /// </summary>
    private static object Steal(Call call)
    {
        long coins = call.Number("coins");
        var victim = PurseOf(call.Documents, call.Text("victim"));
        if (victim.Coins < coins)
        {
            return new { success = false };
        }

        call.Documents.Set(PathOf(call.Text("victim")), new Purse(victim.Coins - coins));
        call.Documents.Set(PathOf(call.PlayerId), new Purse(PurseOf(call.Documents, call.PlayerId).Coins + coins));
        return new { success = true };
    }

    /// <summary>
    /// The purse is emptied before the exception, so that a caller can check what becomes of a
    /// write whose call then fails.
    /// </summary>
    private static void Break(Call call)
    {
        call.Documents.Set(PathOf(call.PlayerId), new Purse(0));
        throw new InvalidOperationException("This rule is broken.");
    }

    /// <summary>
    /// One call sets three documents at different depths: the player's rating below the tournament,
    /// the tournament itself, and a duel that holds the player's id inside an array. Each further
    /// score sets StartTime to the time of its own call.
    /// </summary>
    private static object PostScore(Call call, Score score)
    {
        call.Documents.Set($"tournaments/{score.Tournament}/rating/{call.PlayerId}", new { coins = score.Coins, name = score.Name });
        call.Documents.Set($"tournaments/{score.Tournament}", new { StartTime = call.Now });
        call.Documents.Set($"duels/{call.PlayerId}", new { players = new[] { new { userId = call.PlayerId } } });
        return new { success = true };
    }

    private static Purse PurseOf(DocumentSet documents, string player) => documents.Find<Purse>(PathOf(player)) ?? new Purse(Start);

    private static string PathOf(string player) => $"users/{player}";
}

internal sealed record Purse(long Coins);

internal sealed record Visit(long Time);

internal sealed record Score(string Tournament, long Coins, string Name = "");
