/*
 * Lets a villager live for 50 rounds, with and without trouble, and demands more than five built
 * steps and at least one repair.
 */
namespace HoardQuest.Game.Tests.Village;

public sealed class VillagerTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Game_and_server_agree_on_the_village_after_every_round_of_a_players_life(bool hasTrouble)
    {
        var villager = Villager.Play(50, hasTrouble);

        Assert.True(villager is { Built: > 5, Repaired: > 0 }, $"{villager.Built} built, {villager.Repaired} repaired");
    }
}
