/*
 * Tests the messages that reach players who have left the game, on a clock that moves only when a
 * test advances it. Most tests run a whole server: Leave signs a player off, then an attack by
 * another player or the passing of time should add to the player's message document, which
 * Messages reads back. The last three use AwayPlayers directly, to check when a player falls due,
 * what is kept between two departures and what is released. Build and Attack put the needed state
 * in place without playing up to it.
 */
using System.Runtime.CompilerServices;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Push;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;
using Microsoft.Extensions.Time.Testing;

namespace HoardQuest.Backend.Tests.Push;

/// <summary>The server's clock begins on a Monday at noon, with barbarians since midnight.</summary>
public sealed class PushTests
{
    /// <summary>
    /// The attacker's name is part of the text, so the test names the attacker Mira before the
    /// first attack.
    /// </summary>
    private const string Stone = "Mira кидает камень в твою деревню! Загляни: всё ли цело?";

    [Fact]
    public async Task Each_attack_is_told_once_in_the_language_of_the_game_that_was_left()
    {
        await using var server = await TestServer.Start();
        TestPlayer victim = await server.Join(), attacker = await server.Join();
        await using var stream = await victim.Listen(PushMessages.PathOf(victim.Uid));
        // Takes the first report of the stream, sent while no messages exist, so that the next one
        // read is the change made by an attack.
        Assert.Null((await stream.Next("document"))["data"]);
        await server.Change(attacker, static state => state.State.Name = "Mira");
        await Build(server, victim);

        await Attack(server, attacker, victim);
        // The victim has not left yet, so this attack goes untold.
        Assert.Empty(await Messages(victim));
        await Leave(victim, "Russian");
        await Attack(server, attacker, victim);
        Assert.Equal(Stone, (string?)(await stream.Next("document"))["data"]!["messages"]![0]!["text"]);
        await Attack(server, attacker, victim);

        // The player is back, and the game says no more than that it plays.
        await server.Change(victim, static state => state.AddCoins(1));
        await Attack(server, attacker, victim);

        // Of four attacks only the two between leaving and the victim's next coins are told.
        Assert.Equal([Stone, Stone], await Messages(victim));
    }

    [Fact]
    public async Task What_time_brings_is_told_once_when_it_comes()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join();
        await using var stream = await player.Listen(PushMessages.PathOf(player.Uid));
        // Sets up three things that time will bring: taxes from a city held since now, a free
        // wheel turn after 3 hours, and energy that refills from nothing.
        await server.Change(player, static state =>
        {
            state.State.Village = VillageState.Empty(6);
            state.State.Campaign.Change(0, new CityRecord(CityState.Player));
            state.State.Campaign.TaxedAt = state.Call.NowMilliseconds;
            state.State.FreeWheelTurnAt = state.Call.Now.AddHours(3).ToUnixTimeMilliseconds();
            state.TakeEnergy(state.Energy);
        });
        await Leave(player, "English");

        Assert.Equal(["taxes", "wheel"], await Pass(3.5));

        // In a game behind other windows the reels go on by themselves until the energy is used up.
        await server.Change(player, static state => state.TakeEnergy(state.Energy));
        Assert.Equal([], await Pass(4.5));
        Assert.Equal(["energy"], await Pass(2));
        // The passes so far end at hour 10. From Monday noon the remaining three end at hours 58,
        // 106 and 178, on Wednesday, Friday and the next Monday at 22:00.
        Assert.Equal(["event"], await Pass(2 * 24));
        await player.Get("guest/profile/load");
        Assert.Equal(["Race has begun"], await Pass(2 * 24));
        await player.Get("guest/profile/load");
        Assert.Equal(["event", "Race is run"], await Pass(3 * 24));

