/*
 * Plays thirty days in which chips are booked on the server while answers get lost, late or
 * doubled and the game is restarted or its user changed. Each day runs in a fixed order: trouble,
 * earning, interruption, taking the prizes, a mended network, and a comparison of the game's
 * numbers with the server's. The ids of the prizes earned are kept outside the game and at the end
 * have to match the reward records, both in kind and in number.
 */
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.App.Loading;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Tests.LiveEvents;

/// <summary>A month of a player's life, with everything that can get in the way of the prizes.</summary>
public sealed class MonthTests
{
    [Fact]
    public void Events_come_pay_and_go_and_nothing_is_lost_or_paid_twice() => PlayedGame.Play(game =>
    {
        HashSet<string> seen = [];
        List<string> earned = [];
        for (int day = 0; day < 30; day++)
        {
            game.ServerTime.Advance(TimeSpan.FromDays(1));
            game.Change(static _ => { });
            Befall(game, day);
            earned.AddRange(Earn(game));
            // Zero, one or two seconds pass, so the interruption meets the prizes at different
            // stages of being shown.
            game.Run(day % 3);
            seen.UnionWith(game.Container.Resolve<IGameEventsManager>().ActiveGameEvents.Select(static running => running.Id));
            Interrupt(game, day);
            TakePrizes(game);
            // The books are compared only after the trouble is over; until then the game may
            // rightly lag behind the server.
            game.MendNetwork();
            game.Change(static _ => { });
            AssertBooksAgree(game);
        }

        Assert.Equal(["AncientGameEvent", "BarbarianGameEvent", "TropicalGameEvent"], seen.Order());
        var records = game.Await(game.Documents.Get<Dictionary<string, RewardRecord>>($"rewards/{game.Rest.UserId.CurrentValue}"))!;
        Assert.All(records.Values, static record => Assert.True(record.IsIssued, record.RewardId));
        // The same step can be won again in a later run of its event, so counts are compared and
        // not just ids. Three wins of one step have to appear as a received counter of 3.
        Assert.Equal(
            earned.GroupBy(static id => id).Select(static rewards => $"{rewards.Key} {rewards.Count()}").Order(),
            records.Values.Where(static record => record.RewardId.Contains("Step"))
                .Select(static record => $"{record.RewardId} {record.RewardReceivedCounter}").Order());
        // Guards against a month in which hardly anything was won and the comparison above would
        // hold for empty lists.
        Assert.True(earned.Count > 20, $"{earned.Count} prizes");
    }, newcomer: EventTimes.InSixthVillage);

    /// <summary>Books the chips of some attacks, raids and spins. Returns the prizes that the player has reached with them.</summary>
    private static IEnumerable<string> Earn(PlayedGame game)
    {
        // The steps reached are read before and after booking, and the difference is what was won.
        // With a mark at 25, going from 20 to 30 chips yields its reward, while going from 30 to
        // 35 yields nothing.
        List<string> won = [];
        game.Change(player =>
        {
            string[] before = Steps(player);
            new GameEventBook(player).AddChips(static running =>
                6 * (running.ChipsForAttack + running.ChipsForRaid + running.ChipsForHit3Symbols));
            won.AddRange(Steps(player).Except(before));
        });
        return won;

        // Only open records count, and each is matched with its event's settings to turn collected
        // chips into reward ids.
        static string[] Steps(Backend.Players.Player player) =>
        [
            .. from record in player.Call.Documents.Get<Dictionary<string, GameEventRecord>>($"events/{player.Uid}").Values
            where record.IsOpen
            join running in player.Call.Tuning.Settings<Events>().gameEvents on record.EventId equals running.Id
            from step in running.StepsReached(record.CollectedChips)
            select step.RewardId,
        ];
    }

    /// <summary>
    /// Every fourth day, when the remainder is 3, has no trouble. The cycle of four and the weekly
    /// one in Interrupt have no common divisor, so within 28 days each kind of trouble meets each
    /// kind of interruption. Day 10, for example, has doubled calls and a change of user.
    /// </summary>
    private static void Befall(PlayedGame game, int day)
    {
        switch (day % 4)
        {
            case 0:
                game.LoseAnswers(every: 3);
                break;
            case 1:
                game.DelayAnswers(TimeSpan.FromSeconds(5), every: 3);
                break;
            case 2:
                game.DoubleCalls();
                break;
        }
    }

    private static void Interrupt(PlayedGame game, int day)
    {
        if (day % 7 == 1)
        {
            game.StartAgain();
            game.Enter();
        }
        else if (day % 7 == 3)
        {
            // The day is part of the address, so each visit creates a new user. The guest is
            // logged in again right after, which keeps all prizes of the month on one account.
            SwitchTo(game, game.Container.Resolve<CloudAuth>().CreateUser($"ben{day}@players.example", "a secret of his own"));
            SwitchTo(game, game.Container.Resolve<IAccountManager>().Login(LoginType.Guest));
        }
    }

    /// <summary>
    /// The user has to be changed before the loader runs, since it loads the data of whoever is
    /// signed in.
    /// </summary>
    private static void SwitchTo(PlayedGame game, Task user)
    {
        game.Await(user);
        game.Await(game.Game.Container.Create<InGameAccountSwitchDataLoaderStrategy>().Initialize(), 300);
        game.Run(1);
    }

    /// <summary>
    /// Looks at the screen every half second and does what a player would do. The order of the
    /// cases matters: a window that needs an answer is dealt with before the last case, which
    /// closes whatever is active and would otherwise close a prize without taking it. It ends when
    /// the lock for collected chips is released.
    /// </summary>
    private static void TakePrizes(PlayedGame game) => game.Until(
        () =>
        {
            game.Run(0.5);
            if (game.See<RequestTimeoutWindow>() is not null)
            {
                // This window only lets the player quit, so the game starts again.
                game.MendNetwork();
                game.StartAgain();
                game.Enter();
            }
            else if (game.Container.Resolve<IWindowManager>().GetWindows().OfType<IRetryWindow>().FirstOrDefault()
                is Node { IsOn: true } offer)
            {
                game.Click(offer.Find<Button>()!);
            }
            else if (game.See<GameEventRewardWindow>() is { } prize)
            {
                game.Click(prize);
            }
            else
            {
                // Offers and news come and go as well.
                foreach (var other in game.Container.Resolve<IWindowManager>().GetWindows().Where(static window => window.IsActive))
                {
                    other.Close();
                }
            }

            return !game.Container.Resolve<IGameEventCoinsProcessor>().LockedByGetCoinsWindow.CurrentValue;
        },
        600,
        "all prizes are taken");

    /// <summary>
    /// Compares coins, energy and food as booked on the server with what the game's own models
    /// hold. A prize paid twice in the game, or booked but not shown, makes them differ.
    /// </summary>
    private static void AssertBooksAgree(PlayedGame game)
    {
        int food = game.Booked(static player => player.State.Pets.ShownFood);
        var player = game.Container.Resolve<IPlayerModel>();
        var booked = game.ReadPlayer();
        Assert.Equal(
            (booked.coins, booked.energy, food),
            (player.MoneyAmount.CurrentValue, player.EnergyAmount.CurrentValue,
                game.Container.Resolve<IPetsModel>().CountFeed.CurrentValue));
    }
}
