using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Server.Sprites;

namespace HoardQuest.Gallery;

/// <summary>The people of the scenes. Each has the same face in every scene.</summary>
internal static class Cast
{
    private static readonly Dictionary<string, int> Faces = new()
    {
        ["Ada"] = 3,
        ["Guest4711"] = 0,
        ["Kaito"] = 8,
        ["Lorenzo"] = 4,
        ["Marina"] = 0,
        ["Maximilian"] = 9,
        ["Mirabel"] = 5,
        ["Noor"] = 5,
        ["Odette"] = 3,
        ["Tobias"] = 7,
        ["Tomasz"] = 2,
        ["Wilhelmina"] = 6,
        ["Ян"] = 1,
    };

    /// <summary>The number that the server knows a face by.</summary>
    public static string FaceOf(string name) => $"{Faces[name]}";

    public static PictureId PictureOf(string name) => new($"avatar/{FaceOf(name)}");

    /// <summary>Lets the game know them all, as it does once it has read the ranking.</summary>
    public static void Introduce(Container container)
    {
        foreach (string name in Faces.Keys)
        {
            container.Resolve<UrlSpritesContainer>().ConvertUriToSpriteAsync(FaceOf(name));
        }
    }
}
