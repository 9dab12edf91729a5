using HoardQuest.Backend.Storage;

namespace HoardQuest.Game.Server;

/// <summary>
/// Keeps a second game out of the player's folder while there is no server of its own to do so.
/// Both would write down who he is, each something else.
/// </summary>
public sealed class FolderClaim(string folder) : IDisposable
{
    private FileStream? _file;

    /// <summary>Takes the folder, if it wasn't.</summary>
    /// <exception cref="FolderInUseException">Another game plays there.</exception>
    public void Take()
    {
        Directory.CreateDirectory(folder);
        string path = Path.Combine(folder, "game.lock");
        try
        {
            _file ??= new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException problem) when (File.Exists(path))
        {
            throw new FolderInUseException(folder, problem);
        }
    }

    public void Dispose() => _file?.Dispose();
}
