using System.Text.Json;

namespace HoardQuest.Game.Server.Cloud;

/// <summary>A callback for the changes of a document.</summary>
internal sealed class CloudListener(string path, Action<JsonElement> changed)
{
    public string Path => path;

    public Action<JsonElement> Changed => changed;

    /// <summary>Whether the callback has received the document's present state.</summary>
    public bool HasHeard { get; set; }

    /// <summary>Tells the game loop that a response is awaited, until the present state has arrived.</summary>
    public IDisposable? FirstWord { get; set; }
}
