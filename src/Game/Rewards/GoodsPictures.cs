using HoardQuest.Engine.Drawing;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Rewards;

/// <summary>Shows goods as the smallest of the shop's packs that holds as many.</summary>
public static class GoodsPictures
{
    private static readonly Dictionary<ResourceType, (string Name, long[] Packs)> Shelves = new()
    {
        [ResourceType.Coins] = ("shop/coins", [3_500_000, 10_000_000, 24_000_000, 60_000_000, 180_000_000, 450_000_000]),
        [ResourceType.Energy] = ("shop/energy", [30, 90, 260, 525, 1600, 3600]),
        [ResourceType.Food] = ("shop/food", [1, 3, 15, 30, 50]),
        [ResourceType.Experience] = ("shop/experience", [9000, 15_000, 24_000, 60_000]),
    };

    public static PictureId Of(RewardItem reward)
    {
        if (!Shelves.TryGetValue(reward.Type, out var shelf))
        {
            return RewardItemView.PictureOf(reward.Type);
        }

        int pack = Array.FindIndex(shelf.Packs, held => held >= reward.Amount);
        return new PictureId($"{shelf.Name}-{(pack < 0 ? shelf.Packs.Length : pack + 1)}");
    }
}
