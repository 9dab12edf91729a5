/*
 * Checks feeding, teaching, choosing and greeting pets against a test server. Every test calls
 * Begin first, which starts the server, joins the player and puts the stocks and the lion into his
 * state; the helpers below use the two fields that it fills. The tests then move the server's
 * clock to see how long meals and pauses last. DisposeAsync stops the server after each test.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Tests.PetsCollections;

/// <summary>How a player feeds, teaches and chooses pets. In these tests the player has a lion cub.</summary>
public sealed class PetTests : IAsyncDisposable
{
    /// <summary>
    /// How long one meal keeps a pet awake, in milliseconds as the answers give it.
    /// </summary>
    private static readonly long Awakening = (long)TimeSpan.FromHours(8).TotalMilliseconds;

    /// <summary>
    /// Null until Begin has run. xUnit makes a new instance for each test, so the tests share
    /// neither server nor player.
    /// </summary>
    private TestServer? _server;
    private TestPlayer? _player;

    [Fact]
    public async Task Food_keeps_a_pet_awake_for_longer_each_time_and_runs_out()
    {
        await Begin(food: 2);

        var first = await Feed(PetsState.Lion);
        _server!.Time.Advance(TimeSpan.FromHours(1));
        var second = await Feed(PetsState.Lion);
        var third = await Feed(PetsState.Lion);

        Assert.Equal((true, 1, Awakening), (first.petIsFed, first.food, first.remainingActivationTime));
        // A meal is added to the time that is left: after one hour 7 of 8 hours remain, and the
        // second meal makes 15. The third finds no food and is refused.
        Assert.Equal(
            (true, 0, 2 * Awakening - (long)TimeSpan.FromHours(1).TotalMilliseconds),
            (second.petIsFed, second.food, second.remainingActivationTime));
        Assert.False(third.petIsFed);
    }

    [Fact]
    public async Task One_meal_a_day_is_free()
    {
        await Begin(food: 2);

        Assert.True((await Feed(PetsState.Lion, isFree: true)).petIsFed);
        // One second short of a full day is still too early; the second after that completes the
        // 24 hours.
        _server!.Time.Advance(TimeSpan.FromHours(24) - TimeSpan.FromSeconds(1));
        Assert.False((await Feed(PetsState.Lion, isFree: true)).petIsFed);
        _server.Time.Advance(TimeSpan.FromSeconds(1));
        var nextDay = await Feed(PetsState.Lion, isFree: true);

        // Free meals leave the stock of 2 as it was.
        Assert.Equal((true, 2), (nextDay.petIsFed, nextDay.food));
    }

    [Fact]
    public async Task A_clock_that_is_set_back_makes_nobody_wait_for_longer_than_the_pause()
    {
        await Begin();
        await _server!.Change(_player!, static state => state.State.Village = VillageState.Empty(1));
        Assert.True((await Feed(PetsState.Lion, isFree: true)).petIsFed);
        // Only checks that the sector is not negative, whichever one the wheel stops at.
        Assert.InRange((await _player!.Ask(new WheelFreeSpinRequest()))!.sector, 0, int.MaxValue);

        // The last free meal and the last free spin now lie a year in the future. Counted from
        // there, both pauses would last for a year and a day.
        _server.Time.AdjustTime(_server.Time.GetUtcNow().AddYears(-1));
        var start = (await _player!.Ask(new GameModelMainRequest()))!;
        // The time of the free meal is drawn back to the present, so the player waits 24 hours
        // from here at most.
        Assert.Equal(_server.Time.GetUtcNow(), start.playerModelResponse.playerModel.freeFeedTime);
        _server.Time.Advance(TimeSpan.FromHours(24));

        Assert.True((await Feed(PetsState.Lion, isFree: true)).petIsFed);
        Assert.InRange((await _player!.Ask(new WheelFreeSpinRequest()))!.sector, 0, int.MaxValue);
    }

    /// <summary>
    /// At level 1 a lesson takes up to 500, but no more than the stock or than the level still
    /// needs. So 700 leaves 200, a stock of 1 is used up, and 800 of 1,000 needs just 200 more,
    /// which raises the pet to level 2 at 0 and leaves 500.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 700, 1, 500, 200)]
    [InlineData(1, 0, 1, 1, 1, 0)]
    [InlineData(1, 800, 700, 2, 0, 500)]
    public async Task A_lesson_takes_what_there_is_and_what_the_level_needs(
        int level, int before, int stock, int newLevel, long after, int left)
    {
        await Begin(experience: stock, cub: new PetRecord(level, before));

        var lesson = await Train();

        Assert.Equal((true, newLevel, after, left), (lesson.petIsFed, lesson.level, lesson.experience, lesson.expBooster));
    }

    /// <summary>
    /// At level 10 there is nothing more to learn, and at level 1 the stock is empty. Neither case
    /// takes anything.
    /// </summary>
    [Theory]
    [InlineData(10, 700)]
    [InlineData(1, 0)]
    public async Task A_lesson_needs_something_to_learn_and_something_to_learn_it_with(int level, int stock)
    {
        await Begin(experience: stock, cub: new PetRecord(level));

        var lesson = await Train();

        Assert.Equal((false, stock), (lesson.petIsFed, lesson.expBooster));
    }

    [Fact]
    public async Task Only_a_pet_that_was_found_comes_along_eats_and_is_greeted()
    {
        await Begin(food: 1);

        Assert.False((await Select(PetsState.Corgi)).successful);
        Assert.False((await Feed(PetsState.Corgi)).petIsFed);
        Assert.False((await Feed(PetsState.Corgi, isFree: true)).petIsFed);
        Assert.False((await Greet(PetsState.Corgi)).successful);
        Assert.True((await Select(PetsState.Lion)).successful);
        Assert.True((await Greet(PetsState.Lion)).successful);
        // Greeting a second time is no error, since the answer to the first may have been lost.
        Assert.True((await Greet(PetsState.Lion)).successful);

        var pets = await Look();
        // Single also proves that no other pet is selected.
        var companion = pets.pets.Single(pet => pet.isSelected);
        Assert.Equal((PetsState.Lion, PetStatus.Inactive), (companion.name, companion.status));
        Assert.Equal(PetsState.Lion, pets.pets.Single(pet => pet.isOpeningAnimationPassed).name);
        // The refused meals of the corgi have not touched the one portion, which the lion gets
        // next.
        Assert.Equal(1, pets.food);

        await Feed(PetsState.Lion);
        companion = (await Look()).pets.Single(pet => pet.isSelected);
        Assert.Equal((PetStatus.Active, Awakening), (companion.status, companion.remainingActivationTime));

        async Task<PetsModelResponse> Look() => (await _player!.Ask(new GameModelMainRequest()))!.petModelResponse;
    }

    public async ValueTask DisposeAsync()
    {
        // A test may fail before Begin has started the server, and then there is nothing to stop.
        if (_server is not null)
        {
            await _server.DisposeAsync();
        }
    }

    private async Task Begin(int food = 0, int experience = 0, PetRecord? cub = null)
    {
        _server = await TestServer.Start(TimeSpan.FromDays(100));
        _player = await _server.Join();
        await _server.Change(_player, player =>
        {
            (player.State.Pets.Food, player.State.Pets.Experience) = (food, experience);
            // Unless a test needs a certain level or experience, the lion gets a new record with
            // its default values.
            player.State.Pets.Found[PetsState.Lion] = cub ?? new PetRecord();
        });
    }

    private async Task<PetFeedingResponse> Feed(string pet, bool isFree = false) =>
        (await _player!.Ask(new PetFeedingRequest(pet, isFree)))!;

    private async Task<PetFeedingExperienceResponse> Train() =>
        (await _player!.Ask(new PetFeedingExperienceRequest(PetsState.Lion)))!;

    private async Task<PetSelectResponse> Select(string pet) => (await _player!.Ask(new PetSelectRequest(pet)))!;

    private async Task<PetsIsOpeningAnimationPassedResponse> Greet(string pet) =>
        (await _player!.Ask(new PetsIsOpeningAnimationPassedRequest(pet)))!;
}
