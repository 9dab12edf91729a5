/*
 * Sets up source files for pictures, figures, sounds and texts in a temporary folder and runs the
 * asset builder on them. The constructor writes a set meant to build without faults, which tests
 * then alter with Write and Delete before they call Build. Open reads the built art, so it needs a
 * Build first. Dispose removes sources and products together, because the output lies inside the
 * same folder.
 */
using HoardQuest.AssetBuilder;
using HoardQuest.Engine.Drawing;

namespace HoardQuest.Engine.Tests.Assets;

/// <summary>A small set of assets in a folder of its own, with one thing of every kind.</summary>
public sealed class AssetFolder : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("hoard-assets-").FullName;

    public AssetFolder()
    {
        Write("art/tile/plain.svg", Svg(64, """<rect x="10" y="20" width="30" height="12" fill="#FF0000"/>"""));
        // The clips below refer to these ids: "head" is turned and moved, and the swap of "eyes"
        // picks between eyes-open and eyes-closed. The head comes before the body it hangs on, so
        // parents may follow their children.
        Write("art/toy/bear.svg", Svg(100, """
            <g id="head" data-pivot="50 40" data-parent="body"><rect x="40" y="10" width="20" height="20" fill="#00FF00"/></g>
            <g id="body" data-pivot="50 90"><rect x="30" y="40" width="40" height="50" fill="#0000FF"/></g>
            <g id="eyes-open" data-pivot="50 20" data-parent="head"><rect x="45" y="15" width="10" height="4"/></g>
            <g id="eyes-closed" data-pivot="50 20" data-parent="head" display="none"><rect x="45" y="17" width="10" height="1"/></g>
            """));
        Write("art/toy/bear.clips.json", """
            {
              "points": {"mouth": ["head", 50, 28]},
              "clips": {"nod": {
                "length": 1.5, "loop": true,
                "parts": {"head": {"turn": [[0, 0], [0.5, 12, "out"]], "move": [[0, 1, 2]]}},
                "swap": {"eyes": [[0, "open"], [0.5, "closed"], [0.7, "none"]]},
                "events": {"late": [1, 3], "early": [0.5]}
              }}
            }
            """);
        // The flag sits inside a shifted group, so its corner at 50, 10 really lies at 55, 7.
        // Plain shapes come before and after it, which makes the drawing order matter.
        Write("art/toy/house.svg", Svg(100, """
            <rect x="20" y="40" width="60" height="60" fill="#808080"/>
            <g transform="translate(5 -3)"><g id="flag" data-pivot="50 40"><rect x="50" y="10" width="20" height="10" fill="#FF0000"/></g></g>
            <rect x="45" y="30" width="10" height="20" fill="#0000FF"/>
            """));
        Write("sounds/kinds.txt", "click -32 0.4 8000 1");
        // The kind has to be listed in kinds.txt, and the voice line introduces "wood" before the
        // last line uses it.
        Write("sounds/tick.sound", "kind click\nlength 0.05\nvoice wood struck\nwood at 0 C5");
        Write("texts/en-us.json", """{"common.ok": "FINE", "wheel.free.text": "Turns for {0} coins"}""");
        Write("texts/ru-ru.json", """{"common.ok": "ХОРОШО", "wheel.free.text": "Монет за раз: {0}"}""");
    }

    public string Output => Path.Combine(_root, "built");

    /// <summary>
    /// The view box equals the size, so one unit of the drawing is one pixel.
    /// </summary>
    public static string Svg(int side, string content) =>
        $"""<svg xmlns="http://www.w3.org/2000/svg" width="{side}" height="{side}" viewBox="0 0 {side} {side}">{content}</svg>""";

    /// <summary>
    /// Replaces a file that is already there and creates folders as needed, so a test can add a new
    /// atlas folder just by naming it.
    /// </summary>
    public void Write(string file, string content)
    {
        string path = Path.Combine(_root, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, content);
    }

    /// <summary>
    /// A file that does not exist is passed over silently, so a misspelt name does not show here.
    /// </summary>
    public void Delete(string file) => File.Delete(Path.Combine(_root, file));

    /// <summary>
    /// Each call uses a new AssetBuild on the same two folders. An empty list means that no fault
    /// was found.
    /// </summary>
    public IReadOnlyList<AssetException> Build() => new AssetBuild(_root, Output).Run();

    public PictureStore Open(Action<string>? log = null) => new(ArtFolder.Read(Path.Combine(Output, "content")), null, log);

    public void Dispose() => Directory.Delete(_root, recursive: true);
}
