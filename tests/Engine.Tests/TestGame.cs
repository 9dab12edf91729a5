/*
 * Makes headless games for the tests, with a content folder whose art and sounds subfolders get no
 * files here.
 */
using HoardQuest.Engine.Hosting;

namespace HoardQuest.Engine.Tests;

/// <summary>A game without pictures and sounds of its own.</summary>
internal static class TestGame
{
    private static readonly string EmptyContent = MakeContent();

    /// <summary>
    /// A ContentFolder set by the caller is replaced, in a copy of the surroundings.
    /// </summary>
    public static HeadlessGame Create(Surroundings? around = null) =>
        new((around ?? new Surroundings()) with { ContentFolder = EmptyContent });

    private static string MakeContent()
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "content");
        Directory.CreateDirectory(Path.Combine(folder, "art"));
        Directory.CreateDirectory(Path.Combine(folder, "sounds"));
        return folder;
    }
}
