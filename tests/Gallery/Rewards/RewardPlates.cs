using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Gallery.Rewards;

/// <summary>Everything that can be won: in a grid, in rows, on large plates and small ones.</summary>
public sealed class RewardPlates : Exhibit
{
    private static readonly long[] Amounts = [250_000, 15, 3, 1_250, 48, 1, 1, 1];

    private static IEnumerable<RewardItem> Goods =>
        Enum.GetValues<ResourceType>().Select(static (type, index) => new RewardItem(type, Amounts[index]));

    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);
        systems.Stage.Permanent.Children =
        [
            new Picture(Pictures.WindowLetter) { Place = (40, 60, 1000, 1800) },
            new Grid(4, 196, 220)
            {
                Spacing = 16,
                Place = (90, 110, 900, 470),
                Children = [.. Goods.Select(static reward => new RewardItemView(reward, 196, 220))],
            },
            new Row
            {
                Spacing = 18,
                Place = (90, 610, 900, 238),
                Children = [.. Goods.Take(3).Select(static reward => new RewardItemView(reward))],
            },
            new Row
            {
                Spacing = 18,
                Place = (90, 880, 900, 320),
                Children = [.. Goods.TakeLast(3).Select(static reward => new RewardItemView(reward, 264, 320))],
            },
            new Row
            {
                Spacing = 16,
                Place = (90, 1230, 900, 224),
                Children =
                [
                    new RewardItemView(new RewardItem(ResourceType.Coins, 999_250_000), 356, 224, Pictures.SymbolCoins),
                    new RewardItemView(new RewardItem(ResourceType.Energy, 2_000_000_000), 356, 224),
                ],
            },
            new Row
            {
                Spacing = 20,
                Place = (90, 1490, 900, 206),
                Children =
                [
                    new RewardItemView(new RewardItem(ResourceType.Coins, 999_999), 190, 206),
                    new RewardItemView(new RewardItem(ResourceType.Coins, 999_250_000), 190, 206),
                    new RewardItemView(new RewardItem(ResourceType.Food, 2), 190, 206),
                ],
            },
        ];
    }
}
