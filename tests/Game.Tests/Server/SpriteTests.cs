/*
 * Checks how addresses and names of the server become pictures, without touching the network. The
 * constructor binds the services into a headless game and puts Web in place of the real HTTP
 * handler, then creates the shared container _faces. Web notes the addresses it is asked for and
 * chooses its answer by the ending of the address. Downloads finish only while the game runs,
 * through Await or FinishErrands, so a test can look at the state before and after.
 */
using System.Net;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Http;
using HoardQuest.Game.Server.Sprites;

namespace HoardQuest.Game.Tests.Server;

public sealed class SpriteTests : IDisposable
{
    private const string Portrait = "https://example.org/ann.png";

    // Two texels side by side: red, and green that is half transparent.
    private static readonly byte[] PortraitFile = Convert.FromBase64String(
        "iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAYAAAD0In+KAAAAD0lEQVR4nGP4z8DwHwgbABB5A359Y87XAAAAAElFTkSuQmCC");

    // A JPEG that promises more than there is.
    private static readonly byte[] TornFile = [0xFF, 0xD8, 0xFF, 0xE0, 0xFF, 0x10, 0];

    private readonly HeadlessGame _game = new();
    private readonly Web _web = new();
    private readonly UrlSpritesContainer _faces;

    public SpriteTests()
    {
        _game.Container.Bind<ServerSettings>().FromInstance(ServerSettings.At("http://localhost") with { Intercept = _ => _web });
        // A fixed seed keeps random choices the same from run to run.
        _game.Container.Bind<Random>().FromInstance(new Random(5));
        _game.Container.Bind<GuestProfileSettings>();
        _game.Container.Bind<SpritesCollection>();
        _game.Container.Bind<Connections>();
        _game.Container.Bind<WebPictures>();
        // Created after the bindings, so that they are there when its dependencies are resolved.
        _faces = _game.Container.Create<UrlSpritesContainer>();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void One_face_is_fetched_once_for_all()
    {
        // Neither call is awaited before the other starts, so the second meets a download under
        // way. Web must still be asked only once, although the two methods treat errors
        // differently.
        var first = _faces.ConvertUriToSpriteAsync(Portrait);
        var second = _faces.ConvertUriToSpriteAsyncNullOnError(Portrait);
        Assert.Equal(Portrait, _game.Await(first)?.Name);
        Assert.Equal(Portrait, _game.Await(second)?.Name);
        Assert.Equal([Portrait], _web.Asked);
        // The size is read after the outstanding work is done. It is 2 by 1, as in PortraitFile.
        _game.FinishErrands();
        Assert.Equal(new(2, 1), _game.Systems.Pictures.Get(Portrait).Size);
    }

    /// <summary>
    /// A number picks a built-in avatar, so "3" gives avatar/3, while "300" and an empty text fall
    /// back to avatar/unknown without a word in the log. The addresses fail in different ways: a
    /// refused status, a page instead of a picture, a torn picture and a file address. For the
    /// last, Web would have offered a good picture, so its content can't be the cause.
    /// </summary>
    [Theory]
    [InlineData("3", "avatar/3", null)]
    [InlineData("300", "avatar/unknown", null)]
    [InlineData("", "avatar/unknown", null)]
    [InlineData("https://example.org/gone.png", "avatar/unknown", "Error while loading avatar https://example.org/gone.png")]
    [InlineData("https://example.org/page.html", "avatar/unknown", "Something went wrong with avatar https://example.org/page.html")]
    [InlineData("https://example.org/torn.jpg", "avatar/unknown", "Something went wrong with avatar https://example.org/torn.jpg")]
    [InlineData("file:///http/secret.png", "avatar/unknown", "Something went wrong with avatar file:///http/secret.png")]
    public void Face_that_can_not_be_had_is_another(string url, string face, string? problem)
    {
        var loader = _game.Container.Create<SpriteLoader>();
        var shown = _game.Await(loader.ConvertUriToSpriteAsync(url));
        // The second method gives null in these cases, even for "3", where the first finds an
        // avatar.
        Assert.Null(_game.Await(loader.ConvertUriToSpriteAsyncNullOnError(url)));
        Assert.True(_game.Systems.Pictures.TryGet(face, out var other));
        Assert.Same(other, _game.Systems.Pictures.Get(shown!.Value));
        // The problem is expected twice because the address was tried by both calls, and the
        // failure of the first doesn't silence the second.
        Assert.Equal(problem is null ? [] : [problem, problem], _game.Systems.Log.Recent.Select(line => line.Text));
    }

    [Theory]
    [InlineData("https://graph.facebook.com/7/picture?width=50&height=50", "https://graph.facebook.com/7/picture?width=128&height=128")]
    [InlineData("https://example.org/a?width=50&height=50", "https://example.org/a?width=50&height=50")]
    public void Portraits_are_asked_for_in_the_size_they_are_shown(string url, string asked)
    {
        _game.Await(_faces.ConvertUriToSpriteAsync(url));
        Assert.Equal([asked], _web.Asked);
        // The face is kept under the address the caller gave, not under the one with the changed
        // size.
        Assert.NotNull(_faces.GetSprite(url));
    }

    [Fact]
    public void New_board_forgets_those_who_left()
    {
        var stays = _faces.ConvertUriToSpriteAsync("1");
        _faces.ConvertUriToSpriteAsync("2");
        // Asking again with toMain: false returns the same task and carries it over the next
        // EndClean. "2" is not asked for again and is dropped.
        Assert.Same(stays, _faces.ConvertUriToSpriteAsync("1", toMain: false));
        _faces.EndClean();
        Assert.Same(stays, _faces.GetRandomSprite());
        Assert.Null(_faces.GetSprite("2"));

        // Nobody asked for "1" since the last cleaning, so this one drops it too and leaves
        // nothing to choose from.
        _faces.EndClean();
        Assert.Null(_faces.GetRandomSprite());
    }

    /// <summary>
    /// For the lantern the first underscore becomes a slash and the next a hyphen. A name with a
    /// slash is taken as it is, and an unknown one gives null.
    /// </summary>
    [Theory]
    [InlineData("card_old_lantern", "card/old-lantern")]
    [InlineData("icon/coin", "icon/coin")]
    [InlineData("card_of_nobody", null)]
    public void Pictures_are_found_by_the_names_of_the_server(string name, string? picture) =>
        Assert.Equal(picture, _game.Await(_faces.LoadByName(name))?.Name);

    [Fact]
    public void Nobody_waits_for_a_face_and_a_stranger_is_seen_until_it_comes()
    {
        var image = _game.Stage.Permanent.Add(new Image());
        Assert.True(_faces.LoadSpriteInto(image, Portrait).IsCompleted);
        Assert.Equal(GuestProfileSettings.Unknown.Name, image.Seen);
        _game.FinishErrands();
        Assert.Equal(Portrait, image.Seen);
    }

    /// <summary>
    /// Starts as a coin, so seeing the unknown face proves that LoadSpriteInto put it there.
    /// </summary>
    private sealed class Image() : Picture(Pictures.IconCoin)
    {
        public string? Seen => Sprite?.Name;
    }

    private sealed class Web : HttpMessageHandler
    {
        public List<string> Asked { get; } = [];

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            string url = request.RequestUri!.ToString();
            Asked.Add(url);
            // Yielding keeps the answer from being ready within the call, as with a real server.
            await Task.Yield();
            byte[] file = Path.GetExtension(url) switch { ".html" => "<html>"u8.ToArray(), ".jpg" => TornFile, _ => PortraitFile };
            // The missing picture still carries a good file, so only the status can make it fail.
            return new HttpResponseMessage(url.EndsWith("gone.png", StringComparison.Ordinal) ? HttpStatusCode.NotFound : HttpStatusCode.OK)
            {
                Content = new ByteArrayContent(file),
            };
        }
    }
}
