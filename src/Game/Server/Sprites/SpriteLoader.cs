/*
 * Turns a name, an address or a face's number into the id of a picture. Names are looked up among
 * the game's own pictures, while the rest goes through Load, which downloads with WebPictures or
 * falls back to what its caller chose: a guest's face or none. Failed downloads are logged and end
 * in that fallback, not in an exception.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Server.Sprites;

/// <summary>Does the work of finding pictures, anew each time.</summary>
public sealed class SpriteLoader(
    SpritesCollection spritesCollection, Lazy<GuestProfileSettings> guestProfileSettings, PictureStore pictures, WebPictures web, Log log)
    : ISpriteLoader
{
    /// <summary>
    /// The server's spelling goes first, then the store's own: "card_old_lantern" is found in the
    /// collection, "card/old-lantern" in the store.
    /// </summary>
    public Task<PictureId?> LoadByName(string path) => Task.FromResult(
        spritesCollection.Sprites.TryGetValue(path, out var named) ? named
        : pictures.TryGet(path, out _) ? new PictureId(path)
        : (PictureId?)null);

    public Task<PictureId?> ConvertUriToSpriteAsync(string url) => ConvertUriToSpriteAsync(url, guestProfileSettings.Value);

    public Task<PictureId?> ConvertUriToSpriteAsync(string url, GuestProfileSettings settings)
    {
        var face = Load(url, () => settings.Find(url));
        if (face.IsCompleted)
        {
            return face;
        }

        // The picture may never come, and nobody waits for it.
        pictures.StandIn(url, GuestProfileSettings.Unknown);
        // The address serves as the id at once, because WebPictures adds the finished picture
        // under the same address.
        return Task.FromResult<PictureId?>(url);
    }

    public Task<PictureId?> ConvertUriToSpriteAsyncNullOnError(string url) => Load(url, static () => null);

    private async Task<PictureId?> Load(string url, Func<PictureId?> onError)
    {
        // A face's number such as "7" contains no "http", so the fallback is given without any
        // wait and the task is complete when the caller looks at it.
        if (!url.Contains("http", StringComparison.Ordinal))
        {
            return onError();
        }

        try
        {
            return await web.Load(url);
        }
        catch (Exception problem) when (problem is HttpRequestException or OperationCanceledException)
        {
            log.Error($"Error while loading avatar {url}");
        }
        catch (Exception)
        {
            log.Error($"Something went wrong with avatar {url}");
        }

        return onError();
    }
}
