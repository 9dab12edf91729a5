using HoardQuest.Backend;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using Microsoft.Xna.Framework.Graphics;
using R3;

namespace HoardQuest.Game.Tests.Slot;

/// <summary>A new player at the slot machine, with a game server of his own.</summary>
internal static class PlayedGame
{
    /// <param name="play">What the player does.</param>
    /// <param name="createDevice">What to draw with, made on the thread that plays.</param>
    /// <param name="isForDevelopers">Whether the server answers the aids of development builds.</param>
    public static async Task Play(Action<HeadlessGame> play, Func<GraphicsDevice>? createDevice = null, bool isForDevelopers = false)
    {
        string folder = Directory.CreateTempSubdirectory("hoardquest-").FullName;
        await using (GameServer server = await GameServer.Start(new ServerOptions { DataFolder = folder, Random = new Random(1), IsForDevelopers = isForDevelopers }))
        {
            using HeadlessGame game = new(new Surroundings { Now = DateTimeOffset.UtcNow, Device = createDevice?.Invoke() });
            GameStart.Show(game.Systems, () => Task.FromResult(ServerSettings.At(server.Address.ToString())));
            game.SignIn();
            game.TakeGifts();
            play(game);
        }

        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Begins the game, and waits until its screens are up.</summary>
    public static void SignIn(this HeadlessGame game)
    {
        game.PressStart();
        game.AwaitScreens();
    }

    public static void PressStart(this HeadlessGame game)
    {
        var login = game.Stage.Permanent.Find<LoginScreen>()!;
        game.Until(() => login.Guest is { IsOn: true, Parent.Scale: 1 }, what: "the way in is open");
        game.Click(login.Guest);
    }

    public static void AwaitScreens(this HeadlessGame game) =>
        game.Until(() => game.Stage.Scene is MainScene { Ready.CurrentValue: true }, what: "the screens are up");

    /// <summary>Takes what waits for the player, until nothing more stands between him and the game.</summary>
    public static void TakeGifts(this HeadlessGame game)
    {
        bool isGreeted = false;
        using var greeting = game.Container.Resolve<GlobalEventsModel>().OnStartupWindowsShowed.Subscribe(_ => isGreeted = true);
        game.Until(
            () =>
            {
                game.Run(0.1);
                game.CloseWindows();
                return isGreeted;
            },
            what: "the player is greeted");
        game.Run(0.5);
    }

    private static void CloseWindows(this HeadlessGame game)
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
