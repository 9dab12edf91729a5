/*
 * Covers three helpers of the publisher code: the ZLog wrapper, AnalyticsEvent and ZAdsManager.
 * The log and event tests write to a real Log, made anew for each test, and read its recent lines
 * back. The ad test registers Provider objects that serve one placement each and answer at once
 * with a fixed result.
 */
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.Tests.Foundation.Publisher;

public sealed class PublisherTests : IDisposable
{
    private readonly Log _log = new(TimeProvider.System);

    public void Dispose() => _log.Dispose();

    [Fact]
    public void Log_line_names_its_source()
    {
        // The bracket holds a shortened name without the middle namespaces, while the second line
        // has the full type name and the calling method.
        new ZLog(_log, new ZLogConfig()).Message<PublisherTests>("Ahoy");
        Assert.Equal(
            $"[HoardQuest.Game.PublisherTests] Ahoy\nSource: {typeof(PublisherTests).FullName}:{nameof(Log_line_names_its_source)}",
            Assert.Single(_log.Recent).Text);
    }

    /// <summary>
    /// The filter looks at the source, since "publisher" does not occur in the message text. A line
    /// is written when matching and inverting differ: "Village" does not match, so it passes only
    /// when inverted.
    /// </summary>
    [Theory]
    [InlineData("publisher", true, false, true)]
    [InlineData("publisher", false, false, false)]
    [InlineData("publisher", true, true, false)]
    [InlineData("Village", true, false, false)]
    [InlineData("Village", true, true, true)]
    public void Filter_chooses_messages_but_never_errors(string filter, bool ignoresCase, bool inverts, bool isWritten)
    {
        var log = new ZLog(
            _log, new ZLogConfig { IsFilteringLogs = true, RegexFilter = filter, IgnoreCaseInRegex = ignoresCase, InvertFilter = inverts });
        log.Message<PublisherTests>("message");
        Assert.Equal(isWritten ? 1 : 0, _log.Recent.Count);
        // Errors pass whatever the filter says. Only the last line is checked, because the message
        // before it may or may not have been written.
        log.Error<PublisherTests>("error");
        Assert.Contains("error", _log.Recent[^1].Text, StringComparison.Ordinal);
    }

    [Fact]
    public void Event_leaves_out_what_has_no_value()
    {
        // The later ST1 replaces the earlier one, Value is stored as a long, and the empty island
        // and null pet leave no entry.
        var raid = AnalyticsEvent.Create("raid", _log)!
            .ST1("first").ST1("second").Value(5).Parameter("island", "").Parameter("pet", (string?)null);
        Assert.Equal("raid", raid.EventName);
        Assert.Equal(new Dictionary<string, object> { ["name"] = "raid", ["st1"] = "second", ["value"] = 5L }, raid.EventData);
        Assert.Equal(2, _log.Recent.Count);
        Assert.Null(AnalyticsEvent.Create("", _log));
    }

    [Fact]
    public void Ad_is_shown_by_whoever_has_one()
    {
        var ads = new ZAdsManager();
        // With no provider registered the callback still comes, with Failed, so a caller always
        // gets an answer.
        Assert.Equal(AdResult.Failed, Show(ads, "coins"));

        ads.Register(new Provider("energy", AdResult.Skipped));
        ads.Register(new Provider("coins", AdResult.Completed));
        // The provider for coins was registered second, so the manager has to ask past the first
        // one. That one would answer Skipped, so Completed below proves that the right one was
        // chosen.
        Assert.Equal([true, false, false], new[] { "coins", "duel", "" }.Select(ads.IsAdReady));
        Assert.Equal(AdResult.Completed, Show(ads, "coins"));
    }

    private static AdResult Show(ZAdsManager ads, string placementId)
    {
        var results = new List<AdResult>();
        ads.ShowRewarded(placementId, ad => results.Add(ad.Result));
        // Fails unless the callback came exactly once, and before ShowRewarded returned.
        return Assert.Single(results);
    }

    private sealed class Provider(string placement, AdResult result) : IAdProvider
    {
        public bool CanShow(string placementId) => placementId == placement;

        public void ShowRewarded(string placementId, Action<AdManagerCallback> resultCallback) =>
            resultCallback(new AdManagerCallback("test", placementId, result));
    }
}
