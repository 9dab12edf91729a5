namespace HoardQuest.Game.Content;

/// <summary>An atlas is needed, but nobody has registered where it is.</summary>
public sealed class MissingAddressablesSpriteAtlasException(string? uid, object caller, string spriteAtlasName)
    : Exception($"[UID: {uid}][{caller.GetType().FullName}] Required sprite atlas \"{spriteAtlasName}\" has NOT been found!");
