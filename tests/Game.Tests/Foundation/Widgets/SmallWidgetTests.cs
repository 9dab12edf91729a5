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
    public void FollowerRidesOnTheEndOfTheFilling()
    {
        var follower = new Node();
        var bar = _game.Stage.Permanent.Add(new FillFollower(Pictures.BarFillGold, follower) { Place = (100, 100, 436, 88) });
        foreach (var (fill, x) in new[] { (0f, 118), (0.5f, 318), (1, 518) })
        {
            bar.Fill = fill;
            Assert.Equal((fill, x), (bar.Fill, follower.ToWindow(Vector2.Zero).X));
        }
    }

    [Fact]
    public void OnlyLinksOpenAndOnlyWebPages()
    {
        _game.Container.Bind<ITextTable>().FromInstance(new LinkTable());
        var text = _game.Stage.Permanent.Add(new OpenTMPHyperlinks(new TextKey("links")) { Place = (100, 100, 800, 80), Align = TextAlign.Left });
        float letter = text.Width / 24;
        var left = text.ToWindow(new Vector2(text.Rectangle.Left, 0));
        for (float x = 0; x < text.Width; x += letter)
        {
            _game.Click(left + new Vector2(x, 0));
        }

        Assert.NotEmpty(_pages.Opened);
        Assert.All(_pages.Opened, page => Assert.StartsWith("https://example.org", page, StringComparison.Ordinal));
        Assert.Contains(_game.Systems.Log.Recent, line => line.Text.Contains("no web page to open: file:///etc", StringComparison.Ordinal));
    }

    [Fact]
    public void CoinsReachTheirCounterInTimeForWhatFollows()
    {
        var counter = _game.Stage.Permanent.Add(new Node { Place = (100, 100, 100, 100) });
        var coins = _game.Stage.Permanent.Add(new CoinAdsAnimation(2) { TargetPositionEnd = counter, Place = (500, 1000, 0, 0) });
        Assert.False(coins.IsOn);

        var show = coins.Play();
        _game.Run(0.5);
        Assert.True(coins.IsOn);
        _game.Run(0.35);
        Assert.True(show.IsOver);
        _game.Run(0.25);
        Assert.False(coins.IsOn);
    }

    private sealed class LinkTable : ITextTable
    {
        public event Action? Changed
        {
            add { }
            remove { }
        }

        public string Get(string key) => "plain <link=https://example.org/a>good page</link> <link=file:///etc>bad file</link>";
    }
}
