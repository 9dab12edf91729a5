using System.Text.Json.Nodes;

namespace HoardQuest.Backend.Tests.Tuning;

/// <summary>The shipped amounts in a folder of their own, to be changed as an operator would.</summary>
internal sealed class ChangedTuning : IDisposable
{
    public ChangedTuning()
    {
        foreach (string file in Directory.GetFiles(new ServerOptions { DataFolder = "" }.TuningFolder))
        {
            File.Copy(file, Path.Combine(Folder, Path.GetFileName(file)));
        }
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("hoardquest-").FullName;

    /// <summary>Puts JSON in the place of an entry, such as "events/schedule/0"; null takes the entry out.</summary>
    public void Change(string file, string place, string? value)
    {
        string path = Path.Combine(Folder, file + ".json");
        var root = JsonNode.Parse(File.ReadAllText(path))!;
        string[] steps = place.Split('/');
        var parent = steps[..^1].Aggregate(root, (node, step) => node is JsonArray list ? list[int.Parse(step)]! : node[step]!);
        Change(parent, steps[^1], value);
        File.WriteAllText(path, root.ToJsonString());
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);

    private static void Change(JsonNode parent, string step, string? value)
    {
        if (parent is JsonArray list)
        {
            list.RemoveAt(int.Parse(step));
            if (value is not null)
            {
                list.Insert(int.Parse(step), JsonNode.Parse(value));
            }
        }
        else if (value is null)
        {
            parent.AsObject().Remove(step);
        }
        else
        {
            parent[step] = JsonNode.Parse(value);
        }
    }
}
