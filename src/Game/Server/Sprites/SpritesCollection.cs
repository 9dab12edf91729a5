using HoardQuest.Engine.Drawing;

namespace HoardQuest.Game.Server.Sprites;

/// <summary>The names under which the server knows the game's pictures: "card_old_lantern" is "card/old-lantern".</summary>
public sealed class SpritesCollection(PictureStore pictures)
{
    private Dictionary<string, PictureId>? _cachedSprites;

    public IReadOnlyDictionary<string, PictureId> Sprites => _cachedSprites ??= Collect();

    private Dictionary<string, PictureId> Collect()
    {
        Dictionary<string, PictureId> sprites = [];
        foreach (string name in pictures.Names)
        {
            // The server writes "collection" where the folder of the pictures is called "collections".
            sprites.TryAdd(name.Replace("collections/", "collection/", StringComparison.Ordinal).Replace('/', '_').Replace('-', '_'), name);
        }

        return sprites;
    }
}
