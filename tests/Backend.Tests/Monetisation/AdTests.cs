/*
 * Checks what watched ads pay and when they are refused. Two tests send the game's own requests to
 * a test server and move its clock or change the player's state in between; the last one asks
 * AdsState directly, without a server. Local functions in the tests wrap the request that is
 * repeated, so that the answers can be compared as rows.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Monetisation;

public sealed class AdTests
{
    [Fact]
    public async Task Ads_pay_until_their_limit_and_again_after_their_pause()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(2));
        var player = await server.Join(village: 1);
        var before = await player.Balances();

        RewardForAdsResponse[] coins = [await WatchForCoins(), await WatchForCoins(), await WatchForCoins()];
        var energy = (await player.Ask(new EnergyRewardForAdsRequest()))!;
        var more =
            (await player.Ask(new EnergyRewardOnEmptyEnergyForAdsRequest()))!;

        // Two ads for coins are the limit. The third is refused, leaves the count at 2 and reports
        // the same balance as the second: 220,000 each, 440,000 in all.
        Assert.Equal([1, 2, 2], coins.Select(answer => answer.adsShowedCount));
        Assert.Equal([false, false, true], coins.Select(answer => answer.refused));
        Assert.Equal([220_000, 440_000, 440_000], coins.Select(answer => answer.nextCoinValue - before.coins));
        // The two kinds of energy ad add up: 10 from the first, then 30 from the second, which
        // makes 40. Each is refused at its second request below.
        Assert.Equal((before.energy + 10, before.energy + 40), (energy.nextEnergyValue, more.nextEnergyValue));
        Assert.True((await player.Ask(new EnergyRewardForAdsRequest()))!.refused);
        Assert.True((await player.Ask(new EnergyRewardOnEmptyEnergyForAdsRequest()))!.refused);
        var after = await player.Balances();
        Assert.Equal((before.coins + 440_000, before.energy + 40), (after.coins, after.energy));
        server.Time.Advance(TimeSpan.FromHours(7));
        var data = (await player.Ask(new AdsDataRequest()))!;
        // The pause lasts 8 hours: after 7 of them the count still stands at 2 and one hour is
        // left. Once that has passed, the count begins again at 1.
        Assert.Equal((2, (long)TimeSpan.FromHours(1).TotalMilliseconds), (data.adsShowedCount, data.coinTimeRestoring));
        server.Time.Advance(TimeSpan.FromHours(1));
        Assert.Equal(1, (await WatchForCoins()).adsShowedCount);

        async Task<RewardForAdsResponse> WatchForCoins() => (await player.Ask(new CoinRewardForAdsRequest()))!;
    }

    [Fact]
    public async Task An_ad_repairs_and_raises_only_buildings_that_it_is_offered_for()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join(village: 1);
        await server.Change(player, state => state.State.Village = VillageState.Empty(1)
            .With(HouseBonus.Home, new BuildingState(1))
            .With(HouseBonus.Wall, new BuildingState(2))
            .With(HouseBonus.Statue, new BuildingState(3, IsBroken: true)));

        VillageBuildingParameters[] buildings =
        [
            await Watch(new BuildingFixRewardForAdsRequest(HouseBonus.Home)),
            await Watch(new BuildingUpgradeRewardForAdsRequest(HouseBonus.Wall)),
            await Watch(new BuildingFixRewardForAdsRequest(HouseBonus.Statue)),
            await Watch(new BuildingUpgradeRewardForAdsRequest(HouseBonus.Home)),
        ];

        // Home is whole, so the first fix leaves it at 1, and the wall stays at 2 because no
        // upgrade is offered for it. The statue is repaired at its stage 3, and Home rises from 1
        // to 2.
        Assert.Equal([1, 2, 3, 2], buildings.Select(building => building.stage));
        Assert.All(buildings, building => Assert.Equal(HouseStatus.Ok, building.status));
        var limits = (await player.Ask(new GameModelMainRequest()))!.adsResponse;
        // Only the two ads that had an effect are counted, one of each kind.
        Assert.Equal((1, 1), (limits.adsBuildingFixShowedCount, limits.adsBuildingUpgradeShowedCount));

        async Task<VillageBuildingParameters> Watch(IRequest<BuildingRewardForAdsResponse> request) => (await player.Ask(request))!.model;
    }

    [Fact]
    public void Ads_are_offered_up_to_the_last_village_that_the_tuning_names()
    {
        AdLimit limit = new(AdKind.Coins, Most: 1, Period: 1, FromLevel: 2, ToLevel: 4);

        // Each level gets a fresh AdsState, so the limit of one ad cannot hide a level. Both ends
        // of the range belong to it.
        Assert.Equal([2, 3, 4], Enumerable.Range(0, 9).Where(level => new AdsState().Watch(limit, level, now: 0)));
    }
}
