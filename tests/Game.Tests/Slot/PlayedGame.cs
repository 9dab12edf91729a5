using HoardQuest.Backend;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.Tests.Slot;

/// <summary>A new player at the slot machine, with a game server of his own.</summary>
internal static class PlayedGame
{
    public static async Task Play(Action<HeadlessGame> play)
    {
        string folder = Directory.CreateTempSubdirectory("hoardquest-").FullName;
        await using (GameServer server = await GameServer.Start(new ServerOptions { DataFolder = folder, Random = new Random(1) }))
        {
            using HeadlessGame game = new(new Surroundings { Now = DateTimeOffset.UtcNow });
            LoginScreen screen = GameStart.Show(game.Systems, () => Task.FromResult(ServerSettings.At(server.Address.ToString())));
            game.Run(1);
            game.Click(screen.Find<Button>()!);
            game.Until(() => game.Stage.Scene is MainScene, what: "the slot machine is there");
            game.Run(1);
            play(game);
        }

        Directory.Delete(folder, recursive: true);
    }
}
