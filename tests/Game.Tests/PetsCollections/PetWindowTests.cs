/*
 * Tests the pets' room and the model behind it with answers that are written out in the test, so
 * levels, food and waking times are known exactly. The constructor opens a game that is not signed
 * in yet; Begin sets the village and the pets and signs in, and OpenWindow enters the room by its
 * button. Calls that a test expects to succeed get their answers through Game.Alter, before they
 * are made. The game belongs to the test instance and is closed by Dispose.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.Tests.Campaign;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.Tests.PetsCollections;

/// <summary>A player whose first pet has just been set free.</summary>
public sealed class PetWindowTests : IDisposable
{
    /// <summary>
    /// Read by the constructor's callback when the player is made, not when the callback is passed.
    /// Begin therefore has to set it before it signs in.
    /// </summary>
    private int _village;

    public PetWindowTests() => Game = PlayedGame.Open(player =>
    {
        player.State.Village = VillageState.Empty(_village);
        (player.State.Pets.Food, player.State.Pets.Experience) = (2, 100);
    });

    private PlayedGame Game { get; }

    /// <summary>
    /// Looked up again on each use, so it follows the window that is open now and gives null,
    /// despite the "!", when there is none. Code that outlives the window must keep its own
    /// reference.
    /// </summary>
    private PetWindow Window => (PetWindow)Game.Container.Resolve<IWindowManager>().GetWindow(nameof(PetWindow))!;

    private IPetsModel Model => Game.Container.Resolve<IPetsModel>();

    public void Dispose() => Game.Dispose();

    [Theory]
    [InlineData("leo")]
    [InlineData("racoon")]
    public void A_new_pet_is_let_out_taken_along_fed_and_trained(string found)
    {
        Begin(villageLevel: 4, found);
        Game.Alter("setPetsIsOpeningAnimationPassed/" + found, """{"successful":true}""");
        Game.Alter("pets/select/" + found, """{"successful":true}""");
        // The meal and the lesson answer with food 2 and 100 boosters, unlike the 3 and 600 that
        // Begin starts with, so the last counts prove that the answers were taken over.
        AnswerMeal(found, awake: TimeSpan.FromHours(8));
        Game.Alter(
            "pets/feeding_exp/" + found,
            """{"petIsFed":true,"level":2,"experience":0,"needExperience":2000,"expBooster":100}""");
        OpenWindow();

        Game.Until(() => Window.PetOpenButton.IsOn, what: "the new pet waits in its cage");
        Assert.Equal((found, false), (Window.CurrentPet!.ID, Window.Find<PetHeader>()!.IsOn));
        int sounds = 0;
        Game.Container.Resolve<IAudioManager>().PlaySoundEvent += _ => sounds++;
        // A new pet has to be let out first: closing is without effect here, so there is no sound
        // and the room is still active a second later.
        Window.CloseButton.Click();
        Assert.Equal(0, sounds);
        Game.Run(1);
        Assert.True(Window.IsActive);
        Game.Click(Window.PetOpenButton);
        Game.Run(0.9);
        // Just before a second has passed the opening still runs, and the pet must not count as
        // let out yet.
        Assert.False(Window.CurrentPet.OpeningAnimationPassed);
        Game.Until(() => Window.SelectButton is { IsOn: true, Interactable: true }, what: "the pet can be taken along");
        Assert.True(Window.Find<PetHeader>()!.IsOn);
        Game.Run(10);
        var figure = Game.Container.Resolve<PetCameraRenderTextureManager>().GetAnimatorController(found).Player;
        Assert.Equal("idle", figure.ClipOn(0));
        Game.Click(Window.SelectButton);
        Game.Until(() => Model.SelectedPetID.CurrentValue == found, what: "it comes along");

        Game.Run(1);
        // The pet has been taken along but has not eaten, so it lies down to sleep; the meal on
        // the next line wakes it.
        Assert.Equal("sleep", figure.ClipOn(0));
        Game.Click(Window.FeedButton);
        Game.Until(() => Model.SelectedPetStatus.CurrentValue == PetStatus.Active, what: "it is awake");
        Game.Click(Window.AddExpButton);
        Game.Until(() => Model.SelectedPetLevel.CurrentValue == 2, what: "it has learnt something");
        Game.Run(5);
        Assert.Equal((2, 100), (Model.CountFeed.CurrentValue, Model.CountBoosters.CurrentValue));

        // The property gives null once the room is gone, so the window is kept to ask whether it
        // still exists.
        var window = Window;
        Game.Click(window.CloseButton);
        Game.Until(() => !window.Exists, what: "the player is back at the reels");
        Assert.Equal(
            ["Current pet: pet.name." + found, "PetWindow is Activate", $"Training pet.name.{found}.", "PetWindow is Deactivate"],
            Game.Game.Systems.Log.Recent.Select(static line => line.Text)
                .Where(static text => text.Contains("pet.name.", StringComparison.Ordinal) || text.StartsWith("PetWindow", StringComparison.Ordinal)));
    }

    /// <summary>
    /// The reward may name its pet in three ways, and each of these values must lead to the corgi,
    /// which stands at index 2.
    /// </summary>
    [Theory]
    [InlineData("corgi")]
    [InlineData("Defense")]
    [InlineData("2")]
    public void An_album_that_sets_a_pet_free_waits_until_the_player_has_met_it(string value)
    {
        Begin(villageLevel: 4);
        Game.Alter("setPetsIsOpeningAnimationPassed/corgi", """{"successful":true}""");
        // Begin has found leo, who would otherwise be the new pet waiting to be let out. Marking
        // him as met leaves the corgi as the one the room presents.
        Game.Container.Resolve<IPetsController>().SetOpenAnimationIsPassed("leo");

        // The task is what the album waits on. It is still open while the caged pet is shown and
        // completes after the room has been closed.
        var meeting = Game.Container.Resolve<ICombinedCollectionsModel>()
            .ReceivedReward(new() { type = CollectionDataRewardType.UnlockPet, value = value });
        Game.Until(() => Window is { PetOpenButton.IsOn: true }, what: "the room is open");
        Assert.Equal(("corgi", false), (Window.CurrentPet!.ID, meeting.IsCompleted));
        Window.PetOpenButton.Click();
        Game.Until(() => Window.SelectButton is { IsOn: true, Interactable: true });
        Game.Run(0.5);
        Window.SelectButton.Click();
        Game.Run(1);
        Window.CloseButton.Click();

        Game.Await(meeting);
        Assert.True(Model.Pets[2].IsOpen);
    }

    [Fact]
    public void Who_leaves_during_a_lesson_has_taught_his_pet_all_the_same()
    {
        Begin(villageLevel: 4, "racoon");
        Game.Container.Resolve<IPetsController>().SetOpenAnimationIsPassed("racoon");
        Game.Alter("pets/feeding_exp/racoon", """{"petIsFed":true,"level":2,"experience":0,"needExperience":2000,"expBooster":100}""");
        // Both clicks and the close happen within the five seconds of delay, so the lesson has to
        // be finished without the room. Eight seconds then outlast the delay.
        Game.DelayAnswers(TimeSpan.FromSeconds(5), to: "pets/feeding");
        OpenWindow();
        Game.Click(Window.FeedButton);
        Game.Click(Window.AddExpButton);
        Window.Close();
        Game.Run(8);

        Assert.Equal(2, Model.SelectedPetLevel.CurrentValue);
    }

    [Fact]
    public void A_meal_that_is_long_on_its_way_is_not_eaten_by_the_next_pet()
    {
        Begin(villageLevel: 4);
        ((Pet)Model.Pets[0]).PetStatus.Value = PetStatus.Inactive;
        // Marks both pets as let out, so that the room lets the player feed one and move on to the
        // other.
        foreach (string pet in (string[])["racoon", "leo"])
        {
            Game.Container.Resolve<IPetsController>().SetOpenAnimationIsPassed(pet);
        }

        AnswerMeal("racoon", awake: TimeSpan.FromHours(8));
        Game.DelayAnswers(TimeSpan.FromSeconds(2), to: "pets/feeding");
        OpenWindow();
        Game.Click(Window.FeedButton);
        Game.Click(Window.NextPet);
        Game.Run(5);

        // The meal belongs to the pet it was given to: racoon wakes although leo is on show by
        // then, and leo's cloud still has its label.
        Assert.Equal((PetStatus.Active, "leo"), (Model.Pets[0].PetStatus.CurrentValue, Window.CurrentPet!.ID));
        Assert.True(Window.Find<PetPodium>()!.LabelInCloud.IsOn);
    }

    [Fact]
    public void Quick_lessons_fill_each_level_before_the_next_one_begins()
    {
        Begin(villageLevel: 4, "racoon");
        Game.Container.Resolve<IPetsController>().SetOpenAnimationIsPassed("racoon");
        OpenWindow();
        var progress = Window.Find<ProgressBarController>()!.Find<Label>()!;
        // Starts with the text on show, so Watch can compare with the last entry from its first
        // step on.
        List<string> seen = [progress.Text];

        // The second lesson passes the end of level 1. The bar has to run up to 1000/1000 before
        // it starts again at 0/2000, and the lessons come only 0.3 seconds apart, so the steps
        // queue up behind one another.
        foreach (var (level, experience, need) in new[] { (1, 670, 1000), (2, 0, 2000), (2, 500, 2000) })
        {
            Game.Alter(
                "pets/feeding_exp/racoon",
                $$"""{"petIsFed":true,"level":{{level}},"experience":{{experience}},"needExperience":{{need}},"expBooster":100}""");
            Game.Click(Window.AddExpButton);
            Watch(0.3);
        }

        Watch(6);
        // The first text of level 2. The entry before it must be the full bar of level 1, and the
        // last entry of all the result of the third lesson.
        int next = seen.FindIndex(static text => text.EndsWith("/2000", StringComparison.Ordinal));
        Assert.Equal(("1000/1000", "0/2000", "500/2000"), (seen[next - 1], seen[next], seen[^1]));

        // Runs the game in steps of 0.02 seconds and notes each new text, so values that stand
        // only briefly are caught too.
        void Watch(double seconds)
        {
            for (double passed = 0; passed < seconds; passed += 0.02)
            {
                Game.Run(0.02);
                if (seen[^1] != progress.Text)
                {
                    seen.Add(progress.Text);
                }
            }
        }
    }

    [Fact]
    public void A_fast_swipe_shows_the_next_pet_and_a_slow_one_does_not()
    {
        Begin(villageLevel: 4);
        Game.Container.Resolve<IPetsController>().SetOpenAnimationIsPassed("leo");
        OpenWindow();
        int sounds = 0;
        Game.Container.Resolve<IAudioManager>().PlaySoundEvent += _ => sounds++;

        // The same 500 units as the next swipe, but in one second instead of a tenth; speed
        // decides, not distance.
        Game.Drag(new(800, 900), new(300, 900), seconds: 1);
        Game.Run(1);
        Assert.Equal("racoon", Window.CurrentPet!.ID);
        Game.Drag(new(800, 900), new(300, 900), seconds: 0.1);
        Game.Run(1);
        Assert.Equal("leo", Window.CurrentPet.ID);
        Game.Drag(new(300, 900), new(800, 900), seconds: 0.1);
        Game.Run(1);

        // Two sounds for the two swipes that changed the pet; the slow one has to stay silent.
        Assert.Equal(("racoon", 2), (Window.CurrentPet.ID, sounds));
    }

    [Fact]
    public void A_fast_swipe_counts_wherever_in_a_frame_it_ends()
    {
        Begin(villageLevel: 4);
        Game.Container.Resolve<IPetsController>().SetOpenAnimationIsPassed("leo");
        OpenWindow();

        var touches = Game.Stage.Touches;
        touches.Press(new(800, 900));
        // Steps of 100 in a frame and then one of only 10 before the release. Speed measured over
        // the last frame alone would call this swipe slow.
        foreach (float x in (float[])[800, 700, 600, 500, 400, 390])
        {
            touches.Move(new(x, 900));
            Game.Step();
        }

        touches.Release(new(390, 900));
        Game.Run(1);

        Assert.Equal("leo", Window.CurrentPet!.ID);
    }

    [Fact]
    public void A_choice_that_the_server_refuses_changes_nothing_and_can_be_made_again()
    {
        Begin(villageLevel: 4);
        var pets = Game.Container.Resolve<IPetsController>();

        // No answer has been set for this call, so it is refused. The racoon, which Begin marks as
        // selected, has to remain so in the model and on the pet itself.
        pets.Select("leo");
        Game.Run(1);
        Assert.Equal(("racoon", true), (Model.SelectedPetID.CurrentValue, Model.Pets[0].IsSelected));
        Game.Alter("pets/select/leo", """{"successful":true}""");
        pets.Select("leo");

        Game.Until(() => Model.SelectedPet is { ID: "leo", IsSelected: true });
    }

    [Fact]
    public void After_a_refused_choice_and_a_quick_second_one_the_former_pet_can_be_taken_along_again()
    {
        Begin(villageLevel: 4);
        var pets = Game.Container.Resolve<IPetsController>();
        Game.Alter("pets/select/corgi", """{"successful":true}""");
        Game.Alter("pets/select/racoon", """{"successful":true}""");

        // The first choice has no answer set and fails, and the second follows at once. The racoon
        // was selected before both, so traces of the refused choice must not make the last call
        // look like no change.
        pets.Select("leo");
        pets.Select("corgi");
        Game.Until(() => Model.SelectedPet is { ID: "corgi" });
        pets.Select("racoon");

        Game.Until(() => Model.SelectedPet is { ID: "racoon" }, seconds: 5);
    }

    [Fact]
    public void A_pet_that_reached_a_new_level_beside_the_selected_one_is_glad_when_it_is_taken_along()
    {
        Begin(villageLevel: 4);
        Game.Alter("pets/feeding_exp/leo", """{"petIsFed":true,"level":2,"experience":0,"needExperience":2000,"expBooster":100}""");
        Game.Alter("pets/select/leo", """{"successful":true}""");
        var pets = Game.Container.Resolve<IPetsController>();
        var leo = Game.Container.Resolve<PetCameraRenderTextureManager>().GetAnimatorController("leo").Player;

        // Leo learns while the racoon is the selected one. His figure goes on sleeping, and the
        // joy over the new level is shown within a second of his being chosen.
        Assert.True(Game.Await(pets.AddExpFromPetWindowFor("leo")).LevelUp);
        Game.Run(0.1);
        Assert.Equal("sleep", leo.ClipOn(0));
        pets.Select("leo");

        Game.Until(() => leo.ClipOn(0) == "level-up", seconds: 1);
    }

    [Fact]
    public void An_awake_pet_falls_asleep_in_time_also_while_the_game_is_minimised()
    {
        Begin(villageLevel: 4);
        AnswerMeal("leo", awake: TimeSpan.FromMinutes(1));
        Assert.True(Game.Await(Game.Container.Resolve<IPetsController>().FeedThePet("leo", feedForFree: false)));
        var leo = Model.Pets[1];

        Game.Run(10);
        // Sixty seconds less ten leave about 50,000 milliseconds. Thirty more pass while
        // minimised, which leaves about 20,000, and the last 25 seconds end it at exactly 0 rather
        // than below.
        Assert.InRange(leo.RemainingActivationTime.CurrentValue, 49_000, 51_000);
        Game.Window.Minimise();
        Game.Run(30);
        Game.Window.Restore();
        Game.Run(0.1);
        Assert.InRange(leo.RemainingActivationTime.CurrentValue, 19_000, 22_000);
        Game.Run(25);

        Assert.Equal((PetStatus.Inactive, 0), (leo.PetStatus.CurrentValue, leo.RemainingActivationTime.CurrentValue));
    }

    [Fact]
    public void A_pet_that_is_awake_for_more_than_a_day_says_so()
    {
        Begin(villageLevel: 4);
        Game.Container.Resolve<IPetsController>().SetOpenAnimationIsPassed("leo");
        AnswerMeal("leo", awake: TimeSpan.FromHours(32));
        OpenWindow();
        // The room opens on the selected racoon, so a fast swipe brings leo, who gets the long
        // meal.
        Game.Drag(new(800, 900), new(300, 900), seconds: 0.1);
        Game.Run(1);

        Game.Click(Window.FeedButton);
        Game.Run(5);

        // The hours run on past 24: 32 hours less a few seconds read 31:59 and not one day and
        // 7:59.
        Assert.Contains(Window.FindAll<Label>(), static label => label.IsOn && label.Text.StartsWith("31:59:", StringComparison.Ordinal));
    }

    [Fact]
    public void The_first_pet_comes_in_with_a_click()
    {
        Begin(villageLevel: 4);
        int sounds = 0;
        // Attached before the room opens, so the count covers the button as well as the pet's
        // arrival.
        Game.Container.Resolve<IAudioManager>().PlaySoundEvent += _ => sounds++;

        OpenWindow();

        Assert.Equal(2, sounds);
    }

    [Fact]
    public void Early_villages_show_a_cage_and_nothing_to_do()
    {
        Begin(villageLevel: 1);

        OpenWindow();
        Game.Run(1);

        Assert.Equal((false, false, false), (Window.PetOpenButton.IsOn, Window.FeedButton.IsOn, Window.NextPet.IsOn));
    }

    /// <summary>
    /// Leaves at two moments while the room is still opening. OpenWindow would wait until it is
    /// open, so the button is clicked directly.
    /// </summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(0.8)]
    public void Who_leaves_for_the_map_while_the_room_opens_isnt_kept_under_its_clouds(double seconds)
    {
        Begin(villageLevel: 4);
        Game.Click(Game.Stage.Find<PetButton>()!.Find<Engine.Widgets.Button>()!);
        Game.Run(seconds);

        Game.OpenMap(EnterPoint.UserEnter);

        Assert.False(Game.IsUnderClouds);
    }

    /// <summary>
    /// Writes the pets into the answer that the game loads at sign-in, and so must do it before
    /// SignIn. The found pet gets status 1 and the others 2, each at level 1 with 1000 to the next;
    /// the racoon is the selected one whichever pet was found.
    /// </summary>
    private void Begin(int villageLevel, string found = "leo")
    {
        string pets = string.Join(',', PetsSettings.Pets.Select(pet => $$"""
            {"name": "{{pet.Id}}", "level": 1, "needExperience": 1000, "status": {{(pet.Id == found ? 1 : 2)}}, "isSelected": {{(pet.Id == "racoon" ? "true" : "false")}} }
            """));
        Game.Alter("guest/gameModel", $$"""{"petModelResponse": {"food": 3, "expBooster": 600, "pets": [{{pets}}] } }""");
        _village = villageLevel;
        Game.SignIn();
        Game.TakeGifts();
    }

    /// <summary>
    /// Sets the answer to a meal for this pet, awake from the server's present time for the given
    /// span. Time that runs between this call and the meal therefore counts against the span.
    /// </summary>
    private void AnswerMeal(string pet, TimeSpan awake)
    {
        long now = Game.ServerTime.GetUtcNow().ToUnixTimeMilliseconds();
        Game.Alter(
            "pets/feeding/" + pet,
            $$"""{"petIsFed":true,"food":2,"awakenAt":{{now}},"remainingActivationTime":{{(long)awake.TotalMilliseconds}} }""");
    }

    /// <summary>
    /// Waits until the room is active and then another second and a half, so that its opening is
    /// over before a test clicks or swipes.
    /// </summary>
    private void OpenWindow()
    {
        Game.Click(Game.Stage.Find<PetButton>()!.Find<Engine.Widgets.Button>()!);
        Game.Until(() => Window is { IsActive: true }, what: "the room of the pets is open");
        Game.Run(1.5);
    }
}
