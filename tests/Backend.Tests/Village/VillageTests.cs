using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Village;

public sealed class VillageTests
{
    [Fact]
    public async Task A_building_rises_for_its_price_and_only_then()
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join();
        long price = 0, before = 0;
        await server.Change(player, state =>
        {
            price = new VillageRecords(state.Call.Tuning).UpgradeCost(state.State.Village, HouseBonus.TownHall);
            before = state.Coins;
        });

        VillageUpgradeResponse built = (await player.Ask<VillageUpgradeResponse>(new VillageUpgradeRequest(HouseBonus.TownHall)))!;
        await server.Change(player, state => state.TakeCoins(state.Coins));
        VillageUpgradeResponse refused = (await player.Ask<VillageUpgradeResponse>(new VillageUpgradeRequest(HouseBonus.TownHall)))!;

        Assert.Equal((0, before - price, 1), (built.result, built.coins, built.village.townHall.stage));
        Assert.Equal((1, 0L, 1), (refused.result, refused.coins, refused.village.townHall.stage));
    }

    [Fact]
    public async Task The_last_step_completes_the_village_once()
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join();
        await server.Change(player, state =>
        {
            state.AddCoins(100_000_000);
            BuildingState finished = new(5);
            state.State.Village = VillageState.Empty(0) with { Buildings = [finished, finished, finished, new(4), new(5, IsBroken: true)] };
        });

        async Task<bool> Completes(HouseBonus building) =>
            (await player.Ask<VillageUpgradeResponse>(new VillageUpgradeRequest(building)))!.showedCongrats;

        Assert.False(await Completes(HouseBonus.Statue));
        Assert.True(await Completes(HouseBonus.Wall));
        Assert.False(await Completes(HouseBonus.Wall));
    }

    [Fact]
    public async Task An_attack_pays_what_it_showed_and_only_once()
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join();
        await server.Change(player, state => state.State.Visit = new VisitState(SlotType.Attack, 3, state.State.Victims.Attack));
        long before = (await player.Balances()).coins;

        PlayerAttackResponse shown = (await player.Ask<PlayerAttackResponse>(new PlayerAttackRequest()))!;
        PlayerAttackResponse again = (await player.Ask<PlayerAttackResponse>(new PlayerAttackRequest()))!;
        VillageAttackResponse shot = (await player.Ask<VillageAttackResponse>(new VillageAttackRequest(HouseBonus.Home)))!;
        VillageAttackResponse second = (await player.Ask<VillageAttackResponse>(new VillageAttackRequest(HouseBonus.Home)))!;

        Assert.True(shown.rewards.home.coins > 0);
        Assert.Equal(shown.rewards, again.rewards);
        Assert.Equal((0, shown.rewards.home.coins * 3), (shot.result, shot.coins));
        Assert.Equal(2, second.result);
        Assert.Equal(before + shot.coins, (await player.Balances()).coins);
    }

    [Fact]
    public async Task A_raid_pays_its_pits_when_all_are_dug_up()
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join();
        await server.Change(player, state => state.State.Visit = new VisitState(SlotType.Raid, 2, state.State.Victims.Raid));
        long before = (await player.Balances()).coins;

        PlayerRaidResponse raid = (await player.Ask<PlayerRaidResponse>(new PlayerRaidRequest()))!;
        string[] errors = [await Finish("0-1"), await Finish("0-1-2"), await Finish("0-1-2")];

        Assert.Equal([true, false, true], errors.Select(error => error.Length > 0));
        Assert.Equal(raid.clearCoins, raid.pits.Sum(pit => pit.coins));
        Assert.Equal(before + (raid.clearCoins * 2), (await player.Balances()).coins);

        async Task<string> Finish(string pits) => (await player.Ask<VillageFinishRaidResponse>(new VillageFinishRaidRequest(pits)))!.error;
    }

    [Fact]
    public async Task Another_player_finds_his_house_struck_and_hears_who_it_was()
    {
        await using TestServer server = await TestServer.Start();
        TestPlayer victim = await server.Join(), attacker = await server.Join();
        await server.Change(victim, state => state.State.Village = state.State.Village.With(HouseBonus.Wall, new BuildingState(3)));
        await server.Change(attacker, state => state.State.Visit = new VisitState(SlotType.Attack, 1, victim.Uid));

        await attacker.Ask<PlayerAttackResponse>(new PlayerAttackRequest());
        await attacker.Ask<VillageAttackResponse>(new VillageAttackRequest(HouseBonus.Wall));

        Assert.Equal(HouseStatus.Broken, (await victim.Look<FirestoreVillageModel>("villages"))!.wall.status);
        var news = (await victim.Ask<VillageInteractionsResponse>(new VillageInteractionsRequest()))!.interactions;
        Assert.Equal(InteractionType.AttackSuccessful, Assert.Single(news).type);
    }
}
