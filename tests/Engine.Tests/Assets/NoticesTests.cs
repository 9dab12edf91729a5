/*
 * Checks the text that Notices writes about the makers of published files, using a temporary
 * folder of made-up packages. Package lays out one package and returns the path of its published
 * file, and Write puts a single file on the disk. The test hands the collected paths to Notices
 * twice: while a licence is missing, and again after it was supplied by hand.
 */
using HoardQuest.AssetBuilder;

namespace HoardQuest.Engine.Tests.Assets;

public sealed class NoticesTests : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("hoard-notices-").FullName;

    public void Dispose() => Directory.Delete(_root, recursive: true);

    [Fact]
    public void Everyone_whose_work_is_published_is_named_with_his_licence()
    {
        // The cases are a file of no package, a licence given as an expression, one given as a
        // file, and none at all. The packages stand in another order than the chapters expected
        // below.
        string[] published =
        [
            Write("game/Game.dll", ""),
            Package(
                "Reels",
                """<copyright>© Ann &amp; Ben</copyright><license type="expression">Unlicense OR MIT</license>""",
                "lib/net10.0/Reels.dll"),
            Package("Horns", """<license type="file">LICENSE</license>""", "runtimes/linux/horns.so"),
            Package("Letters", "", "fonts/Letters.ttf"),
        ];
        Write("packages/horns/1.2.0/LICENSE", "Blow them as you like.");
        // It lies above the published files but has no .nupkg.metadata beside it, so it must not
        // be taken for their package.
        Write("Neighbour.nuspec", "Somebody who makes a package has put our folder into his.");
        var notices = new Notices(Path.Combine(_root, "licences"));

        var fault = Assert.Throws<AssetException>(() => notices.Write(published));
        Assert.Equal("Letters.txt", Path.GetFileName(fault.File));

        Write("licences/Letters.txt", "Write with them.");
        // What stands before the first separator is left out of the comparison below.
        string[] chapters = notices.Write(published).Split($"\n{new string('=', 80)}\n\n");
        Assert.Equal(
            [
                "Horns 1.2.0\nHorns' makers\n\nBlow them as you like.\n",
                "Letters 1.2.0\nLetters' makers\n\nWrite with them.\n",
                "Reels 1.2.0\n© Ann & Ben\nUnlicense OR MIT\n",
            ],
            chapters[1..]);
    }

    private string Package(string id, string terms, string file)
    {
        string folder = $"packages/{id.ToLowerInvariant()}/1.2.0";
        Write($"{folder}/{id}.nuspec", $"""
            <package xmlns="http://schemas.microsoft.com/packaging/2013/05/nuspec.xsd">
              <metadata><id>{id}</id><version>1.2.0</version><authors>{id}' makers</authors>{terms}</metadata>
            </package>
            """);
        Write($"{folder}/.nupkg.metadata", "{}");
        return Write($"{folder}/{file}", "");
    }

    private string Write(string file, string content)
    {
        string path = Path.Combine(_root, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, content);
        return path;
    }
}
