using HoardQuest.Game.Screens;
using HoardQuest.Game.Village;

namespace HoardQuest.Game.Tests.Village;

internal static class HomeAssert
{
    /// <summary>Checks that the slot machine can be used, the player's village is back, and the game shows the booked coins.</summary>
    public static void AssertHome(this PlayedGame game)
    {
        Assert.Equal((ChunksSettings.SlotGame, false), (game.Screens.CurrentSectorName, game.Screens.LockTransaction));
        Assert.False(game.IsUnderClouds);
        Assert.Equal(game.BookedCoins, game.Coins);
        var own = game.Container.Resolve<VillageModel>();
        Assert.Equal(
            own.HouseModels.Values,
            own.ContainerControllers.OrderBy(static house => house.Model.Bonus).Select(static house => house.Model));
    }
}
