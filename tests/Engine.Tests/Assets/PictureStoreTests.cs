/*
 * Builds small SVG pictures into atlas pages and reads them back through the picture store,
 * comparing places, texels, figures and outlines with what was drawn. Apart from the test of fewer
 * shades, which uses Raster alone, the tests write the sources or the plan in art/atlases.json
 * that they need, call Build and only then Open, which reads what Build has put into the output
 * folder.
 */
using HoardQuest.AssetBuilder.Art;
using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Tests.Assets;

public sealed class PictureStoreTests : IDisposable
{
    private const uint Red = 0xFF0000FF;

    private readonly AssetFolder _assets = new();

    public void Dispose() => _assets.Dispose();

    [Fact]
    public void A_picture_keeps_its_place_when_its_empty_borders_go()
    {
        _assets.Write("art/atlases.json", """{"scales": {"tile/plain": 2}}""");
        _assets.Build();
        var sprite = _assets.Open().Get("tile/plain");

        Assert.Equal(new Vector2(64, 64), sprite.Size);
        // Trim is in units of the drawing, so the scale of 2 doesn't double it. The red area spans
        // 10 to 40 and 20 to 32, and one empty unit stays on each side: it starts at 10 - 1 = 9
        // and is 30 + 2 = 32 wide.
        Assert.Equal(new Rectangle(9, 19, 32, 14), sprite.Trim);

        uint[] texels = sprite.Page.Read(forSmallWindow: false)!.Levels[0];
        // Finds the texel under a point of the drawing: the point's share of Trim gives its place
        // between the edges in Uv, and that times the page's size gives column and row.
        uint At(float x, float y)
        {
            float u = MathHelper.Lerp(sprite.Uv.X, sprite.Uv.Z, (x - sprite.Trim.X) / sprite.Trim.Width);
            float v = MathHelper.Lerp(sprite.Uv.Y, sprite.Uv.W, (y - sprite.Trim.Y) / sprite.Trim.Height);
            return texels[(int)(v * sprite.Page.Height) * sprite.Page.Width + (int)(u * sprite.Page.Width)];
        }

        // With half a unit per texel these points are centres of texels, so rounding can't push
        // them over an edge. 9.75 and 10.25 lie on both sides of the left edge at 10, 31.75 and
        // 32.25 on both sides of the lower one at 32.
        Assert.Equal((0u, Red, Red, 0u), (At(9.75f, 20.25f), At(10.25f, 20.25f), At(39.75f, 31.75f), At(39.75f, 32.25f)));
    }

    [Fact]
    public void A_file_that_was_copied_in_part_is_noticed_before_its_pictures_are_wanted()
    {
        _assets.Build();
        string path = Path.Combine(_assets.Output, "content/art/tile.atlas");
        byte[] whole = File.ReadAllBytes(path);
        File.WriteAllBytes(path, whole[..^1]);

        // Open itself must notice the missing byte, before a page is read. The message of an
        // AggregateException includes those of its inner exceptions.
        var problem = Assert.Throws<AggregateException>(() => _assets.Open());
        Assert.Contains("tile.atlas ends too early", problem.Message, StringComparison.Ordinal);
    }

    // Each is packed in another way: the first with a palette, the gradients as differences between neighbours, and the grain, which has
    // too many colours for a palette, as it is.
    [Theory]
    [InlineData(300, """<path d="M20 40 L280 90 L150 260 Z" fill="#FF2000" stroke="#402010" stroke-width="9"/>""")]
    [InlineData(300, """<rect width="300" height="300" fill="url(#sky)"/><rect width="300" height="300" fill="url(#light)"/>""")]
    [InlineData(
        600,
        """<filter id="grain"><feTurbulence baseFrequency="0.9"/></filter><rect width="600" height="600" filter="url(#grain)"/>""")]
    public void A_picture_comes_back_as_it_was_drawn(int size, string content)
    {
        string svg = AssetFolder.Svg(size, $"""
            <linearGradient id="sky" x2="1" y2="0.4"><stop offset="0" stop-color="#FF2000"/><stop offset="1" stop-color="#4020FF"/></linearGradient>
            <linearGradient id="light" x2="0.4" y2="1"><stop offset="0" stop-color="#40FF80"/><stop offset="1" stop-color="#40FF80" stop-opacity="0"/></linearGradient>
            {content}
            """);
        _assets.Write("art/light/picture.svg", svg);
        _assets.Build();
        var sprite = _assets.Open().Get("light/picture");
        // The same drawing code gives the expected texels, so a difference can come only from the
        // way through the atlas.
        var drawn = Raster.Draw(svg, size, size, new Raster.Manner());

        uint[] texels = sprite.Page.Read(forSmallWindow: false)!.Levels[0];
        // Uv holds fractions of the page. Rounding keeps a product such as 4.9999 from landing one
        // texel too early, as a plain cast would.
        int left = (int)MathF.Round(sprite.Uv.X * sprite.Page.Width), top = (int)MathF.Round(sprite.Uv.Y * sprite.Page.Height);
        for (int row = 0; row < drawn.Height; row++)
        {
            Assert.Equal(
                drawn.Texels.AsSpan(row * drawn.Width, drawn.Width),
                texels.AsSpan((top + row) * sprite.Page.Width + left, drawn.Width));
        }
    }

