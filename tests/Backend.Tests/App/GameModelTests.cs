/*
 * Checks what the game model tells a client at its start: for a new player, for a village prepared
 * in advance, and after a restart of the server. Each test starts its own server, joins a player
 * and, where needed, sets his state through server.Change before asking with GameModelMainRequest.
 * Two of them also read documents such as "villages" or "rewards" with Look, because the client
 * learns the same facts by both ways and they have to agree.
 */
using System.Globalization;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.App;

public sealed class GameModelTests
{
    [Fact]
    public async Task A_new_player_finds_all_that_a_start_needs()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();

        var model = (await player.Ask(new GameModelMainRequest()))!;

        var parameters = model.playerModelResponse.playerModel;
        Assert.Equal((250_000, 50, 50), (parameters.coins, parameters.energy, parameters.maxEnergy));
        Assert.Equal(300_000, parameters.energyRestoringTime);
        Assert.Equal((UserType.Guest, 0, 2), (parameters.userType, parameters.numSpins, parameters.food));
        Assert.Equal(300_000, model.IncreaseEnergyTimeout);
        Assert.Equal((3, 1000), (model.petModelResponse.pets.Count, model.petModelResponse.expBooster));
        Assert.Equal(new WheelResponse { energyPrice = 20, eliteWheelWinFactor = 2, timeLeftUntilFreeSpin = -1 }, model.wheelResponse);
        Assert.Equal((200_000, 3_000_000), (model.adsResponse.coinRewardAds, model.adsResponse.coinRequiredAmountToShow));
        Assert.True(model is { startAwardIsAvailable: true, showGreatVillageReward: false });
        // Asking for the model counts as a session, so the first answer says 1; the restart test
        // below gets 2.
        Assert.Equal(1, model.analyticsResponse.sessionId);
        AssertVictim(model.raidVictimResponse);
        AssertVictim(model.attackVictimResponse);
        var cities = model.generateCampaignResponse.campaign.cities;
        // The ids run from 0 to 18 in order. The first city is open to attack, and the second
        // stays closed.
        Assert.Equal(Enumerable.Range(0, 19), cities.Select(city => city.id));
        Assert.Equal([CityState.Enemy, CityState.Closed], cities.Take(2).Select(city => city.status));
        Assert.Equal(3, cities[0].health);

        var balances = await player.Balances();
        Assert.Equal((250_000, 50), (balances.coins, balances.energy));
        // Equal to the millisecond because the clock doesn't move unless the test advances it.
        Assert.Equal(server.Time.GetUtcNow().ToUnixTimeMilliseconds(), balances.gameSlotModel.lastEnergyAutoUpdatedAt);
        Assert.False((await player.Look<MarathonModel>("marathons"))!.Enabled);
        // These books must be there and be empty; a null would fail the assertion as well.
        foreach (string book in (string[])["rewards", "offers", "events"])
        {
            Assert.Empty((await player.Look<Dictionary<string, RewardRecord>>(book))!);
        }
    }

    [Fact]
    public async Task The_village_and_its_document_name_the_next_steps()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state =>
        {
            // The shields come back as defenceLevel. The two buildings cover a finished house and
            // a broken one, while the town hall isn't mentioned and so shows a house that was
            // never built.
            state.State.Shields = 2;
            state.State.Village = VillageState.Empty(1)
                .With(HouseBonus.Home, new BuildingState(5))
                .With(HouseBonus.Statue, new BuildingState(2, IsBroken: true));
        });

        var village = (await player.Ask(new GameModelMainRequest()))!.villageResponse.village;
        var document = (await player.Look<FirestoreVillageModel>("villages"))!;

        Assert.Equal((1, 2), (village.level, village.defenceLevel));
        Assert.Equal((HouseStatus.None, 240_000), (village.townHall.status, village.townHall.upgradeCost));
        // Nothing is built yet, so the stage is 0 and the next one is 1, at the upgrade cost
        // checked above.
        Assert.Equal((0, 1), (village.townHall.stage, village.townHall.nextStage));
        Assert.Equal((HouseSkin.Farmer, HouseSkin.Farmer), (village.statue.skin, village.statue.nextSkin));
        // The repair costs 30 percent of what the document calls currentCost: 0.3 * 360,000 =
        // 108,000. The upgradeCost of 520,000 is a separate price.
        Assert.Equal((HouseStatus.Broken, 108_000, 520_000), (village.statue.status, village.statue.fixCost, village.statue.upgradeCost));
        Assert.Equal((HouseStatus.Ok, HouseSkin.Greece), (village.home.status, village.home.nextSkin));
        // Stage 5 is the last one: the next stage stays at 5 and costs nothing, and the next skin
        // is already Greece, while the unfinished statue stays with Farmer.
        Assert.Equal((5, 0), (village.home.nextStage, village.home.upgradeCost));
        Assert.Equal(
            (HouseBonus.Statue, HouseStatus.Broken, 360_000, 108_000, 2),
            (document.statue.type, document.statue.status, document.statue.currentCost, document.statue.fixCost, document.statue.stage));
        Assert.Equal(HouseSkin.Greece, document.home.nextSkin);
    }

    [Fact]
    public async Task What_a_player_owns_survives_a_restart_of_the_server()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // Touches coins, pets, cards and spins, so that several different shapes of stored data
        // have to come back from disk.
        await server.Change(player, state =>
        {
            state.AddCoins(5);
            state.State.Pets.Found["leo"] = new PetRecord(Level: 3, Experience: 70);
            state.State.Cards.Counts[7] = 2;
            state.State.Cards.Collections[2] = true;
            state.State.Spins.Chosen[SlotType.Raid] = 1;
        });
        var before = (await player.Ask(new GameModelMainRequest()))!;

        await server.Restart();
        var after = (await player.Ask(new GameModelMainRequest()))!;

        // The session number rises with each request for the model, so it is blanked on both sides
        // and checked apart. The rest is compared as JSON text, because record equality would
        // compare the collections inside by reference.
        Assert.Equal(
            ProtocolJson.Write(before with { analyticsResponse = new() }),
            ProtocolJson.Write(after with { analyticsResponse = new() }));
        Assert.Equal(2, after.analyticsResponse.sessionId);
        var cards = after.playerModelResponse.playerModel.collections;
        // The state holds nothing but the count of card 7; that it belongs to collection 2 is
        // added by the server.
        Assert.Equal(new CollectionCardParameters { id = 7, count = 2, collectionId = 2 }, cards.cards["7"]);
        Assert.True(cards.collections["2"].collected);
        var lion = after.petModelResponse.pets.Single(pet => pet.name == "leo");
        // Level and experience were set above, while the 3000 needed is worked out by the server.
        Assert.Equal((3, 70, 3000), (lion.level, lion.experience, lion.needExperience));
    }

    /// <summary>
    /// Victims are drawn by chance, so ranges are checked instead of values, both ends included.
    /// The avatar must be a number written as text; an address would make the parsing throw.
    /// </summary>
    private static void AssertVictim(VictimResponse victim)
    {
        Assert.NotEmpty(victim.name);
        Assert.InRange(int.Parse(victim.avatar, CultureInfo.InvariantCulture), 0, NewPlayer.Avatars - 1);
        Assert.InRange(victim.reward, 50_000, 300_000);
    }
}
