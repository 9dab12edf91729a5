/*
 * Follows rewards from the moment they are laid ready until they are claimed and paid. Most tests
 * give an EventsRewardsListener a Table in place of the server's event service: Lay adds a waiting
 * reward, the listener claims it through GetReward, and Claimed keeps the order. The others use
 * the game's own services, grant rewards through RewardBook and disturb the network on the way.
 * Time has to run after a reward is laid, because claims finish asynchronously.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Tournaments;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.Tests.Rewards;

/// <summary>Rewards that the server lays ready for the player.</summary>
public sealed class RewardTests
{
    [Fact]
    public void Each_reward_is_claimed_in_its_turn_and_paid_if_the_server_agrees() => PlayedGame.Play(game =>
    {
        var player = game.Container.Resolve<IPlayerModel>();
        long rating = player.RaitingAmount.CurrentValue;
        Table table = new(("rating", ResourceType.Rating, 1000), ("refused", ResourceType.Rating, 50), ("last", ResourceType.Rating, 2));
        // Two rewards wait before the listener starts and one comes afterwards, so both the first
        // look and later changes are covered.
        table.Lay("rating", times: 3);
        table.Lay("refused");
        using var listener = game.Container.Create<EventsRewardsListener>(table);

        listener.Initialize();
        table.Lay("last");
        game.Run(1);

        Assert.Equal(["rating", "refused", "last"], table.Claimed);
        // The sum is 3 times 1000 for the multiplied reward plus 2 for the last; the refused 50 is
        // claimed but not paid.
        Assert.Equal(rating + 3002, player.RaitingAmount.CurrentValue);
    });

    [Fact]
    public void A_chest_that_waited_for_the_player_never_opens_over_rolling_reels() => PlayedGame.Play(
        static game =>
        {
            // The claim is refused at first, so the chest is still waiting when the game starts
            // again.
            game.RefuseCalls("guest/GetReward");
            game.Change(static player => RewardBook.Grant(player, "TropicalStep2"));
            game.StartAgain();
            game.SignIn();
            game.MendNetwork();
            // The late answer leaves two seconds in which the player can press spin while the
            // chest is under way.
            game.DelayAnswers(TimeSpan.FromSeconds(2), to: "guest/GetReward");
            // Earlier refused calls count too, so the wait is for one call more than before.
            int asked = game.Network.Count("guest/GetReward");
            game.Until(() => game.Network.Count("guest/GetReward") > asked, what: "the server is asked for the chest");

            game.Click(game.See<SlotGameView>()!.SpinButtonViewController);
            game.WaitFor<ChestWindow>();

            Assert.False(game.Container.Resolve<SlotGameModel>().SpinIsRoll.Value);
        },
        newcomer: static player => player.State.Cards.Collections[1] = false);

    [Fact]
    public void Coins_that_another_answer_has_shown_already_are_not_added_again() => PlayedGame.Play(game =>
    {
        const string Present = "GreatVillageReward.Coins";
        long coins = game.Coins;
        Reward? reward = null;
        var payer = game.Container.Resolve<IEventRewardsListener>();
        // Returning true takes the reward over, so the test itself decides when it is claimed and
        // applied.
        payer.AddRewardListener(Present, waiting => (reward = waiting) is not null);
        game.Change(static player => RewardBook.Grant(player, Present));
        game.Until(() => reward is not null, what: "the reward has come");

        Assert.True(game.Await(game.Container.Resolve<IEventsService>().GetReward(Present)));
        game.Change(static _ => { });
        // The claim has already brought the coins, so applying the reward now must add nothing:
        // the gain is 5,000,000 and not twice that.
        game.Await(payer.ApplyReward(reward!));

        Assert.Equal((coins + 5_000_000, coins + 5_000_000), (game.BookedCoins, game.Coins));
    });

    [Fact]
    public void Coins_of_a_reward_that_was_claimed_on_another_computer_are_on_the_counter() => PlayedGame.Play(static game =>
    {
        const string Present = "GreatVillageReward.Coins";
        long coins = game.Coins;
        bool hasCome = false;
        game.Container.Resolve<IEventRewardsListener>().AddRewardListener(Present, _ => hasCome = true);
        game.Change(static player => RewardBook.Grant(player, Present));
        game.Until(() => hasCome, what: "the reward has come");
        // The server books the coins while the game is told that the claim failed, as if another
        // computer had been first.
        game.Alter("GetReward", """{"success":false}""");

        Assert.False(game.Await(game.Container.Resolve<IEventsService>().GetReward(Present)));
        game.Run(1);

        // The counter must match the booked coins even though GetReward returned false.
        Assert.Equal((coins + 5_000_000, coins + 5_000_000), (game.BookedCoins, game.Coins));
    });

    /// <summary>
    /// Two rewards with the same id are laid, and each list ends with a single entry: the screen is
    /// shown one, and one is claimed.
    /// </summary>
    [Fact]
    public void A_screen_that_wants_to_show_a_reward_gets_it_once() => PlayedGame.Play(game =>
    {
        Table table = new(("step", ResourceType.Coins, 10));
        using var listener = game.Container.Create<EventsRewardsListener>(table);
        List<string> shown = [];
        listener.AddRewardListener("step", reward =>
        {
            shown.Add(reward.Id);
            return true;
        });
        listener.Initialize();

        table.Lay("step");
        Assert.Empty(table.Claimed);
        table.Lay("step");
        game.Run(1);

        Assert.Equal(["step"], shown);
        Assert.Equal(["step"], table.Claimed);
    });

    [Fact]
    public void The_prize_of_a_tournament_that_the_game_doesnt_know_is_paid_without_a_window() => PlayedGame.Play(game =>
    {
        Table table = new(("place", ResourceType.Rating, 1));
        // The tournament stands in the settings and names the reward, but its event is unknown to
        // the game; the prize must be claimed all the same.
        NewTournament tournaments = new(new TournamentModel { Id = "New", GameEventId = "NewGameEvent", RewardIds = ["place"] });
        using var listener = game.Container.Create<EventsRewardsListener>(table, tournaments);

        listener.Initialize();
        table.Lay("place");
        game.Run(1);

        Assert.Equal(["place"], table.Claimed);
    });

    [Fact]
    public void A_chest_that_waits_for_its_moment_keeps_no_other_reward_waiting() => PlayedGame.Play(game =>
    {
        Table table = new(("chest", ResourceType.GoldenChest, 1), ("rating", ResourceType.Rating, 1));
        using var listener = game.Container.Create<EventsRewardsListener>(table);
        // The open window keeps the chest from being shown; the rating laid after it must still be
        // claimed.
        game.Container.Resolve<IWindowManager>().Show(new DuelHintWindow());
        listener.Initialize();

        table.Lay("chest");
        table.Lay("rating");
        game.Run(1);

        Assert.Equal(["rating"], table.Claimed);
    });

    [Fact]
    public void A_chest_that_was_claimed_on_another_computer_while_it_waited_is_in_the_balances() => PlayedGame.Play(game =>
    {
        Table table = new(("chest", ResourceType.GoldenChest, 1));
        using var listener = game.Container.Create<EventsRewardsListener>(table);
        var window = game.Container.Resolve<IWindowManager>().Show(new DuelHintWindow());
        listener.Initialize();
        table.Lay("chest");
        // The true balance is noted before the counter is set to 0, so that only a fresh look at
        // the balances can restore it.
        long coins = game.Coins;
        game.Container.Resolve<IPlayerController>().SetCoinsValue(0);

        // Emptying the table stands for the claim made elsewhere; only then does the closed window
        // give the chest its moment.
        table.Clear();
        window.Close();
        game.Run(2);

        Assert.Equal(coins, game.Coins);
    });

    /// <summary>A tournament that the server has and the game doesn't.</summary>
    private sealed class NewTournament(TournamentModel tournament) : ITournamentsManager
    {
        /// <summary>
        /// Nobody is ever notified; listeners have to rely on IsReady, which is true from the
        /// start.
        /// </summary>
        public event GameServiceReadyHandler? ReadyEvent
        {
            add { }
            remove { }
        }

        public bool IsReady => true;

        public IReadOnlyList<TournamentModel> TournamentsSettings => [tournament];

        /// <summary>
        /// Stays empty although the settings name a tournament; this gap is what the test is about.
        /// </summary>
        public ILiveList<ITournament> ActiveTournaments { get; } = new LiveList<ITournament>();

        public void Initialize(params object[] args)
        {
        }
    }

    /// <summary>The rewards as the server would lay them out. It pays all but the one with the id "refused".</summary>
    private sealed class Table(params (string Id, ResourceType Type, long Amount)[] rewards) : IEventsService
    {
        private readonly LiveList<Reward> _waiting = new();

        public event GameServiceReadyHandler? ReadyEvent
        {
            add { }
            remove { }
        }

        /// <summary>
        /// Holds refused claims too, in the order in which they were made.
        /// </summary>
        public List<string> Claimed { get; } = [];

        public bool IsReady => true;

        public IReadOnlyList<IRewardSettings> RewardsSettings { get; } =
        [
            .. rewards.Select(static reward =>
                new ResourceRewardModel { Id = reward.Id, ResourceType = reward.Type, Amount = reward.Amount }),
        ];

        public ILiveList<Reward> Rewards => _waiting;

        public ILiveList<Offer> Offers { get; } = new LiveList<Offer>();

        public ReadOnlyReactiveProperty<int> MaxOffersVisible { get; } = new ReactiveProperty<int>(0);

        public Observable<DateTimeOffset> TimeSync { get; } = Observable.Never<DateTimeOffset>();

        /// <summary>
        /// The multiplier is put on one reward, so times: 3 is claimed once and pays threefold. An
        /// id that isn't in the settings, or is there twice, makes Single throw.
        /// </summary>
        public void Lay(string id, int times = 1)
        {
            _waiting.Add(new(
                new RewardRecord { RewardId = id, Multiplier = times }, RewardsSettings.Single(settings => settings.Id == id), this));
        }

        public void Clear() => _waiting.RemoveAll(static _ => true);

        /// <summary>
        /// Yields first, so that the claim is recorded only after the caller has gone on, as with a
        /// real server. The reward stays in the waiting list, even after a successful claim.
        /// </summary>
        public async Task<bool> GetReward(string rewardId)
        {
            await Task.Yield();
            Claimed.Add(rewardId);
            return rewardId != "refused";
        }

        public void FollowPlayer()
        {
        }

        public void LeavePlayer()
        {
        }

        public void Initialize(params object[] args)
        {
        }
    }
}
