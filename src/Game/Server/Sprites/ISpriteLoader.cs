using HoardQuest.Engine.Drawing;

namespace HoardQuest.Game.Server.Sprites;

/// <summary>Finds pictures that the server names: by a name, by an address in the web, or by the number of a face.</summary>
public interface ISpriteLoader
{
    /// <summary>Gives none if there is no picture of this name.</summary>
    Task<PictureId?> LoadByName(string path);

    /// <summary>
    /// The face at this address, without waiting for it. The unknown face is shown until it has arrived, or if it can't be had.
    /// </summary>
    Task<PictureId?> ConvertUriToSpriteAsync(string url);

    /// <summary>The picture at this address, or none.</summary>
    Task<PictureId?> ConvertUriToSpriteAsyncNullOnError(string url);

    Task<PictureId?> ConvertUriToSpriteAsync(string url, GuestProfileSettings settings);
}
