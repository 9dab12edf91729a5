using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Slot;
using R3;

namespace HoardQuest.Game.Tests.Playing;

/// <summary>What a player's hands do: find the way in, wait for what is wanted, and press it.</summary>
internal static class Hands
{
    /// <summary>How many seconds the player waits for something to appear.</summary>
    private const double Patience = 120;

    /// <summary>The same where pictures are drawn: they load in real time, while the game's clock runs much faster.</summary>
    private const double PatienceWithPictures = 900;

    /// <summary>Begins the game as a guest, takes the gifts, and stands at the slot machine.</summary>
    public static void Enter(this PlayedGame game)
    {
        game.SignIn();
        game.TakeGifts();
    }

    /// <summary>Begins the game as a guest, and waits until its screens are up.</summary>
    public static void SignIn(this PlayedGame game)
    {
        game.PressStart();
        game.AwaitScreens();
    }

    public static void PressStart(this PlayedGame game) => game.PressWhenOpen(game.Stage.Permanent.Find<LoginScreen>()!.Guest);

    /// <summary>Signs in on the title as the person whom the browser names, and waits until the screens are up.</summary>
    public static void SignInFromTitle(this PlayedGame game)
    {
        game.PressWhenOpen(game.Stage.Permanent.Find<LoginScreen>()!.Facebook);
        game.AwaitScreens();
    }

    public static void AwaitScreens(this PlayedGame game) =>
        game.Until(() => game.Stage.Scene is MainScene { Ready.CurrentValue: true }, PatienceWithPictures, "the screens are up");

    /// <summary>Signs in as the person whom the browser names, and finds this person's friends.</summary>
    public static void FindFriends(this PlayedGame game)
    {
        // If a test plays several games, the thread belongs to the one that stepped last.
        game.Step();
        var accounts = game.Container.Resolve<IAccountManager>();
        game.Await(accounts.Login(LoginType.Facebook));
        game.Await(accounts.GetFriends());
        game.Run(1);
    }

    /// <summary>Takes what waits for the player, until nothing more stands in the way of the game.</summary>
    public static void TakeGifts(this PlayedGame game)
    {
        bool isGreeted = false;
        using var greeting = game.Container.Resolve<GlobalEventsModel>().OnStartupWindowsShowed.Subscribe(_ => isGreeted = true);
        game.Until(
            () =>
            {
                game.Run(0.1);
                if (!isGreeted)
                {
                    game.CloseWindows();
                }

                return isGreeted;
            },
            what: "the player is greeted");
        game.Run(0.5);
    }

    /// <summary>Spins with the player's last energy, and wins nothing.</summary>
    public static void SpendLastEnergy(this PlayedGame game)
    {
        game.Change(static player => player.TakeEnergy(player.Energy - 1));
        game.Run(1);
        game.Alter("guest/random", """{"slotMachineTurn":{"leftTarget":0,"middleTarget":1,"rightTarget":2,"coins":0,"energy":0}}""");
        game.Click(game.See<SlotGameView>()!.SpinButtonViewController);
    }

    /// <summary>The first node of this kind that the player can see. If a tag is given, the node must have it.</summary>
    public static T? See<T>(this PlayedGame game, string? tag = null)
        where T : Node => game.Stage.FindAll<T>(tag).FirstOrDefault(static node => node.IsOn);

    /// <summary>Waits for a node, or for a window that has come in.</summary>
    public static T WaitFor<T>(this PlayedGame game, string? tag = null)
        where T : Node
    {
        game.Until(() => game.See<T>(tag) is { } node and not IWindow { IsActive: false }, Patience, $"{tag} {typeof(T).Name} is there");
        return game.See<T>(tag)!;
    }

    /// <summary>Waits for a node and presses it, or the first button inside it, such as a window's.</summary>
    public static void Press<T>(this PlayedGame game, string? tag = null)
        where T : Node
    {
        Node node = game.WaitFor<T>(tag);
        game.Run(1);
        game.Click(node as Button ?? node.FindAll<Button>().FirstOrDefault(CanBePressed) ?? node);
    }

    /// <summary>Waits for a button with this caption and presses it.</summary>
    public static void Press(this PlayedGame game, TextKey caption)
    {
        game.Until(() => Find() is not null, Patience, $"{caption} is there");
        game.Run(0.5);
        game.Click(Find()!);

        Button? Find() => game.Stage.FindAll<Button>().FirstOrDefault(button => CanBePressed(button) && button.Caption?.Key == caption);
    }

    private static bool CanBePressed(Button button) => button is { IsOn: true, Interactable: true };

    private static void PressWhenOpen(this PlayedGame game, Button wayIn)
    {
        game.Until(() => wayIn is { IsOn: true, Parent.Scale: 1 }, PatienceWithPictures, "the way in is open");
        game.Click(wayIn);
    }

    private static void CloseWindows(this PlayedGame game)
    {
        foreach (var window in game.Container.Resolve<IWindowManager>().GetWindows().Where(static window => window.IsActive))
        {
            if (window is StartAwardWindow gift)
            {
                game.Click(gift.Find<Button>()!);
            }
            else
            {
                window.Close();
            }
        }
    }
}
