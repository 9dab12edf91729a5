using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Monetisation;

/// <summary>The short break in place of an ad: the pets are at tea.</summary>
public sealed class Interval : ShopScene
{
    protected override void Open() => Container.Resolve<Stage>().Permanent.Add(new BreakScreen(new RewardItem(ResourceType.Energy, 30)));
}

/// <summary>No energy is left, but a short break brings some.</summary>
public sealed class EnergyBreak : ShopScene
{
    protected override void Open()
    {
        Container.Rebind(new AdsRewardParameters(new() { energyRewardOnEmptyEnergy = 30 }));
        Windows.Show(new FreeSpinsForAdsOnEmptyEnergyWindow());
    }
}

/// <summary>Coins are missing for a building.</summary>
public class CoinsShort : ShopScene
{
    protected override IResponse[] Answers => [new ActualCoinsResponse { coins = 10_000_000, productId = "not_enough_coins_offer_small" }];

    protected override void Open() => Windows.Show(new VillageNotEnoughCoinsSaleWindow(HouseBonus.TownHall));
}

/// <summary>The same where there is no store.</summary>
public sealed class CoinsShortWithoutStore : CoinsShort
{
    protected override IResponse[] Answers => [new ActualCoinsResponse()];
}
