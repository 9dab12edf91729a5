namespace HoardQuest.Game.Content;

/// <summary>Content that somebody needed could not be loaded.</summary>
public sealed class FailedToLoadAddressablesException(string? uid, object caller, string assetReferenceName)
    : Exception($"[UID: {uid}][{caller.GetType().FullName}] Failed to load \"{assetReferenceName}\"!");

/// <summary>Nobody has said where an atlas is.</summary>
public sealed class MissingAddressablesSpriteAtlasException(string? uid, object caller, string spriteAtlasName)
    : Exception($"[UID: {uid}][{caller.GetType().FullName}] Required sprite atlas \"{spriteAtlasName}\" has NOT been found!");
