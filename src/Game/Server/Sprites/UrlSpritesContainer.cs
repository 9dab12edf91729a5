using System.Text.RegularExpressions;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Server.Sprites;

/// <summary>A face that was asked for, and the work of finding it.</summary>
public sealed record UrlSpriteData(string Url, Task<PictureId?> Sprite);

/// <summary>
/// Finds every face once. The hall of fame collects its faces in a second list, which then replaces the first: all other faces are
/// forgotten.
/// </summary>
public sealed partial class UrlSpritesContainer(Container container, Random random) : ISpriteLoader
{
    private const string GraphHost = "graph.facebook.com";
    private const string PortraitSize = "?width=128&height=128";

    private readonly ISpriteLoader _spriteLoader = container.Create<SpriteLoader>();
    private List<UrlSpriteData> _mainList = [];
    private List<UrlSpriteData> _secondaryList = [];

    public Task<PictureId?> LoadByName(string path) => _spriteLoader.LoadByName(path);

    public Task<PictureId?> ConvertUriToSpriteAsync(string url) => ConvertUriToSpriteAsync(url, toMain: true);

    public Task<PictureId?> ConvertUriToSpriteAsync(string url, bool toMain) =>
        CacheSprite(url, _spriteLoader.ConvertUriToSpriteAsync, toMain);

    public Task<PictureId?> ConvertUriToSpriteAsync(string url, GuestProfileSettings settings) =>
        ConvertUriToSpriteAsync(url, settings, toMain: true);

    public Task<PictureId?> ConvertUriToSpriteAsync(string url, GuestProfileSettings settings, bool toMain) =>
        CacheSprite(url, checkedUrl => _spriteLoader.ConvertUriToSpriteAsync(checkedUrl, settings), toMain);

    public Task<PictureId?> ConvertUriToSpriteAsyncNullOnError(string url) =>
        CacheSprite(url, _spriteLoader.ConvertUriToSpriteAsyncNullOnError, toMain: true);

    public UrlSpriteData? GetSprite(string url) => _mainList.Find(data => data.Url == url);

    /// <summary>Somebody's face, or none if nobody's is known.</summary>
    public Task<PictureId?>? GetRandomSprite() => _mainList.Count == 0 ? null : _mainList[random.Next(_mainList.Count)].Sprite;

    /// <summary>The second list takes the place of the first.</summary>
    public void EndClean() => (_mainList, _secondaryList) = (_secondaryList, []);

    /// <summary>Asks for portraits in the size that the game shows.</summary>
    public static string CheckFBUrl(string url) =>
        url.Contains(GraphHost, StringComparison.Ordinal) ? SizeInAddress().Replace(url, "") + PortraitSize : url;

    private Task<PictureId?> CacheSprite(string url, Func<string, Task<PictureId?>> loader, bool toMain)
    {
        var known = GetSprite(url);
        var data = known ?? new UrlSpriteData(url, loader(CheckFBUrl(url)));
        if (!toMain)
        {
            _secondaryList.Add(data);
        }
        else if (known is null)
        {
            _mainList.Add(data);
        }

        return data.Sprite;
    }

    [GeneratedRegex(@"(\?width=[0-9]*&height=[0-9]*)")]
    private static partial Regex SizeInAddress();
}
