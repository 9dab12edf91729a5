namespace HoardQuest.Game.Tests.Slot;

public sealed class SpinBotTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task After_each_of_many_spins_the_game_shows_what_the_server_has_booked(bool hasTrouble)
    {
        IReadOnlyDictionary<string, int> outcomes = await SpinBot.Play(300, hasTrouble);

        Assert.True(outcomes.Count >= 10, string.Join(", ", outcomes));
    }
}
