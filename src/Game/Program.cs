using HoardQuest.Backend;
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App;
using HoardQuest.Game.Server;

string data = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "HoardQuest");
await using var server = new LocalServer(new ServerOptions { DataFolder = data });
using var window = new GameWindow("Hoard Quest", data, systems => GameStart.Show(systems, async () => ServerSettings.At(await server.Start())), "login", "common", "fx");
window.Run();
