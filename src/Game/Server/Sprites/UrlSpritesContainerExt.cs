using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Server.Sprites;

/// <summary>Shows the unknown face until the right one is there.</summary>
public static class UrlSpritesContainerExt
{
    public static Task LoadSpriteInto(this ISpriteLoader loader, Picture image, string url) =>
        Show(image, loader.ConvertUriToSpriteAsync(url));

    /// <summary>Shows one of the known faces, picked at random.</summary>
    public static Task LoadSpriteInto(this UrlSpritesContainer container, Picture image) => Show(image, container.GetRandomSprite());

    private static async Task Show(Picture image, Task<PictureId?>? face)
    {
        image.Id = GuestProfileSettings.Unknown;
        if (face is not null && await face is { } found && image.Exists)
        {
            image.Id = found;
        }
    }
}
