using System.Text.Json;

namespace HoardQuest.Game.Server.Cloud;

/// <summary>Somebody who wants to hear of a document's changes.</summary>
internal sealed class CloudListener(string path, Action<JsonElement> changed)
{
    public string Path => path;

    public Action<JsonElement> Changed => changed;

    /// <summary>Whether he has heard how the document is now.</summary>
    public bool HasHeard { get; set; }

    /// <summary>Runs until the present state has arrived, as for any answer.</summary>
    public IDisposable? FirstWord { get; set; }
}
