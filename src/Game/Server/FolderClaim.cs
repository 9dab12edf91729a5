using HoardQuest.Backend.Storage;

namespace HoardQuest.Game.Server;

/// <summary>
/// Keeps a second game out of the player's folder, since two would overwrite each other's sign-in. Only a game that plays on another
/// server needs this: the game's own server locks the folder itself.
/// </summary>
public sealed class FolderClaim(string folder) : IDisposable
{
    private FileStream? _file;

    /// <summary>Claims the folder, unless this game has done so already.</summary>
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
