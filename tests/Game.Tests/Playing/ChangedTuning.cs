using System.Text.Json.Nodes;
using HoardQuest.Backend;

namespace HoardQuest.Game.Tests.Playing;

/// <summary>The amounts that servers play with, but for what a test needs otherwise.</summary>
internal sealed class ChangedTuning : IDisposable
{
    public ChangedTuning()
    {
        foreach (string file in Directory.GetFiles(new ServerOptions { DataFolder = "" }.TuningFolder))
        {
            File.Copy(file, Path.Combine(Folder, Path.GetFileName(file)));
        }
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("hoardquest-tuning-").FullName;

    /// <param name="name">The file, without its ending.</param>
    /// <param name="change">What is changed in it.</param>
    public ChangedTuning Change(string name, Action<JsonNode> change)
    {
        string file = Path.Combine(Folder, $"{name}.json");
        var json = JsonNode.Parse(File.ReadAllText(file))!;
        change(json);
        File.WriteAllText(file, json.ToJsonString());
        return this;
    }

    /// <summary>One event runs for everybody, from now on and for so long.</summary>
    public ChangedTuning Run(string gameEvent, DateTimeOffset now, TimeSpan duration)
    {
        string time = duration.ToString(@"d\:hh\:mm\:ss", null);
        Change("server", json => json["events"]!["schedule"] = new JsonArray(new JsonObject
        {
            ["event"] = gameEvent, ["trigger"] = "BarbarianTime", ["fromLevel"] = 0,
        }));
        Change("events", json => Find(json["gameEvents"]!, gameEvent)["LifeTime"] = time);
        return Change("triggers", json =>
        {
            var trigger = Find(json["timeTriggers"]!, "BarbarianTime");
            (trigger["InitialTime"], trigger["Intervals"]) = (now.UtcDateTime, new JsonArray(time, "365:00:00:00"));
        });
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);

    private static JsonNode Find(JsonNode list, string id) => list.AsArray().First(entry => (string?)entry!["Id"] == id)!;
}
