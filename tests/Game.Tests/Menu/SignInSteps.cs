/*
 * Holds the steps that the sign-in and sign-out tests share, all of them acting on a running
 * PlayedGame. Signing in goes through the menu, the greeting or a second game, and AwaitPerson
 * then waits until the profile is a Facebook one and clears the windows. Signing out ends with the
 * next guest's connect offer open, so a test can press the connect button straight after SignOut.
 * Steps that look for something in the scene expect the screens to be loaded already.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Menu.Drawer;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Settings;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.TutorialPages;
using R3;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.Menu;

/// <summary>The steps of a player on the way into an account and out of it.</summary>
internal static class SignInSteps
{
    /// <summary>
    /// Leaves out the page "riot" only. The array is one shared instance that tests assign to
    /// players' states, so its elements must not be changed.
    /// </summary>
    public static readonly CompletedTutorialPagesDataRecord[] AllButLast = [.. KnownPages.All.Where(static page => page.PageId != "riot")];

    /// <summary>
    /// Gives a newcomer a village of level 3 and 700,000 coins on top of what he has, which tells
    /// his game apart from a fresh one at level 0.
    /// </summary>
    public static void Settle(ServerPlayer player)
    {
        player.State.Village = VillageState.Empty(3);
        player.AddCoins(700_000);
    }

    /// <summary>
    /// Waits for a profile first, because it can be null while players change; the tuple lets tests
    /// compare a whole game in one assertion.
    /// </summary>
    public static (string Name, int Level, long Coins) Describe(PlayedGame game)
    {
        game.Until(() => game.Container.Resolve<IPlayerModel>().Profile.CurrentValue is not null);
        return (
            game.Container.Resolve<IPlayerModel>().Profile.CurrentValue!.Name,
            game.Container.Resolve<VillageModel>().Level,
            game.Coins);
    }

    public static void SignInFromMenu(PlayedGame game)
    {
        OpenMenu(game);
        AwaitPerson(game);
    }

    /// <summary>Gives the player's account a game of its own, in which all lessons but the last are learned.</summary>
    public static void PlayElsewhere(PlayedGame game)
    {
        // The second game is closed before the first goes on, so the account's game is already on
        // the server when this player signs in.
        using (var elsewhere = game.OpenAnother(new Browser()))
        {
            elsewhere.SignInFromTitle();
            elsewhere.Change(static player => player.State.TutorialPages = AllButLast);
        }

        game.Step();
    }

    /// <summary>
    /// Stops after the press and doesn't wait for the account; the caller decides what must follow.
    /// </summary>
    public static void SignInInGreeting(PlayedGame game)
    {
        game.StartAgain();
        game.SignIn();
        game.WaitFor<FacebookFreeSpinsConnectWindow>();
        game.Run(1);
        game.Press(Texts.AccountConnectButton);
    }

    /// <summary>Asked for one of two games, the player chooses the account's.</summary>
    public static void GoOnThere(PlayedGame game) => game.Click(game.WaitFor<GameChoiceWindow>().FindAll<Button>().ElementAt(1));

    public static void AwaitPerson(PlayedGame game)
    {
        game.Until(
            () => game.Container.Resolve<IPlayerModel>().Profile.CurrentValue is { UserType: UserType.Facebook },
            seconds: 120, what: "he is known");
        ClearTheWay(game);
    }

    public static bool HasFriends(PlayedGame game)
    {
        var menu = game.Stage.Find<MenuViewController>()!;
        // Toggle is itself the condition, so it is tried again until it returns true. The second
        // call below closes the menu, leaving the stage as it was found.
        game.Until(menu.Toggle, what: "the menu opens");
        bool hasFriends = menu.FindAll<MenuItemView>().Any(static item => item.Data.Text == Texts.MenuFriendsLabel);
        menu.Toggle();
        game.Run(1);
        return hasFriends;
    }

    public static void SignOut(PlayedGame game)
    {
        PressSignOut(game);
        game.Until(
            () => game.Container.Resolve<IPlayerModel>().Profile.CurrentValue is { UserType: UserType.Guest },
            seconds: 120, what: "he has left");
        game.Until(
            () =>
            {
                // The award window is closed inside the condition because it may come at any
                // moment of the wait and would keep the connect offer from becoming active.
                game.See<StartAwardWindow>()?.Close();
                return game.See<FacebookFreeSpinsConnectWindow>() is { IsActive: true };
            },
            seconds: 120,
            what: "the next one is asked for his own game");
    }

    public static void PressSignOut(PlayedGame game)
    {
        // Open windows are closed and given half a second to go, so that the presses below meet
        // the settings window.
        game.Container.Resolve<IWindowManager>().CloseAll();
        game.Run(0.5);
        game.Container.Resolve<IWindowManager>().Show(new SettingsWindow());
        game.Press(Texts.SettingsSignOut);
        game.Press(Texts.SettingsSignOut); // yes, really
    }

    /// <summary>Waits until everything is loaded, and closes the offers that come then.</summary>
    public static void ClearTheWay(PlayedGame game)
    {
        var windows = game.Container.Resolve<IWindowManager>();
        game.Until(() => windows.GetWindow(nameof(WaitBlockerWindow)) is null, seconds: 120, what: "everything is loaded");
        // Offers come only after loading, so without these seconds the list of windows could be
        // empty too early and the wait below would end at once.
        game.Run(3);
        game.Until(
            () =>
            {
                // Runs again at each check and closes only active windows; one that is still
                // opening or closing is left for a later check. The wait ends when the list is
                // empty, so windows that open after others have closed are dealt with as well.
                Array.ForEach(windows.GetWindows(), static window => _ = window is { IsActive: true } && window.Close());
                return windows.GetWindows().Length == 0;
            },
            what: "nothing is in the way");
    }

    /// <summary>
    /// Opens the menu and presses its Facebook entry, which starts signing in; waiting for the
    /// result is left to the caller.
    /// </summary>
    public static void OpenMenu(PlayedGame game)
    {
        var menu = game.Stage.Find<MenuViewController>()!;
        game.Click(menu.Find<Button>()!);
        game.Run(0.5);
        game.Click(menu.Find<FacebookMenuItemView>()!);
    }
}
