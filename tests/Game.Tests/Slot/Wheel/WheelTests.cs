/*
 * Plays whole turns of the wheel and checks what the player sees and gets: prizes, energy, locks,
 * the countdown to the next free turn, and what happens when the server is late, silent or
 * refuses. Most tests build a Fairground, script its answer with Say, press, collect and wait for
 * rest; the order matters, since a prize is paid when it is collected and the sectors change their
 * sums after that. The tests that touch navigation, purchases or the server's own books run a
 * PlayedGame instead. Sectors are 45 degrees wide, so sector 3 rests at 135.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Game.Tests.Monetisation;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Slot.Wheel;

public sealed class WheelTests
{
    /// <summary>
    /// The energy is 0, so the turn can't go through unless it is free.
    /// </summary>
    [Fact]
    public void A_free_turn_pays_what_the_sector_says_and_then_the_wheel_costs_energy()
    {
        using Fairground fair = new(energy: 0);
        fair.Server.Answers = Say(new WheelFreeSpinResponse
        {
            sector = 3, winAmount = 4000, timeLeftUntilFreeSpin = Fairground.Pause, startupCostPerEnergy = 25,
        });
        Assert.Equal("4k", fair.PrizeOn(3));

        fair.Press();
        // The second press must do nothing; the single request further down proves it.
        fair.Press();
        Assert.True(fair is { IsSpinning: true, IsTouchLocked: true, IsSyncPaused: true });
        fair.Game.Until(() => fair.View.Reward.Enabled);
        // Sector 3 times 45 degrees.
        Assert.Equal(135, fair.View.WheelTransform.Rotation, 0.01f);
        // The answer is known by now, but the model keeps the free turn until the prize is taken,
        // or the sectors would change beside the offer.
        Assert.True(fair.Model.FreeSpinIsReady);

        // The sum can't be read yet, so this press isn't meant for it.
        fair.Game.Click(fair.View.Reward.GetRewardButton);
        fair.Game.Run(0.5);
        Assert.Equal(0, fair.Player.MoneyAmount.Value);

        fair.Collect();
        // Shortly after the press the coins are there, while the sectors still show the free sums.
        // They change by the time the wheel is free.
        fair.Game.Run(0.1);
        Assert.Equal(4000, fair.Player.MoneyAmount.Value);
        Assert.Equal("4k", fair.PrizeOn(3));
        fair.AwaitRest();

        Assert.IsType<WheelFreeSpinRequest>(Assert.Single(fair.Server.Requests));
        // The next turn is a paid one: 4000 times 2 reads "8k", and the price is the 25 of the
        // answer instead of the 20 from the start.
        Assert.Equal(
            ("8k", 25, false, false),
            (fair.PrizeOn(3), fair.Model.StartupCostPerEnergy.Value, fair.IsTouchLocked, fair.IsSyncPaused));
        // Between 1 and 20 seconds must be gone from the hour, so a countdown that stood still
        // during the turn would fail.
        Assert.InRange(fair.Model.TimeLeftUntilFreeSpin.Value, Fairground.Pause - 20_000, Fairground.Pause - 1000);
    }

    [Fact]
    public void The_rays_behind_the_wheel_shrink_when_it_begins_to_slow_down()
    {
        using Fairground fair = new();
        fair.Server.Answers = Say(new WheelFreeSpinResponse { sector = 7, winAmount = 8000, timeLeftUntilFreeSpin = Fairground.Pause });
        var rays = fair.View.Glow.Find<Spinner>()!;
        fair.Press();
        // The rays have to reach full size first, or the wait for a scale below 1 would end while
        // they still grow.
        fair.Game.Until(() => rays.Scale == 1, 5, "the rays have grown");

        fair.Game.Until(() => rays.Scale < 1, 5, "the rays shrink");
        // The first frame with smaller rays is taken as the start of braking. From there to rest
        // it must take EndWeelSpinningSeconds, give or take a tenth of a second.
        double began = fair.Game.Loop.GameTime.Seconds;
        fair.Game.Until(() => !fair.View.WheelTransform.IsTurning, 5, "the wheel rests");

        Assert.Equal(new WheelMotion().EndWeelSpinningSeconds, fair.Game.Loop.GameTime.Seconds - began, 0.1);
    }

    [Fact]
    public void A_turn_for_energy_takes_it_when_its_prize_is_taken()
    {
        using Fairground fair = new(timeLeft: Fairground.Pause);
        // No sector is given, so it is 0. That one pays 1000 times 2 on a paid turn, which is the
        // 2000 here and the "2k" below.
        fair.Server.Answers = Say(new WheelSpinForEnergyResponse
        {
            winAmount = 2000, energy = 30, timeLeftUntilFreeSpin = Fairground.Pause, startupCostPerEnergy = 20,
        });
        Assert.Equal("2k", fair.PrizeOn(0));

        // The second round shows that coins add up, 2000 and then 4000, while energy is set to the
        // 30 that the answer names.
        for (int turn = 1; turn <= 2; turn++)
        {
            fair.Player.EnergyAmount.Value = 50;
            fair.Press();
            fair.Game.Until(() => fair.View.Reward.Enabled);
            // The price isn't taken while the prize is merely on offer.
            Assert.Equal(50, fair.Player.EnergyAmount.Value);
            fair.Collect();
            fair.AwaitRest();
            Assert.Equal((30, 2000 * turn), (fair.Player.EnergyAmount.Value, fair.Player.MoneyAmount.Value));
        }

        Assert.All(fair.Server.Requests, static request => Assert.IsType<WheelSpinForEnergyRequest>(request));
    }

    /// <summary>
    /// The finger goes down on the way to the reels before the wheel turns and comes up while it
    /// does. A lock that stopped new touches alone would let this one through.
    /// </summary>
    [Fact]
    public void Nobody_leaves_it_when_it_begins_to_turn_under_a_press() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
            game.Run(3);
            game.DoubtServer();
            game.Click(game.See<WheelButtonView>()!.FindAll<Button>().First(static button => button.IsOn));
            var wayToReels = game.See<NavigationButton>()!;
            // Touches are given in window coordinates, so the button's centre has to be converted.
            var place = wayToReels.ToWindow(wayToReels.Rectangle.Center);
            game.Stage.Touches.Press(place);
            // The touch is held until the turn has begun; released earlier, it would be an
            // ordinary press and lead away.
            game.Until(() => game.Container.Resolve<IWheelModel>().WheelIsSpinning.Value, what: "the wheel turns");
            game.Stage.Touches.Release(place);
            game.Run(3);

            Assert.Equal(ChunksSettings.Wheel, game.Screens.CurrentSectorName);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 6));

    /// <summary>
    /// The server adds 30 energy between the answer and the taking of the prize. A client that then
    /// wrote an older total over its own would lose them.
    /// </summary>
    [Fact]
    public void Energy_that_came_while_the_prize_waited_stays() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
            game.Run(2);
            game.Press<WheelButtonView>();
            game.WaitFor<WheelReward>();
            game.Change(static player => player.AddEnergy(30));
            game.Run(1);

            game.Click(game.See<WheelReward>()!.GetRewardButton);
            game.Until(() => !game.Container.Resolve<IWheelModel>().WheelIsSpinning.Value, what: "the wheel is free again");

            // Compares with the server's own count, so the test doesn't depend on what the turn
            // cost.
            Assert.Equal(game.ReadPlayer().energy, game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 6));

    /// <summary>
    /// Three purchases fall into one turn. They must show at once, without giving away the prize
    /// that is still hidden.
    /// </summary>
    [Fact]
    public void What_is_bought_while_it_turns_counts_at_once_and_its_prize_when_it_is_taken() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
            game.Run(2);
            game.Press<WheelButtonView>();
            var player = game.Container.Resolve<IPlayerModel>();
            (long coins, long energy) = (game.Coins, player.EnergyAmount.CurrentValue);

            game.Buy("gold_1");
            game.Buy("energy_1");
            // Exactly the bought amounts: a prize counted too early would make the coins too many.
            Assert.Equal((coins + 3_500_000, energy + 30), (game.Coins, player.EnergyAmount.CurrentValue));

            // The price is read from the model because it isn't a fixed number.
            long price = game.Container.Resolve<IIAPModel>().DynamicProducts["chest_1"].Value;
            game.Await(game.Container.Resolve<ChestPurchase>().Buy("chest_1", price));
            Assert.Equal(coins + 3_500_000 - price, game.Coins);
            game.Run(1);
            game.Click(game.WaitFor<WheelReward>().GetRewardButton);
            game.Run(0.5);
            // The prize depends on the server, so it is enough that there are more coins than
            // before. The next check compares the sum with the books.
            Assert.True(game.Coins > coins + 3_500_000 - price);
            Assert.Equal((game.BookedCoins, energy + 30), (game.Coins, player.EnergyAmount.CurrentValue));
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 6));

    /// <summary>
    /// The wheel holds the turn for offers from the press on, even before the server has been
    /// found.
    /// </summary>
    [Fact]
    public void No_offer_covers_the_wheel_from_the_press_until_its_prize_is_taken()
    {
        // Stays open until SetResult, so the wheel waits for its connection.
        TaskCompletionSource connection = new();
        using Fairground fair = new() { Connection = connection.Task };
        fair.Server.Answers = Say(new WheelFreeSpinResponse { winAmount = 1000, timeLeftUntilFreeSpin = Fairground.Pause });
        fair.Press();
        // Asks for the turn as an offer would; the task completes when it is granted.
        var offer = fair.Game.Container.Resolve<Turns>().Take(Turn.Offer);
        fair.Game.Run(1);
        Assert.False(offer.IsCompleted);

        connection.SetResult();
        fair.Collect();
        // The press on the reward isn't enough: the offer has to wait until the wheel is free
        // again.
        Assert.False(offer.IsCompleted);
        fair.AwaitRest();
        fair.Game.Until(() => offer.IsCompleted);
    }

    [Fact]
    public void Without_enough_energy_the_shop_opens()
    {
        using Fairground fair = new(timeLeft: Fairground.Pause, energy: 19);

        fair.Press();
        fair.Game.Run(0.5);

        Assert.NotNull(fair.Window(nameof(NewShopWindow)));
        Assert.False(fair.IsSpinning);
        // The shortage is found before the server is asked.
        Assert.Empty(fair.Server.Requests);
    }

    /// <summary>
    /// An empty answer, a failed call and a call that never ends must lead to the same result.
    /// </summary>
    [Theory]
    [InlineData("nothing")]
    [InlineData("an error")]
    [InlineData("silence")]
    public void A_turn_without_an_answer_stops_between_the_prizes_and_the_next_press_shows_the_same_turn(string answer)
    {
        using Fairground fair = new();
        fair.Server.Answers = _ => answer switch
        {
            "nothing" => Task.FromResult<IResponse?>(null),
            "an error" => Task.FromException<IResponse?>(new HttpRequestException("Connection refused")),
            _ => new TaskCompletionSource<IResponse?>().Task,
        };

        fair.Press();
        // Silence has to be given up as well, since this waits for 20 seconds at most.
        fair.AwaitRest();
        // Half of a 45 degree sector: the wheel rests on the line between sectors 0 and 1 and so
        // promises no prize.
        Assert.Equal(22.5f, fair.View.WheelTransform.Rotation, 0.01f);
        // No coins, one sync to learn what the server has booked, and syncing goes on.
        Assert.Equal((0, 1, false), (fair.Player.MoneyAmount.Value, fair.Syncs, fair.IsSyncPaused));

        fair.Server.Answers = Say(new WheelFreeSpinResponse { sector = 1, winAmount = 2000, timeLeftUntilFreeSpin = Fairground.Pause });
        fair.Game.Run(0.5);
        fair.Complaint!.TryAgain();
        fair.Game.Run(0.5);
        // Trying again clears the way but doesn't turn the wheel; that takes another press.
        Assert.False(fair.IsSpinning);
        fair.Press();
        fair.Collect();
        fair.AwaitRest();
        Assert.Equal(2000, fair.Player.MoneyAmount.Value);
        Assert.Equal(2, fair.Server.Requests.Count);
        // The same request object goes out again. A fresh one would be a second turn rather than
        // the first one repeated.
        Assert.Same(fair.Server.Requests[0], fair.Server.Requests[1]);
    }

    /// <summary>
    /// Sector -1 is a refusal: no prize and no offer to try again, but its countdown and price are
    /// still taken over. Sector 1 then shows 2000 times 2, "4k".
    /// </summary>
    [Fact]
    public void A_refusal_says_when_the_wheel_turns_again_and_for_how_much()
    {
        using Fairground fair = new();
        fair.Server.Answers = Say(new WheelFreeSpinResponse
        {
            sector = -1, timeLeftUntilFreeSpin = Fairground.Pause, startupCostPerEnergy = 25,
        });

        fair.Press();
        fair.AwaitRest();
        fair.Game.Run(0.5);

        Assert.Null(fair.Complaint);
        Assert.Equal((false, 25, "4k"), (fair.Model.FreeSpinIsReady, fair.Model.StartupCostPerEnergy.Value, fair.PrizeOn(1)));
    }

    /// <summary>
    /// The answer arrives after the wheel has given up. With false it comes while the wheel is at
    /// rest, with true when it has been pressed again.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_the_server_books_after_all_is_shown_at_the_next_press(bool isLateForThatToo)
    {
        using Fairground fair = new();
        TaskCompletionSource<IResponse?> late = new();
        // Each request gets the same task, so one SetResult answers them all.
        fair.Server.Answers = _ => late.Task;
        fair.Press();
        fair.AwaitRest();
        fair.Game.Run(0.5);
        fair.Complaint!.TryAgain();
        fair.Game.Run(0.5);
        if (isLateForThatToo)
        {
            fair.Press();
            fair.Game.Run(1);
        }

        late.SetResult(new WheelFreeSpinResponse { sector = 1, winAmount = 2000, timeLeftUntilFreeSpin = Fairground.Pause });
        fair.Game.Run(0.2);
        if (!isLateForThatToo)
        {
            // Even before the prize is shown the free turn is used up, and the sectors show paid
            // sums.
            Assert.Equal((false, "4k"), (fair.Model.FreeSpinIsReady, fair.PrizeOn(1)));
            fair.Press();
        }

        fair.Collect();
        fair.AwaitRest();
        fair.Game.Run(0.2);
        // The prize is paid just once, 2000, although the answer was waited for in two turns.
        Assert.Equal((false, 2000, "4k"), (fair.Model.FreeSpinIsReady, fair.Player.MoneyAmount.Value, fair.PrizeOn(1)));
    }

    /// <summary>
    /// Here the reels have paused syncing when the late answer comes. The wheel must note that its
    /// free turn is gone, but not lift a pause that isn't its own.
    /// </summary>
    [Fact]
    public void A_late_answer_doesnt_tell_what_the_turning_reels_will_bring()
    {
        using Fairground fair = new();
        TaskCompletionSource<IResponse?> late = new();
        fair.Server.Answers = _ => late.Task;
        fair.Press();
        fair.AwaitRest();
        fair.Game.Run(0.5);

        // As the reels do while they turn.
        fair.PauseForSync();
        late.SetResult(new WheelFreeSpinResponse { sector = 1, winAmount = 2000, timeLeftUntilFreeSpin = Fairground.Pause });
        fair.Game.Run(0.2);

        Assert.Equal((false, true), (fair.Model.FreeSpinIsReady, fair.IsSyncPaused));
    }

    /// <summary>
    /// The countdown belongs to the moment of the answer, not to the moment when its prize is
    /// shown.
    /// </summary>
    [Fact]
    public void A_prize_that_is_shown_later_doesnt_put_the_next_free_turn_off()
    {
        using Fairground fair = new();
        TaskCompletionSource<IResponse?> late = new();
        fair.Server.Answers = _ => late.Task;
        fair.Press();
        fair.AwaitRest();
        fair.Game.Run(0.5);
        fair.Complaint!.TryAgain();
        late.SetResult(new WheelFreeSpinResponse { sector = 1, winAmount = 2000, timeLeftUntilFreeSpin = Fairground.Pause });

        // These 15 seconds pass between answer and prize. A countdown set anew at the prize would
        // have more than Pause - 15_000 left and fail the range below.
        fair.Game.Run(15);
        fair.Press();
        fair.Collect();
        fair.AwaitRest();

        Assert.Equal(2000, fair.Player.MoneyAmount.Value);
        Assert.InRange(fair.Model.TimeLeftUntilFreeSpin.Value, 1, Fairground.Pause - 15_000);
    }

    /// <summary>
    /// Both countdowns, the 4 seconds from the start and the 1 millisecond of the answer, can run
    /// out during the turn. The wheel must keep its paid sums until it rests.
    /// </summary>
    [Fact]
    public void The_countdown_ends_in_a_free_turn_but_never_under_a_turning_wheel()
    {
        using Fairground fair = new(timeLeft: 4000);
        fair.Server.Answers = Say(new WheelSpinForEnergyResponse { winAmount = 2000, timeLeftUntilFreeSpin = 1 });
        fair.Game.Run(1);
        Assert.Equal("2k", fair.PrizeOn(0));

        fair.Press();
        fair.Game.Until(() => fair.View.Reward.Enabled);
        // Still "2k" while the prize waits, though the next free turn is due.
        Assert.Equal(("2k", false), (fair.PrizeOn(0), fair.Model.FreeSpinIsReady));
        fair.Collect();
        fair.AwaitRest();

        // At rest the free turn comes out, and sector 0 goes from "2k" back to "1k".
        Assert.Equal(("1k", true), (fair.PrizeOn(0), fair.Model.FreeSpinIsReady));
    }

    [Fact]
    public void A_paid_turn_that_is_shown_once_the_next_one_is_free_leaves_the_free_prizes()
    {
        using Fairground fair = new(timeLeft: 20_000);
        // The paid turn gets no answer, so it is still owed when the next free one comes.
        fair.Server.Answers = static _ => Task.FromResult<IResponse?>(null);
        fair.Press();
        fair.AwaitRest();
        fair.Game.Run(0.5);
        fair.Complaint!.TryAgain();
        // Longer than the 20 seconds of the countdown, so the wheel is free by now.
        fair.Game.Run(25);
        Assert.Equal(("1k", true), (fair.PrizeOn(0), fair.Model.FreeSpinIsReady));

        // The press repeats the paid turn, and the -1 says that a free one is ready. The prize is
        // 2000 though the wheel shows "1k".
        fair.Server.Answers = Say(new WheelSpinForEnergyResponse { winAmount = 2000, timeLeftUntilFreeSpin = -1 });
        fair.Press();
        fair.Collect();
        fair.AwaitRest();

        Assert.Equal((2000, "1k", true), (fair.Player.MoneyAmount.Value, fair.PrizeOn(0), fair.Model.FreeSpinIsReady));
    }

    /// <summary>
    /// The prize lies there for 30 seconds and the countdown takes 20. Once it is collected, the
    /// wheel must show the free "4k" and not stay at the paid "8k".
    /// </summary>
    [Fact]
    public void Who_takes_his_prize_when_the_next_free_turn_is_due_sees_what_that_pays()
    {
        using Fairground fair = new();
        fair.Server.Answers = Say(new WheelFreeSpinResponse { sector = 3, winAmount = 4000, timeLeftUntilFreeSpin = 20_000 });
        fair.Press();
        fair.Game.Until(() => fair.View.Reward.Enabled);
        fair.Game.Run(30);

        fair.Collect();
        fair.AwaitRest();

        Assert.Equal(("4k", true), (fair.PrizeOn(3), fair.Model.FreeSpinIsReady));
    }

    /// <summary>
    /// With true he leaves while the wheel turns, with false when it has stopped and the prize is
    /// coming up.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_leaves_in_the_middle_of_a_turn_leaves_nothing_locked(bool isStillTurning)
    {
        using Fairground fair = new();
        fair.Server.Answers = Say(new WheelFreeSpinResponse { sector = 5, winAmount = 2000, timeLeftUntilFreeSpin = Fairground.Pause });
        fair.Press();
        fair.Game.Run(1);
        fair.Game.Until(() => fair.View.WheelTransform.IsTurning == isStillTurning);
        fair.Game.Run(0.3);

        // Controller first, then view, while the game runs on.
        fair.Controller.Dispose();
        fair.View.Destroy();
        // Time for anything left over from the turn to show itself by locking, pausing or syncing
        // again.
        fair.Game.Run(5);

        // The one sync is how the player still gets a prize that he didn't wait for.
        Assert.Equal((false, false, false, 1), (fair.IsSpinning, fair.IsTouchLocked, fair.IsSyncPaused, fair.Syncs));
    }

    /// <summary>
    /// The turn is made up on the client, so the server's list of requests stays empty.
    /// </summary>
    [Fact]
    public void A_developer_chooses_the_sector_and_needs_no_server()
    {
        using Fairground fair = new(isForDevelopers: true);
        void Press(string caption) => fair.Game.Click(fair.View.FindAll<Button>().First(button => button.Caption?.Text == caption));

        Press("Sector 3");
        // Has no effect because the wheel is already turning: it rests at 135, which is sector 3.
        Press("Sector 5");
        fair.Collect();
        fair.AwaitRest();
        // The coins don't follow the sum on the sector: 13 here and one more after "Win".
        Assert.Equal((13, "8k"), (fair.Player.MoneyAmount.Value, fair.PrizeOn(3)));
        Assert.Equal(135, fair.View.WheelTransform.Rotation, 0.01f);

        // Makes the turn free again, which is why sector 3 goes from "8k" back to "4k".
        Press("To default");
        Press("Win");
        fair.Collect();
        fair.AwaitRest();
        Assert.Equal((14, "4k"), (fair.Player.MoneyAmount.Value, fair.PrizeOn(3)));
        Assert.Empty(fair.Server.Requests);
    }

    /// <summary>
    /// The task is already complete and each request gets the same answer object.
    /// </summary>
    private static Func<IRequest, Task<IResponse?>> Say(IResponse answer) => _ => Task.FromResult<IResponse?>(answer);
}