        // Moves the clock in half-hour steps and returns the topics of the messages added
        // meanwhile, in order. Single throws unless a text contains exactly one topic, so an
        // unexpected or ambiguous message fails the test.
        async Task<IEnumerable<string>> Pass(double hours)
        {
            int before = (await Messages(player)).Count;
            for (; hours > 0; hours -= 0.5)
            {
                server.Time.Advance(TimeSpan.FromHours(0.5));
            }

            string[] topics = ["taxes", "wheel", "energy", "event", "Race has begun", "Race is run"];
            return (await Messages(player)).Skip(before).Select(text => topics.Single(text.Contains));
        }
    }

    [Fact]
    public async Task A_computer_that_sleeps_misses_no_message_and_a_game_that_was_closed_is_forgotten()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        TestPlayer player = await server.Join(), attacker = await server.Join();
        await Build(server, player);
        await server.Change(player, static state => state.TakeEnergy(state.Energy));
        await Leave(player, "English");

        // One leap instead of small steps, as after a computer's sleep. The two messages expected
        // are the refilled energy, due during the leap, and the attack.
        server.Time.Advance(TimeSpan.FromHours(6));
        await Attack(server, attacker, player);
        Assert.Equal(2, (await Messages(player)).Count);

        server.Time.Advance(TimeSpan.FromHours(30));
        await Attack(server, attacker, player);
        // After 30 more hours the player is no longer told anything, not even of a fresh attack.
        Assert.Equal(2, (await Messages(player)).Count);
    }

    [Theory]
    [InlineData("oneSignalAppId")]
    [InlineData("villageUnderAttackTemplateId")]
    public async Task An_operator_switches_off_all_messages_or_one_kind(string entry)
    {
        using ChangedTuning tuning = new();
        tuning.Change("oneSignalSettings", entry, "\"\"");
        // Declared after the tuning, the server is disposed before it, so the changed folder
        // outlasts the server that uses it.
        await using var server = await TestServer.Start();
        // The folder must be set before the restart, which brings the changed entry into force.
        // The steps that follow are the ones that do produce a message under the usual tuning.
        server.TuningFolder = tuning.Folder;
        await server.Restart();
        TestPlayer victim = await server.Join(), attacker = await server.Join();

        await Build(server, victim);
        await Leave(victim, "English");
        await Attack(server, attacker, victim);

        Assert.Empty(await Messages(victim));
    }

    [Fact]
    public async Task A_player_for_whom_time_brings_nothing_is_looked_at_after_a_day_and_can_be_forgotten()
    {
        FakeTimeProvider time = new();
        await using AwayPlayers players = new(time);
        // No awaited moments are given, so the player falls due by the daily look alone: not after
        // 23 hours, but after 24.
        players.Leave("player", "English", []);

        time.Advance(TimeSpan.FromHours(23));
        Assert.Null(players.TakeNext());
        time.Advance(TimeSpan.FromHours(1));
        Assert.Equal("player", players.TakeNext()?.Uid);
    }

    [Fact]
    public async Task What_came_while_the_line_was_broken_is_still_told_when_the_game_says_again_that_its_player_is_away()
    {
        FakeTimeProvider time = new();
        await using AwayPlayers players = new(time);
        players.Leave("player", "English", [new Moment("energy", "", time.GetUtcNow().AddHours(1))]);

        time.Advance(TimeSpan.FromHours(2));
        // The second departure brings an empty list, yet the moment that fell due an hour ago and
        // was never taken must survive it.
        players.Leave("player", "English", []);

        Assert.Equal("energy", Assert.Single(players.TakeNext()!.Awaited).Template);
    }

    [Fact]
    public async Task Nothing_is_kept_of_players_who_are_back()
    {
        await using AwayPlayers players = new(new FakeTimeProvider());
        var visitor = LeaveAndReturn(players);

        // The collection can free the player only if AwayPlayers, still alive here, has let go of
        // it.
        GC.Collect();

        Assert.False(visitor.IsAlive);
    }

    /// <summary>
    /// Kept out of line so that no local or temporary of the caller holds the player, which would
    /// keep it alive through the collection whatever AwayPlayers does.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference LeaveAndReturn(AwayPlayers players)
    {
        players.Leave("player", "English", []);
        WeakReference player = new(players.Find("player")!);
        players.Return("player");
        return player;
    }

    /// <summary>
    /// The language is registered before the departure and under the same device id, so messages
    /// sent during the absence can use it.
    /// </summary>
    private static async Task Leave(TestPlayer player, string language)
    {
        await player.Ask(new AddOneSignalIdRequest("device", language));
        Assert.True((await player.Ask(new ApplicationDeactivatedRequest("device")))!.success);
    }

    private static Task Build(TestServer server, TestPlayer player) =>
        server.Change(player, static state => state.State.Village = VillageState.Empty(0).With(HouseBonus.Home, new BuildingState(5)));

    /// <summary>
    /// Places the attacker in a visit to the victim instead of spinning for one, and does so anew
    /// for each attack, before sending the attack itself.
    /// </summary>
    private static async Task Attack(TestServer server, TestPlayer attacker, TestPlayer victim)
    {
        await server.Change(attacker, state => state.State.Visit = new VisitState(SlotType.Attack, 1, victim.Uid) { Offer = [0, 0, 0, 0, 0] });
        await attacker.Ask(new VillageAttackRequest(HouseBonus.Home));
    }

    /// <summary>
    /// A player who was never sent anything has no document, which counts as an empty list.
    /// </summary>
    private static async Task<IReadOnlyList<string>> Messages(TestPlayer player) =>
        [.. (await player.Look<PushMessages>("messages"))?.messages.Select(static message => message.text) ?? []];
}
