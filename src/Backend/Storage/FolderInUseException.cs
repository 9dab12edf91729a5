namespace HoardQuest.Backend.Storage;

/// <summary>Another game server keeps its data in this folder at the moment.</summary>
public sealed class FolderInUseException(string folder, Exception cause)
    : IOException($"Another game server is using the data folder '{folder}'.", cause);
