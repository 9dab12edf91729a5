/*
 * Tests the care of pets against the game's server when answers are late, lost or refused. Each
 * test prepares a player with Prepare or FindTwo, disturbs chosen calls, acts through
 * IPetsController, and then compares the client's IPetsModel or IPlayerModel with what the server
 * has booked. The rule behind them is that both sides must end up equal, whatever the order in
 * which answers come back.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Protocol.PetsCollections;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.PetsCollections;

public sealed class PetCareTests
{
    private const string Leo = PetsState.Lion;

    /// <summary>The answers to a choice, a lesson and a spin arrive late, and must not undo what the player has done meanwhile.</summary>
    [Fact]
    public void Late_answers_take_nothing_back() => PlayedGame.Play(
        static game =>
        {
            var (pets, model) = (game.Container.Resolve<IPetsController>(), game.Container.Resolve<IPetsModel>());
            // The three delays differ, so the answers come back as lesson, choice, spin, which is
            // not the order of sending. The spin's answer is the oldest picture of the pets by the
            // time it arrives.
            game.DelayAnswers(TimeSpan.FromSeconds(9), to: "pets/select");
            game.DelayAnswers(TimeSpan.FromSeconds(6), to: "pets/feeding_exp");
            game.DelayAnswers(TimeSpan.FromSeconds(12), to: "guest/random");
            pets.Select(Leo);
            var spin = game.SendSpin();
            var lesson = pets.AddExpFromPetWindowFor(Leo);
            game.Run(1);

            // The meal is not delayed, so it is eaten and the two gifts are booked while the three
            // earlier answers are still on their way.
            game.Await(pets.FeedThePet(Leo, feedForFree: false));
            game.Change(static player => RewardBook.Grant(player, "sweet_feeling_pack.goods.Food"));
            game.Change(static player => RewardBook.Grant(player, "sweet_feeling_pack.goods.Experience"));
            game.Await(lesson);
            // Feeds in the pet data that was made before the meal and the gifts; taking its
            // numbers over as they are would put old values back into the model.
            pets.ConvertToPetDataFromSlotResponse(game.Await(spin)!);
            game.Run(1);

            var booked = game.Booked(static player => player.State.Pets);
            Assert.Equal((booked.Food, booked.Experience), (model.CountFeed.CurrentValue, model.CountBoosters.CurrentValue));
            Assert.Equal((Leo, booked.Found[Leo].Experience), (model.SelectedPet!.ID, model.SelectedPet.Experience.CurrentValue));
            // The pet was awake before the late answer to the choice came, and that answer must
            // not send it back to sleep.
            Assert.True(model.SelectedPetRemainingActivationTime.CurrentValue > TimeSpan.FromHours(7));
        },
        newcomer: Prepare);

    [Theory]
    [InlineData("pets/feeding")]
    [InlineData("pets/select")]
    public void An_answer_that_comes_an_hour_later_keeps_nobody_awake_for_longer(string call) => PlayedGame.Play(
        game =>
        {
            var pets = game.Container.Resolve<IPetsController>();
            // Four lost answers use up the quiet attempts and bring the error window, where the
            // player has to press for another try.
            game.LoseAnswers(to: call, most: 4);
            // Not awaited here, because in the feeding case the meal cannot finish before the
            // error window is pressed.
            var meal = pets.FeedThePet(Leo, feedForFree: false);
            if (call == "pets/select")
            {
                game.Await(meal);
                pets.Select(Leo);
            }

            game.WaitFor<ServerErrorWindow>();
            game.Pass(TimeSpan.FromHours(1));
            game.Press<ServerErrorWindow>();
            game.Run(2);

            var leo = game.Container.Resolve<IPetsModel>().Pets.First(static pet => pet.ID == Leo);
            // Waking time counts from the meal and not from the arrival of the answer: eight hours
            // less the one that passed leaves just under seven. Counting from the arrival would
            // give almost eight.
            Assert.InRange(
                TimeSpan.FromMilliseconds(leo.RemainingActivationTime.CurrentValue), TimeSpan.FromHours(6.9), TimeSpan.FromHours(7));
        },
        newcomer: Prepare);

    [Fact]
    public void The_pause_after_a_free_meal_begins_with_the_meal_also_if_it_was_asked_for_an_hour_before() => PlayedGame.Play(
        static game =>
        {
            // These calls are refused, so no meal is booked until the player presses for another
            // try an hour later. The pause must begin at that later moment on both sides, with a
            // second of tolerance.
            game.RefuseCalls(to: "pets/free_feeding", most: 4);
            var meal = game.Container.Resolve<IPetsController>().FeedThePet(Leo, feedForFree: true);
            game.WaitFor<ServerErrorWindow>();
            game.Pass(TimeSpan.FromHours(1));
            game.Press<ServerErrorWindow>();

            Assert.True(game.Await(meal));
            var booked = game.Booked(static player => player.State.Pets.FedForFreeAt);
            Assert.Equal(booked.UtcDateTime, game.Container.Resolve<IPlayerModel>().FreeFeedTime.CurrentValue, TimeSpan.FromSeconds(1));
        },
        newcomer: Prepare);

    [Fact]
    public void A_choice_that_failed_isnt_tried_again_after_a_later_one() => PlayedGame.Play(
        static game =>
        {
            // The first choice gives up without having been heard by the server. Repeating it
            // after the second choice would select the wrong pet, so neither a retry window nor a
            // late repeat may follow.
            game.GiveUpFirstCall(to: "select/" + Leo, isHeard: false);
            var pets = game.Container.Resolve<IPetsController>();
            pets.Select(Leo);
            pets.Select(PetsState.Corgi);
            game.Run(2);
            Assert.DoesNotContain(game.Container.Resolve<IWindowManager>().GetWindows(), static window => window is IRetryWindow);

            string booked = game.Booked(static player => player.State.Pets.Selected);
            Assert.Equal((PetsState.Corgi, PetsState.Corgi), (booked, game.Container.Resolve<IPetsModel>().SelectedPetID.CurrentValue));
        },
        newcomer: FindTwo);

    [Fact]
    public void The_last_choice_counts_also_if_the_one_before_is_long_on_its_way() => PlayedGame.Play(
        static game =>
        {
            // Holds the request itself back for three seconds before passing it on, where a
            // delayed answer would leave the server informed in time. Sent side by side, the first
            // choice would reach the server after the second and win there.
            game.Network.Trouble = async (request, pass, cancellation) =>
            {
                if (request.RequestUri!.AbsolutePath.EndsWith("select/" + Leo, StringComparison.Ordinal))
                {
                    using var pause = game.Game.Loop.LetTimePass();
                    await Task.Delay(TimeSpan.FromSeconds(3), game.Game.Loop.RealTime, cancellation);
                }

                return await pass(request, cancellation);
            };
            var pets = game.Container.Resolve<IPetsController>();
            pets.Select(Leo);
            game.Run(1);
            pets.Select(PetsState.Corgi);
            // Six seconds cover the held request and the choice that comes after it.
            game.Run(6);

            string booked = game.Booked(static player => player.State.Pets.Selected);
            Assert.Equal((PetsState.Corgi, PetsState.Corgi), (booked, game.Container.Resolve<IPetsModel>().SelectedPetID.CurrentValue));
        },
        newcomer: FindTwo);

    [Fact]
    public void A_free_meal_that_was_given_on_another_computer_is_not_offered_here_any_more() => PlayedGame.Play(
        static game =>
        {
            // Goes to the server past the controller, as another computer would, so this client's
            // model knows nothing of the meal.
            game.Await(game.Rest.Get(new PetFeedingRequest(Leo, feedForFree: true)));

            // False says that no free meal was given now, but the refusal still has to bring the
            // model up to date: the time of the free meal and the awake pet are checked next.
            Assert.False(game.Await(game.Container.Resolve<IPetsController>().FeedThePet(Leo, feedForFree: true)));

            Assert.Equal(
                game.ServerTime.GetUtcNow().UtcDateTime,
                game.Container.Resolve<IPlayerModel>().FreeFeedTime.CurrentValue,
                TimeSpan.FromSeconds(1));
            Assert.Equal(
                PetStatus.Active,
                game.Container.Resolve<IPetsModel>().Pets.First(static pet => pet.ID == Leo).PetStatus.CurrentValue);
        },
        newcomer: Prepare);

    /// <summary>
    /// Two pets that have already been introduced, for the tests that switch from one to the other.
    /// </summary>
    private static void FindTwo(ServerPlayer player)
    {
        player.State.Pets.Found[Leo] = new PetRecord(IsIntroduced: true);
        player.State.Pets.Found[PetsState.Corgi] = new PetRecord(IsIntroduced: true);
    }

    /// <summary>
    /// One introduced pet with enough food and experience for a meal and a lesson.
    /// </summary>
    private static void Prepare(ServerPlayer player)
    {
        (player.State.Pets.Food, player.State.Pets.Experience) = (3, 5000);
        player.State.Pets.Found[Leo] = new PetRecord(IsIntroduced: true);
    }
}
