namespace HoardQuest.Game.Content;

/// <summary>Nobody has said where an atlas is.</summary>
public sealed class MissingAddressablesSpriteAtlasException(string? uid, object caller, string spriteAtlasName)
    : Exception($"[UID: {uid}][{caller.GetType().FullName}] Required sprite atlas \"{spriteAtlasName}\" has NOT been found!");
