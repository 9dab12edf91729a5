/*
 * Checks that a guest gets his account back after losing his preferences, and gets in despite a
 * broken connection.
 */
namespace HoardQuest.Game.Tests.Accounts;

public sealed class InstallationTests
{
    [Fact]
    public void A_guest_who_loses_his_preferences_finds_his_game_again()
    {
        using var game = PlayedGame.OpenServices();
        string? guest = game.Rest.UserId.CurrentValue, folder = game.Game.Systems.DataFolder;
        // Disposed before the files are deleted, so that the running game can't write them again.
        game.Game.Dispose();
        Array.ForEach(Directory.GetFiles(folder!, "preferences.json*"), File.Delete);

        game.StartAgain();

        Assert.Equal(guest, game.Rest.UserId.CurrentValue);
    }

    [Fact]
    public void A_new_guest_comes_in_although_the_connection_dies_while_he_signs_in()
    {
        using var game = PlayedGame.Open();
        game.KillConnections(at: "accounts/create");

        game.SignIn();

        Assert.Equal(2, game.Network.Count("accounts/signIn"));
    }
}
