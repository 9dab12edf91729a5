using HoardQuest.Backend.Players;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Menu.Drawer;
using HoardQuest.Game.Player;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.Menu;

/// <summary>A player who keeps his game in an account, takes it elsewhere, and meets his friends.</summary>
public sealed class SignInTests
{
    [Fact]
    public void His_game_comes_along_and_waits_for_him_on_every_computer() => PlayedGame.Play(
        game =>
        {
            long coins = game.Coins + 500_000, energy = game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue;
            SignInFromMenu(game);
            Assert.Equal(("Ann", 3, coins), Describe(game));
            Assert.Equal(energy + 25, game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue);
            Assert.Equal(coins, game.BookedCoins);

            using (var elsewhere = game.OpenAnother(new Browser()))
            {
                SignInFromTitle(elsewhere);
                Assert.Equal(("Ann", 3, coins), Describe(elsewhere));
            }

            game.StartAgain();
            game.AwaitScreens();
            Assert.Equal(("Ann", 3, coins), Describe(game));
            Assert.DoesNotContain(game.Game.Systems.Log.Recent, static line => line.Text.Contains("Ann", StringComparison.Ordinal));
        },
        newcomer: Settle,
        browser: new Browser());

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_has_two_games_chooses(bool goesOnThere) => PlayedGame.Play(
        game =>
        {
            using (var elsewhere = game.OpenAnother(new Browser()))
            {
                SignInFromTitle(elsewhere);
            }

            game.Step();
            var guest = Describe(game);
            OpenMenu(game);
            var window = game.WaitFor<GameChoiceWindow>();
            game.Run(0.5);
            game.Click(window.FindAll<Button>().ElementAt(goesOnThere ? 1 : 0));
            game.Until(() => game.Container.Resolve<IWindowManager>().GetWindows().Length == 0, seconds: 120, what: "one game goes on");
            game.Run(1);

            Assert.Equal(goesOnThere ? ("Ann", 0, 250_000) : guest, Describe(game));
            Assert.NotNull(game.Spin(SlotType.Defence));
        },
        newcomer: Settle,
        browser: new Browser());

    private static void Settle(ServerPlayer player)
    {
        player.State.Village = VillageState.Empty(3);
        player.AddCoins(700_000);
    }

    private static (string Name, int Level, long Coins) Describe(PlayedGame game)
    {
        game.Until(() => game.Container.Resolve<IPlayerModel>().Profile.CurrentValue is not null);
        return (game.Container.Resolve<IPlayerModel>().Profile.CurrentValue!.Name, game.Container.Resolve<VillageModel>().Level, game.Coins);
    }

    private static void SignInFromTitle(PlayedGame game)
    {
        var login = game.Stage.Permanent.Find<LoginScreen>()!;
        game.Until(() => login.Facebook is { IsOn: true, Parent.Scale: 1 }, what: "the way in is open");
        game.Click(login.Facebook);
        game.AwaitScreens();
    }

    private static void SignInFromMenu(PlayedGame game)
    {
        OpenMenu(game);
        game.Until(() => game.Container.Resolve<IPlayerModel>().Profile.CurrentValue is { UserType: UserType.Facebook }, seconds: 120, what: "he is known");
        game.Until(() => game.Container.Resolve<IWindowManager>().GetWindows().Length == 0);
    }

    private static void OpenMenu(PlayedGame game)
    {
        var menu = game.Stage.Find<MenuViewController>()!;
        game.Click(menu.Find<Button>()!);
        game.Run(0.5);
        game.Click(menu.Find<FacebookMenuItemView>()!);
    }
}
