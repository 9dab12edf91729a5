/*
 * Runs the asset builder on a small set of real files and checks what it makes, what it leaves
 * alone, what it removes and how it reports faults. Most tests change a source through
 * AssetFolder, build again and look at the output. To see which products a build has touched, Age
 * sets them all to an old time and Fresh then lists those with a newer one. The last two tests use
 * the Packer directly, without any files.
 */
using System.Text;
using HoardQuest.AssetBuilder.Art;

namespace HoardQuest.Engine.Tests.Assets;

public sealed class AssetBuildTests : IDisposable
{
    /// <summary>
    /// Stands for "not written since Age": a build that writes a file gives it the present time.
    /// </summary>
    private static readonly DateTime LongAgo = new(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly AssetFolder _assets = new();

    public void Dispose() => _assets.Dispose();

    [Fact]
    public void Only_what_changed_is_made_again()
    {
        Assert.Empty(_assets.Build());
        Age();

        Assert.Empty(_assets.Build());
        Assert.Empty(Fresh());

        // The picture changes but not its name, so the atlas is expected to be new while the
        // generated code keeps its old time.
        _assets.Write("art/tile/plain.svg", AssetFolder.Svg(64, """<rect x="1" y="1" width="9" height="9"/>"""));
        Assert.Empty(_assets.Build());
        Assert.Equal(["content/art/tile.atlas"], Fresh());

        _assets.Write("art/atlases.json", """{"margins": {"toy/house": [1, 2, 3, 4]}}""");
        // The tile atlas is still fresh from the build before and would be listed again without
        // this. Only products are aged, so it does not matter that the source was written first.
        Age();
        Assert.Empty(_assets.Build());
        Assert.Equal(["content/art/toy.atlas"], Fresh());
    }

    [Fact]
    public void What_is_gone_leaves_nothing_behind()
    {
        _assets.Build();
        // This is the only picture of the tile atlas, so the whole atlas has to go and not just an
        // entry in it.
        _assets.Delete("art/tile/plain.svg");
        _assets.Delete("sounds/tick.sound");
        Assert.Empty(_assets.Build());

        Assert.False(File.Exists(Path.Combine(_assets.Output, "content/art/tile.atlas")));
        Assert.False(File.Exists(Path.Combine(_assets.Output, "content/sounds/tick.wav")));
        Assert.DoesNotContain("TilePlain", Code("Pictures"), StringComparison.Ordinal);
    }

    [Fact]
    public void What_a_failed_build_has_changed_is_made_again()
    {
        const string Recipe = "kind click\nlength 0.05\ntakes 2\nvoice wood struck\nwood at 0 C5";
        string wav = Path.Combine(_assets.Output, "content/sounds/tick.wav");
        _assets.Write("sounds/tick.sound", Recipe);
        Assert.Empty(_assets.Build());
        byte[] sound = File.ReadAllBytes(wav);

        // The first take is written, and the second one fails.
        _assets.Write("sounds/tick.sound", Recipe.Replace("C5", "C6/H6", StringComparison.Ordinal));
        Assert.NotEmpty(_assets.Build());
        Assert.NotEqual(sound, File.ReadAllBytes(wav));

        // The sources are now the same as at the last good build, but the sound on disk is not. A
        // build that only compared sources with that state would skip the recipe and keep the
        // wrong sound.
        _assets.Write("sounds/tick.sound", Recipe);
        Assert.Empty(_assets.Build());
        Assert.Equal(sound, File.ReadAllBytes(wav));
    }

    [Fact]
    public void Texts_reach_the_game_without_a_byte_order_mark()
    {
        const string Texts = """{"common.ok": "FINE", "wheel.free.text": "Turns for {0} coins"}""";
        // WriteAllText adds no mark of its own, so the file starts with exactly this one.
        // Comparing bytes below also shows that the rest arrives unchanged.
        _assets.Write("texts/en-us.json", '\uFEFF' + Texts);
        Assert.Empty(_assets.Build());

        Assert.Equal(Encoding.UTF8.GetBytes(Texts), File.ReadAllBytes(Path.Combine(_assets.Output, "content/texts/en-us.json")));
    }

    [Fact]
    public void Assets_get_names_in_code()
    {
        // The picture is valid and gets built, but pictures of a numbered village are expected to
        // have no name in code.
        _assets.Write("art/village-3/home.svg", AssetFolder.Svg(64, "<rect width=\"9\" height=\"9\"/>"));
        _assets.Build();

        Assert.Contains("PictureId TilePlain => new(\"tile/plain\");", Code("Pictures"), StringComparison.Ordinal);
        Assert.DoesNotContain("Village", Code("Pictures"), StringComparison.Ordinal);
        Assert.Contains("FigureId ToyBear => new(\"toy/bear\");", Code("Figures"), StringComparison.Ordinal);
        Assert.DoesNotContain("Plain", Code("Figures"), StringComparison.Ordinal);
        Assert.Contains("TextKey WheelFreeText => new(\"wheel.free.text\");", Code("Texts"), StringComparison.Ordinal);
        Assert.Contains("    Tick,", Code("Sounds"), StringComparison.Ordinal);
    }

    /// <summary>
    /// Each case replaces one file of the sound set and gives the line where the fault is expected.
    /// A missing translation is reported at the English text, and a doubled key at its first place.
    /// Length counts every character: "БЕЗУСЛОВНО, ДА" has ten letters, a comma, a space and two
    /// more letters, which makes 14.
    /// </summary>
    [Theory]
    [InlineData("texts/ru-ru.json", """{"common.ok": "ДА"}""", "en-us.json(1)", "wheel.free.text is missing in ru-ru")]
    [InlineData(
        "texts/ru-ru.json", "{\"common.ok\": \"ДА\",\n\"wheel.free.text\": \"Крути\"}",
        "ru-ru.json(2)", "parameters or tags differ")]
    [InlineData(
        "texts/ru-ru.json", "{\"common.ok\": \"БЕЗУСЛОВНО, ДА\",\n\"wheel.free.text\": \"{0}\"}",
        "ru-ru.json(1)", "14 letters, a button has room for 12")]
    [InlineData("texts/ru-ru.json", "{\"wheel.free.text\": \"{0}\",\n\"common.ok\": \"ДА\"}", "ru-ru.json(1)", "keep the same order")]
    [InlineData(
        "texts/en-us.json", "{\"common.ok\": \"YES\",\n\"common.ok\": \"OK\",\n\"wheel.free.text\": \"{0}\"}",
        "en-us.json(1)", "common.ok is there twice")]
    [InlineData("texts/en-us.json", "{\"common.ok\": \"OK\",\n\"wheel.free.text\": }", "en-us.json(2)", "invalid start")]
    [InlineData("art/tile/plain.svg", "<svg width=\"9\" height=\"9\">\n<rect></svg>", "plain.svg(2)", "rect")]
    [InlineData(
        "art/toy/bear.clips.json", "{\"clips\": {\n\"nod\": {\"length\": 1,\n\"parts\": {\"tail\": {}}}}}",
        "bear.clips.json(3)", "there is no part 'tail'")]
    [InlineData("art/atlases.json", "{\"whole\":\n[\"tiles\"]}", "atlases.json(2)", "there is no atlas 'tiles'")]
    [InlineData(
        "art/atlases.json", "{\"margins\": {\n\"tile/plane\": [1, 1, 1, 1]}}",
        "atlases.json(2)", "there is no picture 'tile/plane'")]
    [InlineData("sounds/tick.sound", "kind click\nlength 0.05\nwood at 0 C5", "tick.sound(3)", "'wood' is neither a setting nor a voice")]
    public void A_fault_is_named_with_its_place(string file, string content, string place, string problem)
    {
        _assets.Write(file, content);
        // Exactly one fault is allowed, so a damaged file must not bring further errors in its
        // wake.
        string error = Assert.Single(_assets.Build()).ToBuildError();
        Assert.Contains(place + ": error HQ0001: ", error, StringComparison.Ordinal);
        Assert.Contains(problem, error, StringComparison.Ordinal);
    }

    [Fact]
    public void Pictures_never_overlap_on_a_page()
    {
        // The fixed seed gives the same sizes on every run, so a failure can be repeated.
        var random = new Random(7);
        var packer = new Packer(500, 400);
        var placed = new List<System.Drawing.Rectangle>();
        for (int i = 0; i < 200; i++)
        {
            // The upper bound is exclusive, so sides run from 1 to 59. With a mean of 30, the 400
            // pictures offered cover about 360,000 pixels, far more than the 200,000 of the page,
            // and some pairs must be refused.
            System.Drawing.Size[] pair = [new(random.Next(1, 60), random.Next(1, 60)), new(random.Next(1, 60), random.Next(1, 60))];
            if (packer.TryPlace(pair, out var corners))
            {
                placed.AddRange(corners.Zip(pair, static (corner, size) => new System.Drawing.Rectangle(corner, size)));
            }
        }

        Assert.All(placed, one => Assert.True(one is { X: >= 0, Y: >= 0, Right: <= 500 } && one.Bottom <= packer.Used));
        Assert.DoesNotContain(placed, one => placed.Any(other => other != one && other.IntersectsWith(one)));
        // Three quarters of the page are 150,000 pixels.
        Assert.True(placed.Sum(one => one.Width * one.Height) > 0.75 * 500 * 400, "the page is mostly empty");
    }

    [Fact]
    public void Pictures_that_belong_together_take_no_room_unless_all_of_them_fit()
    {
        var packer = new Packer(100, 100);
        // Together they need a height of 120 and only 100 is there. The next pair needs exactly
        // 100, so it fits only if the refused call has kept no room for its first picture.
        Assert.False(packer.TryPlace([new(100, 60), new(100, 60)], out _));
        Assert.True(packer.TryPlace([new(100, 60), new(100, 40)], out _));
    }

    private string Code(string type) => File.ReadAllText(Path.Combine(_assets.Output, "code", type + ".g.cs"));

    /// <summary>
    /// The products.json file is left out, so Age does not touch it and Fresh does not report it.
    /// </summary>
    private IEnumerable<string> Products() =>
        Directory.GetFiles(_assets.Output, "*", SearchOption.AllDirectories)
            .Where(file => !file.EndsWith("products.json", StringComparison.Ordinal));

    private void Age()
    {
        foreach (string file in Products())
        {
            File.SetLastWriteTimeUtc(file, LongAgo);
        }
    }

    /// <summary>
    /// Paths are made relative and given forward slashes, so the expected names hold on Windows
    /// too.
    /// </summary>
    private IEnumerable<string> Fresh() =>
        Products().Where(file => File.GetLastWriteTimeUtc(file) != LongAgo)
            .Select(file => Path.GetRelativePath(_assets.Output, file).Replace('\\', '/'));
}