    [Fact]
    public void Fewer_shades_stay_near_what_was_drawn()
    {
        string mist = AssetFolder.Svg(100, """
            <linearGradient id="mist"><stop offset="0" stop-color="#FFE080" stop-opacity="0"/><stop offset="1" stop-color="#FFE080"/></linearGradient>
            <rect width="100" height="100" fill="url(#mist)"/>
            """);
        // Keeping the borders leaves both pictures at the same size, so that texels can be
        // compared in pairs although one side is transparent.
        var all = Raster.Draw(mist, 100, 100, new Raster.Manner { KeepsBorders = true });
        var few = Raster.Draw(mist, 100, 100, new Raster.Manner { KeepsBorders = true, Shades = 16 });

        Assert.Equal(16, few.Texels.Select(static texel => texel >> 24).Distinct().Count());
        foreach (var (drawn, rounded) in all.Texels.Zip(few.Texels, static (a, b) => (new Color(a), new Color(b))))
        {
            // Sixteen even steps over 0 to 255 are 17 apart, so the nearest is at most 8.5 away,
            // which 9 covers.
            Assert.InRange(rounded.R - drawn.R, -9, 9);
            Assert.InRange(rounded.B - drawn.B, -9, 9);
            // Colours are stored multiplied by their opacity, so rounding must not lift a channel
            // above it.
            Assert.True(rounded.R <= rounded.A && rounded.G <= rounded.A, "A colour is stronger than its opacity allows.");
        }
    }

    [Theory]
    [InlineData("{}", 2)]
    [InlineData("""{"whole": ["tile"]}""", 1)]
    public void A_small_window_reads_half_of_each_page_unless_it_needs_all(string plan, int share)
    {
        _assets.Write("art/atlases.json", plan);
        _assets.Build();
        var page = _assets.Open().Get("tile/plain").Page;

        PageTexels all = page.Read(forSmallWindow: false)!, small = page.Read(forSmallWindow: true)!;

        Assert.Equal((page.Width, page.Height), (all.Width, all.Height));
        Assert.Equal((page.Width / share, page.Height / share), (small.Width, small.Height));
        // With a share of 2 the small page starts at level 1 of the whole one, with a share of 1
        // at level 0.
        Assert.Equal(all.Levels[share - 1], small.Levels[0]);
        Assert.Single(small.Levels[^1]);
    }

    [Fact]
    public void A_picture_that_can_be_stretched_keeps_its_borders()
    {
        _assets.Write("art/atlases.json", """{"margins": {"tile/*": [1, 2, 3, 4]}}""");
        _assets.Build();
        var sprite = _assets.Open().Get("tile/plain");

        Assert.Equal(new Margins(1, 2, 3, 4), sprite.Slice);
        // A picture with margins isn't trimmed: all 64 by 64 units stay, though its borders are
        // empty.
        Assert.Equal(new Rectangle(0, 0, 64, 64), sprite.Trim);
    }

