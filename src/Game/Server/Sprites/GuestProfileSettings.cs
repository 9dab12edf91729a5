using System.Globalization;
using HoardQuest.Engine.Drawing;

namespace HoardQuest.Game.Server.Sprites;

/// <summary>The faces that a guest can choose from, by number.</summary>
public sealed class GuestProfileSettings(PictureStore pictures)
{
    private const string Folder = "avatar/";

    /// <summary>Shown where a player has no face, or one that this game doesn't know.</summary>
    public static readonly PictureId Unknown = new(Folder + "unknown");

    public IReadOnlyList<PictureId> Avatars { get; } =
        [.. Enumerable.Range(0, int.MaxValue).Select(PictureOf).TakeWhile(id => pictures.TryGet(id, out _))];

    /// <summary>The face that a player's record names by number.</summary>
    public PictureId Find(string? avatarUrl) =>
        int.TryParse(avatarUrl, NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number < Avatars.Count
            ? Avatars[number]
            : Unknown;

    private static PictureId PictureOf(int number) => new(string.Create(CultureInfo.InvariantCulture, $"{Folder}{number}"));
}
