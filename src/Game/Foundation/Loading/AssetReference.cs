namespace HoardQuest.Game.Foundation.Loading;

/// <summary>Names a piece of content that is fetched before it is needed.</summary>
public sealed record AssetReference(string RuntimeKey)
{
    public override string ToString() => RuntimeKey;
}

/// <summary>The name by which an atlas is asked for, and its reference.</summary>
public sealed record StringAssetReferencePair(string Name, AssetReference Reference)
{
    public StringAssetReferencePair(string atlas)
        : this(atlas, new AssetReference(atlas))
    {
    }
}

/// <summary>An atlas whose pictures can be drawn.</summary>
public sealed record SpriteAtlas(string Name);
