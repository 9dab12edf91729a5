using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App;

string data = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "HoardQuest");
using var window = new GameWindow("Hoard Quest", data, systems => systems.Stage.Permanent.Add(new LoginBackdrop()).ShowLogo());
window.Run();
