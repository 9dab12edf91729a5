/*
 * Covers five small widgets, each with its own test on the permanent layer of a headless game.
 * Positions and scales are read through ToWindow or the node's own stretching, and timed behaviour
 * is reached by running the game's clock. Web pages go to an in-memory list, which the constructor
 * must hand over before the game is built, so that opened links can be inspected.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Foundation.Widgets;

public sealed class SmallWidgetTests : IDisposable
{
    private readonly MemoryWebPages _pages = new();
    private readonly HeadlessGame _game;

    public SmallWidgetTests() => _game = new HeadlessGame(new Surroundings { WebPages = _pages });

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Follower_rides_on_the_end_of_the_filling()
    {
        // The filling keeps 18 units free at either end of the bar, so it runs from 100 + 18 = 118
        // to 536 - 18 = 518, and half of it ends at 318.
        var follower = new Node();
        var bar = _game.Stage.Permanent.Add(new FillFollower(Pictures.BarFillGold, follower) { Place = (100, 100, 436, 88) });
        foreach (var (fill, x) in new[] { (0f, 118), (0.5f, 318), (1, 518) })
        {
            bar.Fill = fill;
            Assert.Equal((fill, x), (bar.Fill, follower.ToWindow(Vector2.Zero).X));
        }
    }

    [Fact]
    public void Only_links_open_and_only_web_pages()
    {
        _game.Container.Bind<ITextTable>().FromInstance(new LinkTable());
        var text = _game.Stage.Permanent.Add(
            new OpenTMPHyperlinks(new TextKey("links")) { Place = (100, 100, 800, 80), Align = TextAlign.Left });
        // The visible text has 24 characters without its tags, so this is the average width of
        // one, and the loop below touches the line about once per character, plain words included.
        float letter = text.Width / 24;
        var left = text.ToWindow(new Vector2(text.Rectangle.Left, 0));
        for (float x = 0; x < text.Width; x += letter)
        {
            _game.Click(left + new Vector2(x, 0));
        }

        Assert.NotEmpty(_pages.Opened);
        Assert.All(_pages.Opened, page => Assert.StartsWith("https://example.org", page, StringComparison.Ordinal));
        // The bad link must have been hit and refused with a note in the log; its mere absence
        // from the opened pages could also mean that no click reached it.
        Assert.Contains(_game.Systems.Log.Recent, line => line.Text.Contains("no web page to open: file:///etc", StringComparison.Ordinal));
    }

    [Fact]
    public void Coins_reach_their_counter_in_time_for_what_follows()
    {
        var counter = _game.Stage.Permanent.Add(new Node { Place = (100, 100, 100, 100) });
        var coins = _game.Stage.Permanent.Add(new CoinAdsAnimation(2) { TargetPositionEnd = counter, Place = (500, 1000, 0, 0) });
        Assert.False(coins.IsOn);

        // The show may end before the coins are switched off: it must be over after 0.85 seconds,
        // and the coins off after 1.1.
        var show = coins.Play();
        _game.Run(0.5);
        Assert.True(coins.IsOn);
        _game.Run(0.35);
        Assert.True(show.IsOver);
        _game.Run(0.25);
        Assert.False(coins.IsOn);
    }

    [Theory]
    [InlineData(300, 0.7f)]
    [InlineData(768, 0.85f)]
    [InlineData(2048, 2)]
    public void Width_decides_on_the_scale(float width, float scale)
    {
        var content = new Node { Anchor = Anchor.Stretch };
        var scaler = _game.Stage.Permanent.Add(new HorizontalLerpScaler { Width = 1, Height = 100, Children = [content] });
        // The result is not needed. The call has the content placed at the first width, so that
        // the test also proves that a later change of width is noticed.
        content.ToWindow(Vector2.Zero);
        scaler.Width = width;
        // The distance in the window between the points 0 and 1 of the content is its scale.
        Assert.Equal(scale, (content.ToWindow(Vector2.UnitX) - content.ToWindow(Vector2.Zero)).X, 0.001f);
    }

    /// <summary>
    /// The content is 200 by 200 in a parent of 600 by 400. Fitting a 2:1 form gives 600 by 300,
    /// and the smaller of 3 and 1.5 counts; enveloping gives 800 by 400, and the larger of 4 and 2
    /// counts.
    /// </summary>
    [Theory]
    [InlineData(AspectMode.None, 1, 1)]
    [InlineData(AspectMode.WidthControlsHeight, 1, 0.5f)]
    [InlineData(AspectMode.HeightControlsWidth, 2, 1)]
    [InlineData(AspectMode.FitInParent, 1.5f, 1.5f)]
    [InlineData(AspectMode.EnvelopeParent, 4, 4)]
    public void Content_keeps_its_form(AspectMode mode, float x, float y)
    {
        var content = new Node { Width = 200, Height = 200 };
        _game.Stage.Permanent.Add(
            new AspectRatioScaler { Width = 600, Height = 400, AspectMode = mode, AspectRatio = 2, Children = [content] });
        content.ToWindow(Vector2.Zero);
        Assert.Equal(new Vector2(x, y), content.Stretching);
    }

    private sealed class LinkTable : ITextTable
    {
        /// <summary>
        /// The text stays the same, so subscribers are accepted and forgotten.
        /// </summary>
        public event Action? Changed
        {
            add { }
            remove { }
        }

        public string Get(string key) => "plain <link=https://example.org/a>good page</link> <link=file:///etc>bad file</link>";
    }
}
