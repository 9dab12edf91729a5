using HoardQuest.Game.Player;
using HoardQuest.Game.Village;

namespace HoardQuest.Game.TutorialPages.Village;

internal static class OwnVillage
{
    /// <summary>Whether the player's coins are enough for any of the buildings.</summary>
    public static bool CanBuild(this VillageModel village, IPlayerModel player) =>
        village.HouseModels.Values.Any(house => house.Price <= player.MoneyAmount.CurrentValue);
}
