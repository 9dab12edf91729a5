/*
 * Checks what surrounds a player's start: awards and gifts that are paid once, news, reports that
 * come back later, and the rivals he meets. The tests bring a player into the needed state through
 * server.Change, act with the game's own requests, and read the effect from the balances or from a
 * later answer. Asking for the game model counts as a start and has effects of its own: it brings
 * unread news back and pays for a siege that found no city. The order and number of these requests
 * therefore matter.
 */
using System.Net;
using System.Net.Http.Json;
using System.Text.Json.Nodes;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Load;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Backend.Village;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.TutorialPages;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.App;

public sealed class StartTests
{
    [Fact]
    public async Task The_start_award_is_paid_once()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // Comes before the snapshot, so that whatever a start does to the balances isn't taken for
        // part of the award.
        await player.Get("guest/gameModel");
        var before = await player.Balances();

        Assert.True((await player.Ask(new StartAwardCollectRequest()))!.successful);
        Assert.False((await player.Ask(new StartAwardCollectRequest()))!.successful);

        // The sum is one award although two were asked for, and the comparison of the whole record
        // shows that no other balance moved.
        Assert.Equal(before with { coins = before.coins + 250_000, energy = before.energy + 15 }, await player.Balances());
    }

    /// <summary>
    /// The server runs in a process of its own: in the tests' process, JSON by reflection can hide gaps in the server's own JSON code.
    /// </summary>
    [Fact]
    public async Task Who_has_come_far_can_play_on_a_server_that_runs_alone()
    {
        var device = new { email = "far@guest.test", password = "far" };
        await using var server = await TestServer.Start();
        var user = await server.Post("accounts/create", device);
        // Gives the account a later village and some cards, so that the separate process has to
        // read more than the state of a newcomer.
        await server.Change(new TestPlayer(server, (string)user["uid"]!, (string)user["idToken"]!), static player =>
        {
            player.State.Village = VillageState.Empty(6);
            player.State.Cards.Counts = new() { [1] = 2 };
        });
        // The second process works on the same folder, so this server has to let go of its files
        // first.
        await server.Close();

        using var alone = await ServerProcess.Start(server.Folder);
        using var login = await alone.Client.PostAsJsonAsync("accounts/signIn", device, TestServer.Cancellation);
        string token = (string)(await login.Content.ReadFromJsonAsync<JsonNode>(TestServer.Cancellation))!["idToken"]!;
        using HttpRequestMessage start = new(HttpMethod.Get, new GameModelMainRequest().Address);
        // The token is sent bare, without a scheme in front, so the format check of the header is
        // skipped.
        start.Headers.TryAddWithoutValidation("Authorization", token);
        using var game = await alone.Client.SendAsync(start, TestServer.Cancellation);

        Assert.Equal(HttpStatusCode.OK, game.StatusCode);
    }

    [Fact]
    public async Task The_great_village_reward_waits_to_be_claimed_when_it_is_due()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        Assert.False((await player.Ask(new GreatVillageCollectRequest()))!.successful);
        await server.Change(player, state => state.State.Gifts.GreatVillageIsDue = true);

        Assert.True((await player.Ask(new GreatVillageCollectRequest()))!.successful);
        Assert.False((await player.Ask(new GreatVillageCollectRequest()))!.successful);

        // Collecting pays no coins yet; it books a reward that isn't issued, and GetRewardRequest
        // pays it out, once.
        var reward = Assert.Single((await player.Look<Dictionary<string, RewardRecord>>("rewards"))!.Values);
        Assert.Equal(("GreatVillageReward", 1, false), (reward.RewardId, reward.Multiplier, reward.IsIssued));
        // Read after the collecting and before the claim, so the 5,000,000 can come from the claim
        // alone.
        long before = (await player.Balances()).coins;
        Assert.True((await player.Ask(new GetRewardRequest(reward.RewardId)))!.success);
        Assert.False((await player.Ask(new GetRewardRequest(reward.RewardId)))!.success);
        Assert.Equal(before + 5_000_000, (await player.Balances()).coins);
    }

    [Fact]
    public async Task News_are_told_once_a_start_until_they_are_read()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // Stamped with the present time, so that the two minutes added below come back as a
        // leftTime of 120,000 milliseconds: it tells how long ago the visit was, not how long
        // something still lasts.
        await server.Change(player, state => state.State.News = [new NewsState(InteractionType.Raid, "Mira", "3", state.Call.Now)]);
        server.Time.Advance(TimeSpan.FromMinutes(2));

        var news = Assert.Single(await AskForNews());

        Assert.Equal((InteractionType.Raid, "Mira", "3", 120_000), (news.type, news.name, news.avatar, news.leftTime));
        // The news is still unread but was already told during this start; the next request for
        // the model brings it back.
        Assert.Empty(await AskForNews());

        await player.Ask(new GameModelMainRequest());
        Assert.Single(await AskForNews());
        await player.Ask(new VillageInteractionsReadRequest());
        // Without this new start the list would be empty anyway, and the test couldn't tell read
        // news from news already told.
        await player.Ask(new GameModelMainRequest());
        Assert.Empty(await AskForNews());

        async Task<IReadOnlyList<InteractionParameters>> AskForNews() => (await player.Ask(new VillageInteractionsRequest()))!.interactions;
    }

    [Fact]
    public async Task What_the_game_reports_comes_back_at_the_next_start()
    {
        CompletedTutorialPagesDataRecord page = new("the_first_page_of_all", 4, IsFinished: true);
        await using var server = await TestServer.Start();
        var player = await server.Join();

        TutorialSetDataRequest pages = new(new() { CompletedPages = [page] });
        Assert.True((await player.Ask(pages))!.success);
        // A later report of the same page with a lower value and unfinished must not undo the
        // first one, since the model below still has to hold the page with 4 and finished.
        await player.Ask(new TutorialSetDataRequest(new() { CompletedPages = [page with { CompletedValue = 1, IsFinished = false }] }));
        MetadataSetRequest marks = new(new() { records = [new("slotsAvailable", true)] });
        Assert.True((await player.Ask(marks))!.success);
        Assert.True((await player.Ask(new AddOneSignalIdRequest("device-1", "Russian")))!.RequestCompleted);
        Assert.True((await player.Send(new SetAnalyticsGameplayDataRequest(9, 8)))!.successful);
        // Lower counts than before are ignored in the same way: 9 and 8 have to remain.
        await player.Send(new SetAnalyticsGameplayDataRequest(2, 1));
        // The name mixes Cyrillic letters with a digit, which the name check has to allow. The
        // avatar goes in as the number 9 and comes back as the text "9".
        Assert.True((await player.Ask(new GuestChangeProfileDataRequest("Фекла7", 9)))!.successful);

        var model = (await player.Ask(new GameModelMainRequest()))!;
        Assert.Contains(page, model.tutorialData.completedPages);
        Assert.Equal("device-1", Assert.Single(model.playerModelResponse.playerModel.oneSignalId).id);
        Assert.Equal((9, 8), (model.analyticsResponse.gameplayStarted, model.analyticsResponse.gameplayFinished));
        Assert.Equal(("Фекла7", "9"), (model.playerModelResponse.playerModel.name, model.playerModelResponse.playerModel.avatarUrl));
        Assert.Equal("Фекла7", (await player.Ask(new ProfileDataRequest()))!.name);
    }

    [Fact]
    public async Task Who_has_no_name_yet_is_a_guest_in_the_servers_language()
    {
        await using var server = await TestServer.Start();
        // The language is read at the start of the server, hence the restart before the player
        // joins.
        server.Language = "ru-ru";
        await server.Restart();
        var player = await server.Join();

        // A player without a name gets the Russian word for guest and exactly three digits.
        Assert.Matches("^Гость[0-9]{3}$", (await player.Ask(new ProfileDataRequest()))!.name);
    }

    [Fact]
    public async Task Pages_that_dont_exist_yet_are_still_new_when_they_come()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        var model = (await player.Ask(new GameModelMainRequest()))!;

        // Sends the list of completed pages back just as the server gave it out. None of it may
        // enter the player's state, or pages that the player never saw would count as done later.
        await player.Ask(new TutorialSetDataRequest(new() { CompletedPages = model.tutorialData.completedPages }));

        // The assertion runs inside Change because the player's state is at hand there.
        await server.Change(player, static state => Assert.Empty(state.State.TutorialPages));
    }

    [Fact]
    public async Task A_siege_without_a_city_is_made_good_once()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        var gift = (await player.Ask(new CampaignNoCitiesToAttackSaleRequest()))!.sale;
        Assert.Equal((SaleItemType.Energy, 10), (gift.items[0].type, (int)gift.items[0].value!));
        // As long as no siege has gone without a city, the offer can be seen but not taken.
        Assert.False((await player.Ask(new BuyRequest(gift.id)))!.successful);
        await server.Change(player, state => state.State.Gifts.SiegesWithoutCity = 1);

        Assert.True((await player.Ask(new BuyRequest(gift.id)))!.successful);
        Assert.False((await player.Ask(new BuyRequest(gift.id)))!.successful);

        // The 50 energy of a new player plus one gift of 10, although it was asked for twice.
        Assert.Equal(60, (await player.Balances()).energy);
        // This time the gift isn't bought. The first start pays it and clears the debt, so the
        // second adds nothing: 60 + 10 = 70.
        await server.Change(player, state => state.State.Gifts.SiegesWithoutCity = 1);
        await player.Get("guest/gameModel");
        await player.Get("guest/gameModel");
        Assert.Equal(70, (await player.Balances()).energy);
        Assert.NotEmpty((await player.Ask(new VillageNotEnoughCoinsSaleRequest()))!.sale.productId);
    }

    [Fact]
    public async Task Players_on_one_server_meet()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        var friend = await server.Join();
        await server.Change(friend, state =>
        {
            state.State.Name = "Friend";
            state.State.Spins.Count = 12;
            state.State.Village = VillageState.Empty(0).With(HouseBonus.Home, new BuildingState(1));
        });
        await server.Change(player, state =>
        {
            // Victims are drawn by chance, so the draw is repeated up to 50 times until the friend
            // is up for the raid. The attack victim is drawn anew as well, since the two have to
            // differ and a friend held there wouldn't come up for the raid.
            for (int i = 0; i < 50 && state.State.Victims.Raid != friend.Uid; i++)
            {
                Rivals.ChooseAttackVictim(state);
                Rivals.ChooseRaidVictim(state);
            }
        });

        Assert.Equal("Friend", (await player.Ask(new RaidVictimRequest()))!.name);
    }

    [Fact]
    public async Task Nobody_is_visited_again_while_the_player_remembers_him_nor_does_the_next_one_look_like_him()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state =>
        {
            List<string> visited = [], faces = [];
            for (int i = 0; i < 100; i++)
            {
                // The kinds go attack, raid, attack and then over again, so that two attacks in a
                // row occur as well as changes between the kinds.
                var kind = i % 3 == 1 ? SlotType.Raid : SlotType.Attack;
                var due = state.State.Victims;
                Assert.NotEqual(due.Attack, due.Raid);
                string victim = kind == SlotType.Raid ? due.Raid : due.Attack;
                // The last 20 victims are barred, whichever kind of visit they had; someone
                // visited longer ago may come up again.
                Assert.DoesNotContain(victim, visited.TakeLast(20));
                visited.Add(victim);
                string face = Rivals.Find(state.Call, victim).Avatar;
                // Faces are remembered for three visits only, as there are far fewer avatars than
                // players.
                Assert.DoesNotContain(face, faces.TakeLast(3));
                faces.Add(face);
                // Ending the visit records the victim and puts a new one in his place. Without it
                // the next attack would meet the same victim and fail the check above.
                Visits.End(state, new VisitState(kind, 1, victim));
            }
        });
    }
}
