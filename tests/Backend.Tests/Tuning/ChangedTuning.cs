/*
 * Copies the shipped tuning files to a temporary folder, where a test can break or shorten them
 * without touching the shipped ones. Each Change reads one file, edits its JSON tree and writes it
 * back at once, so changes add up until Restore copies the files again. The owner must dispose of
 * the object to delete the folder.
 */
using System.Text.Json.Nodes;

namespace HoardQuest.Backend.Tests.Tuning;

/// <summary>The shipped amounts in a folder of their own, to be changed as an operator would.</summary>
internal sealed class ChangedTuning : IDisposable
{
    /// <summary>
    /// The folder exists by now, because property initializers run before the constructor's body.
    /// </summary>
    public ChangedTuning() => Restore();

    public string Folder { get; } = Directory.CreateTempSubdirectory("hoardquest-").FullName;

    /// <summary>Puts JSON in the place of an entry, such as "events/schedule/0"; null takes the entry out.</summary>
    public void Change(string file, string place, string? value)
    {
        string path = Path.Combine(Folder, file + ".json");
        var root = JsonNode.Parse(File.ReadAllText(path))!;
        string[] steps = place.Split('/');
        // Walks to the entry's parent, reading a step as an index in a list and as a name
        // elsewhere. For "events/schedule/0" it stops at the schedule list and leaves "0" for the
        // edit.
        var parent = steps[..^1].Aggregate(root, (node, step) => node is JsonArray list ? list[int.Parse(step)]! : node[step]!);
        Change(parent, steps[^1], value);
        File.WriteAllText(path, root.ToJsonString());
    }

    /// <summary>Takes out the last village, with all that goes by villages.</summary>
    public void TakeOutLastVillage()
    {
        // City 17 becomes the last one, so it may no longer unlock city 18, which goes below.
        Change("campaign", "cities/17/unlockCities", "[]");
        foreach (string entry in (string[])
            [
                "server/villages/19", "village/levelSettings/19", "wheel/levelSectorsSettings/19",
                "marathons/ShortMarathon/Levels/19", "marathons/LongMarathon/Levels/19",
                "dynamicIapSettings/shopSettings/chests/19", "dynamicIapSettings/shopSettings/coins/19",
                "dynamicIapSettings/shopSettings/energy/19", "dynamicIapSettings/shopSettings/food/19",
                "dynamicIapSettings/shopSettings/experience/19", "campaign/cities/18", "server/campaign/cityQuads/18",
            ])
        {
            string file = entry[..entry.IndexOf('/')];
            Change(file, entry[(file.Length + 1)..], null);
        }
    }

    /// <summary>Brings the shipped amounts back.</summary>
    public void Restore()
    {
        foreach (string file in Directory.GetFiles(new ServerOptions { DataFolder = "" }.TuningFolder))
        {
            File.Copy(file, Path.Combine(Folder, Path.GetFileName(file)), overwrite: true);
        }
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);

    private static void Change(JsonNode parent, string step, string? value)
    {
        if (parent is JsonArray list)
        {
            // A list entry is removed first and the new one inserted at the same index, so the
            // later entries keep their places. The text "null" puts a JSON null there, while a
            // null reference only removes.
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
