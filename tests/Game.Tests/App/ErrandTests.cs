/*
 * Plays each errand while one of its server calls goes wrong, and checks that the player ends up
 * with exactly what an undisturbed game brings. Learn finds that amount once per errand;
 * It_comes_once then starts another game, lets Befall set the trouble, does the errand and
 * compares the change in Stock. Settle stands between the doing and the comparing: it accepts what
 * comes until the game is quiet. Stock is read from the server, and Settle checks that the game
 * shows the same coins and energy.
 */
using System.Collections.Concurrent;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server.Windows;

namespace HoardQuest.Game.Tests.App;

/// <summary>Whatever befalls a call, what the player buys or is given comes once: by itself, or after one press.</summary>
public sealed class ErrandTests
{
    /// <summary>
    /// Seconds of the game's own time that Settle grants in all. It has to be more than
    /// LongestPause, or no game could come to rest.
    /// </summary>
    private const double Patience = 120;
    /// <summary>
    /// So many seconds without a window or a locked loader count as rest.
    /// </summary>
    private const double LongestPause = 32;

    /// <summary>After so many the game asks the player before it goes on.</summary>
    private const int Tries = 3;

    /// <summary>
    /// The Lazy makes Learn run once per errand even if several threads ask at the same moment. If
    /// it fails, the failure is kept too, and each case of that errand fails with it.
    /// </summary>
    private static readonly ConcurrentDictionary<string, Lazy<Stock>> Usual = [];

    /// <summary>
    /// Combines every call of every errand with eight troubles. The pack with its three calls gives
    /// 24 cases, and the missing coins give 14, because two are left out for "iap/coins/actual".
    /// </summary>
    public static TheoryData<string, string, string> Cases =>
    [
        .. from errand in Errand.All
           from call in errand.Calls
           from trouble in (string[])
           [
               "lost", "late", "refused", "doubled",
               "closed after it", "closed before it", "given up after it", "given up before it",
           ]
           // If this call is given up, the window has no coins to offer, and there is nothing to expect.
           where call != "iap/coins/actual" || !trouble.StartsWith("given up", StringComparison.Ordinal)
           select new TheoryDataRow<string, string, string>(errand.Name, call, trouble),
    ];

    [Theory]
    [MemberData(nameof(Cases))]
    public void It_comes_once(string name, string call, string trouble)
    {
        var errand = Errand.Named(name);
        var expected = Usual.GetOrAdd(name, _ => new(() => Learn(errand))).Value;
        PlayedGame.Play(
            game =>
            {
                errand.Prepare?.Invoke(game);
                // Taken after Prepare, so that coins taken away or chips given there don't count
                // as a result of the errand.
                var before = Stock.Of(game);
                // The trouble starts only now, so that the preparation isn't disturbed by it.
                Befall(game, trouble, call);
                if (trouble.StartsWith("closed", StringComparison.Ordinal))
                {
                    CloseInTheMiddle(game, errand, call);
                    game.SignIn();
                }
                else
                {
                    errand.Do(game);
                }

                Settle(game);
                // Once a purchase has been sent the errand isn't repeated, so its goods have to
                // arrive without the player buying again.
                if (Stock.Of(game) == before && game.Network.Count("iap/purchase") == 0)
                {
                    // Nothing had happened yet, and nothing had been paid. So the player does it again.
                    errand.Do(game);
                    Settle(game);
                }

                // Compares all six amounts, so goods that come twice fail as surely as goods that
                // don't come.
                Assert.Equal(expected, Stock.Of(game) - before);
                if (trouble != "given up after it")
                {
                    // After a call that was given up although the server had booked it, only the next response brings the new fame.
                    Assert.Equal(before.Fame + expected.Fame, game.Container.Resolve<IPlayerModel>().RaitingAmount.CurrentValue);
                }
            },
            newcomer: Errand.MakeCustomer);
    }

    private static void CloseInTheMiddle(PlayedGame game, Errand errand, string call)
    {
        // The call may have been sent before, so the wait below is for one more than this.
        int sent = game.Network.Count(call);
        try
        {
            errand.Do(game);
        }
        catch (TimeoutException)
        {
            // The errand waits for something that comes only with the response.
        }

        // Closing earlier would test nothing, as the request wouldn't be on its way yet.
        game.Until(() => game.Network.Count(call) > sent, what: $"{call} is sent");
        // The network is mended before the restart, because the troubles for a closed game have no
        // limit and would go on into the next one.
        game.MendNetwork();
        game.StartAgain();
    }

