/*
 * Relies on SpinBot to throw when game and server disagree, and itself checks the variety of
 * outcomes.
 */
namespace HoardQuest.Game.Tests.Slot;

public sealed class SpinBotTests
{
    [Fact]
    public void After_each_of_many_spins_the_game_shows_what_the_server_has_booked_also_on_a_bad_connection()
    {
        var outcomes = SpinBot.Play(300, hasTrouble: true);

        Assert.True(outcomes.Count >= 10, string.Join(", ", outcomes));
    }
}
