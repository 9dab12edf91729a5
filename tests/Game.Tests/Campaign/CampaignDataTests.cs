/*
 * Checks when the way to the campaign map gets its badge, and what the player hears if the chests
 * can't be fetched. CampaignDataService asks the server again and again while the game is in
 * sight, so the tests change an answer or the model and run the game long enough for the next
 * round.
 */
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Tests.Campaign;

public sealed class CampaignDataTests : IDisposable
{
    private readonly PlayedGame _started = PlayedGame.Open();

    public void Dispose() => _started.Dispose();

    [Theory]
    [InlineData("""{"TaxesCanBeTaken":true}""", true)]
    [InlineData("""{"RebelAlreadyGenerated":true}""", true)]
    [InlineData("""{"VillageBuilt":true}""", true)]
    [InlineData("""{"TaxesCanBeGenerated":true}""", false)]
    public void The_way_to_the_map_is_marked_for_what_the_settings_count(string news, bool isMarked)
    {
        _started.SignIn();
        var campaign = _started.Container.Resolve<CampaignDataService>();
        Assert.False(campaign.BadgeIsShowed.CurrentValue);

        // Altered only after the sign-in and the first check, so the mark can come only from a
        // later round of asking.
        _started.Alter("campaign/ReadyToBadge", news);
        _started.Run(6);

        Assert.Equal(isMarked, campaign.BadgeIsShowed.CurrentValue);
    }

    [Theory]
    [InlineData(CityState.Enemy, false)]
    [InlineData(CityState.Player, true)]
    public void A_chest_beside_a_city_of_the_player_is_worth_the_way(CityState state, bool isMarked)
    {
        _started.SignIn();
        _started.Container.Resolve<CampaignModel>().UpdateCities([new CityModel(0, state)]);
        _started.Run(70);

        Assert.Equal(isMarked, _started.Container.Resolve<CampaignDataService>().BadgeIsShowed.CurrentValue);
    }

    [Fact]
    public void The_player_is_told_if_the_chests_cant_be_had_when_the_main_screen_opens()
    {
        // Refused before signing in, because the call is made while the main screen opens.
        _started.RefuseCalls("getCampaignChests");
        _started.SignIn();

        _started.WaitFor<ServerErrorWindow>();
    }

    [Fact]
    public void Nobody_asks_while_the_game_is_out_of_sight()
    {
        _started.SignIn();
        _started.Run(1);
        int before = Count();

        _started.Window.Minimise();
        // Thirty seconds without a request mean something only because six are enough for one
        // after the window is restored.
        _started.Run(30);
        Assert.Equal(before, Count());

        _started.Window.Restore();
        _started.Run(6);
        Assert.True(Count() > before);

        int Count() => _started.Network.Count("ReadyToBadge");
    }
}