    private static Stock Learn(Errand errand)
    {
        Stock brought = default;
        PlayedGame.Play(
            game =>
            {
                errand.Prepare?.Invoke(game);
                var before = Stock.Of(game);
                errand.Do(game);
                Settle(game);
                brought = Stock.Of(game) - before;
            },
            newcomer: Errand.MakeCustomer);
        // An errand that brings nothing would prove nothing: doing it never or twice would give
        // the same result.
        Assert.NotEqual(default, brought);
        return brought;
    }

    /// <summary>
    /// "After it" means that the server has heard the call and the answer is lost, "before it" that
    /// the call is refused. Lost and refused calls stop after Tries, so the game gets through
    /// without asking the player. Whatever isn't named here counts as "doubled".
    /// </summary>
    private static void Befall(PlayedGame game, string trouble, string call)
    {
        switch (trouble)
        {
            case "lost":
                game.LoseAnswers(call, most: Tries);
                break;
            case "refused":
                game.RefuseCalls(call, most: Tries);
                break;
            case "given up after it" or "given up before it":
                game.GiveUpFirstCall(call, isHeard: trouble == "given up after it");
                break;
            case "closed after it":
                game.LoseAnswers(call);
                break;
            case "late":
                game.DelayAnswers(TimeSpan.FromSeconds(9), call);
                break;
            case "closed before it":
                game.RefuseCalls(call);
                break;
            default:
                game.DoubleCalls(call);
                break;
        }
    }

    /// <summary>Accepts what comes until nothing more does. Then the game must show what the server has booked.</summary>
    private static void Settle(PlayedGame game)
    {
        // Runs in steps of 0.1 seconds. A window sets quiet back to 0 but gives no patience back:
        // one that comes after 20 quiet seconds leaves about 100, of which 32 must pass
        // undisturbed.
        for ((double quiet, double patience) = (0, Patience); quiet < LongestPause; quiet += 0.1, patience -= 0.1)
        {
            Assert.True(patience > 0, "The game never comes to rest.");
            game.Run(0.1);
            foreach (var window in game.Container.Resolve<IWindowManager>().GetWindows())
            {
                quiet = 0;
                // A window that isn't active is left alone, yet it still counts as unrest.
                if (!window.IsActive)
                {
                    continue;
                }

                Assert.False(window is IRetryWindow, $"{window.WindowId} asks the player for what should go on by itself.");
                // A prize or a chest is taken with a click, as the player would do it. Other
                // windows are just closed.
                if (window is GameEventRewardWindow or ChestWindow)
                {
                    game.Click(window.Canvas);
                }
                else
                {
                    window.Close();
                }
            }

            // While the loader locks the screen something is still going on, even if no window
            // shows it.
            quiet = game.Container.Resolve<LoaderScreenManager>().IsLocked ? 0 : quiet;
        }

        var (booked, player) = (game.ReadPlayer(), game.Container.Resolve<IPlayerModel>());
        Assert.Equal((booked.coins, booked.energy), (player.MoneyAmount.CurrentValue, player.EnergyAmount.CurrentValue));
    }

    /// <summary>What the server has booked for the player.</summary>
    private readonly record struct Stock(long Coins, long Energy, long Food, long Experience, int Cards, long Fame)
    {
        /// <summary>
        /// Asks the server's books and not the game, which may still show an older state.
        /// </summary>
        public static Stock Of(PlayedGame game) => game.Booked(static player => new Stock(
            player.Coins, player.Energy, player.State.Pets.Food, player.State.Pets.Experience,
            player.State.Cards.Counts.Values.Sum(), player.State.Rating));

        /// <summary>
        /// What was spent comes out negative, so the price of an errand is compared as well as its
        /// goods.
        /// </summary>
        public static Stock operator -(in Stock a, in Stock b) =>
            new(a.Coins - b.Coins, a.Energy - b.Energy, a.Food - b.Food, a.Experience - b.Experience, a.Cards - b.Cards, a.Fame - b.Fame);
    }
}