    [Fact]
    public void A_figure_comes_in_parts_with_its_clips()
    {
        _assets.Build();
        var bear = _assets.Open().GetFigure("toy/bear");

        Assert.Equal(["head", "body", "eyes-open", "eyes-closed"], bear.Parts.Select(part => part.Name));
        // A parent is an index into Parts and may come after its child: the head at 0 hangs on the
        // body at 1, while -1 stands for no parent.
        Assert.Equal([1, -1, 0, 0], bear.Parts.Select(part => part.Parent));
        Assert.Equal([false, false, false, true], bear.Parts.Select(part => part.Hidden));
        Assert.Equal(new Vector2(50, 90), bear.Parts[1].Pivot);
        Assert.Equal(new Rectangle(28, 38, 44, 54), bear.Parts[1].Sprite.Trim);
        Assert.Equal(new FigurePoint("mouth", 0, new Vector2(50, 28)), Assert.Single(bear.Points));

        var nod = bear.Clips["nod"];
        Assert.Equal((1.5f, true), (nod.Length, nod.Loop));
        Assert.Equal([FigureProperty.Turn, FigureProperty.Move], nod.Channels.Select(channel => channel.Property));
        Assert.Equal(new FigureKey(0.5f, new Vector2(12, 0), FigureEasing.Out), nod.Channels[0].Keys[1]);
        Assert.Equal([new(0, 2), new(0.5f, 3), new(0.7f, -1)], Assert.Single(nod.Swaps).Keys);
        Assert.Equal([new("early", 0.5f, 0), new("late", 1, 3)], nod.Events);
    }

    [Fact]
    public void A_living_detail_lies_between_what_stands_still()
    {
        _assets.Build();
        var pictures = _assets.Open();
        var house = pictures.GetFigure("toy/house");

        // The flag lies in the middle of the drawing, so what stands still is split into one part
        // below it and one above.
        Assert.Equal(["still", "flag", "still-2"], house.Parts.Select(part => part.Name));
        Assert.Equal(new Vector2(55, 37), house.Parts[1].Pivot);
        Assert.Equal(new Rectangle(53, 5, 24, 14), house.Parts[1].Sprite.Trim);

        var whole = pictures.Get("toy/house");
        // The whole picture uses the first part's place on the page and carries the other layers
        // in Over.
        Assert.Equal(house.Parts[0].Sprite.Uv, whole.Uv);
        Assert.Equal(["toy/house#flag", "toy/house#still-2"], whole.Over.ToArray().Select(layer => layer.Name));
    }

    [Fact]
    public void The_outline_of_a_building_is_known_without_what_flutters_round_it()
    {
        _assets.Write("art/atlases.json", """{"skylines": ["toy/hall"]}""");
        _assets.Write("art/toy/hall.svg", AssetFolder.Svg(64, """
            <rect x="8" y="40" width="40" height="24"/><rect x="26" y="22" width="4" height="30"/><rect x="48" y="10" width="8" height="50" opacity="0.4"/>
            <g id="bat" data-pivot="42 8"><rect x="42" y="8" width="4" height="2"/></g>
            <g id="sails" data-pivot="40 10"><path d="M30 0L60 30M60 0L30 30" stroke="#000" stroke-width="2"/></g>
            <g id="airship" data-pivot="8 8"><rect x="0" y="4" width="24" height="16"/></g>
            """));
        _assets.Build();
        var pictures = _assets.Open();

        // Each number is the topmost row in a strip 8 wide, and 64 means an empty strip. The
        // airship gives the first three their 4, the narrow rectangle gives 22 and the broad one
        // 40. The bat, the sails and the rectangle of opacity 0.4 leave no trace.
        Assert.Equal([4, 4, 4, 22, 40, 40, 64, 64], pictures.Get("toy/hall").Skyline.ToArray());
        Assert.Empty(pictures.Get("toy/house").Skyline.ToArray());
    }

    [Fact]
    public void A_missing_picture_is_seen_and_told_once()
    {
        _assets.Build();
        var told = new List<string>();
        var pictures = _assets.Open(told.Add);

        Assert.False(pictures.TryGet("tile/plane", out _));
        // Both calls return one shared substitute, and all requests for the unknown name together
        // lead to a single message.
        Assert.Same(pictures.Get("tile/plane"), pictures.Get("tile/plane"));
        Assert.Single(pictures.GetFigure("tile/plane").Parts);
        Assert.Contains("tile/plane", Assert.Single(told), StringComparison.Ordinal);
    }

    [Fact]
    public void Asking_for_a_known_picture_leaves_no_garbage()
    {
        _assets.Build();
        var pictures = _assets.Open();
        // The first request may load and allocate, so it comes before the measurement.
        pictures.TextureFor(pictures.Get("tile/plain"));

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++)
        {
            pictures.TextureFor(pictures.Get("tile/plain"));
        }

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
