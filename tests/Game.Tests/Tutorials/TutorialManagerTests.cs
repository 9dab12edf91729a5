/*
 * Drives a real TutorialManager in a headless game, with recording doubles for the server and
 * analytics and a real TutorialBlocker. The constructor binds these before the container creates
 * the manager, and Start hands over the stored page records, without which the manager refuses to
 * work. A test then moves pages with SetCurrentPage and TestPage.Complete, or writes records with
 * RestoreTutorialPage, and reads the outcome from the saves, events, log and _changes. Work that
 * the manager puts off, such as releasing a held page, needs a _game.Step before it can be seen.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.TutorialPages;

namespace HoardQuest.Game.Tests.Tutorials;

public sealed class TutorialManagerTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    /// <summary>
    /// Answer decides how a save ends: null keeps it open until Reply is called, and a function
    /// that returns null stands for a reply that never came.
    /// </summary>
    private readonly TestRest _rest = new();
    private readonly TestAnalytics _analytics = new();
    private readonly TutorialBlocker _blocker = new();
    private readonly TutorialManager _manager;
    /// <summary>
    /// Holds the event values in order, so that comparing the whole list also catches a change that
    /// is announced twice.
    /// </summary>
    private readonly List<bool> _changes = [];

    public TutorialManagerTests()
    {
        _game.Container.Bind<TouchHelper>();
        _game.Container.Bind<TutorialBlocker>().FromInstance(_blocker);
        _game.Container.Bind<IRESTService>().FromInstance(_rest);
        _game.Container.Bind<IAnalyticsController>().FromInstance(_analytics);
        _manager = _game.Container.Create<TutorialManager>();
        _manager.TutorialIsActiveChangeEvent += (_, isActive) => _changes.Add(isActive);
    }

    /// <summary>
    /// Evaluated anew at each use, so it shows the errors logged up to that moment.
    /// </summary>
    private IEnumerable<string> Errors => _game.Systems.Log.Recent.Where(line => line.Level == LogLevel.Error).Select(line => line.Text);

    public void Dispose()
    {
        // The manager goes first because it was built on the game's stage and loop.
        _manager.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void Nothing_works_before_the_records_are_known()
    {
        Assert.Throws<InvalidOperationException>(() => _manager.SetCurrentPage(new TestPage("attack")));
        Assert.Throws<InvalidOperationException>(() => _manager.IsPageFinished("attack"));
        Assert.Throws<InvalidCastException>(() => _manager.Initialize("no list"));

        int ready = 0;
        _manager.ReadyEvent += _ => ready++;
        // The first call makes the manager ready with no records. The second replaces them without
        // raising ReadyEvent again, so the count stays 1 while "attack" becomes finished.
        Start();
        Start(new CompletedTutorialPagesDataRecord("attack", 1, true));
        Assert.Equal(1, ready);
        Assert.True(_manager.IsPageFinished("attack"));
    }

    [Fact]
    public void Page_runs_from_its_stored_step_to_its_last()
    {
        // The stored step is 1, so the page must open at 1 and not at 0.
        Start(new CompletedTutorialPagesDataRecord("raid", 1, false));
        var page = new TestPage("raid", final: 3);
        int clicks = 0;
        var button = _game.Stage.Permanent.Add(new TouchArea { Width = 100, Height = 100 });
        button.Clicked += () => clicks++;

        Assert.True(_manager.SetCurrentPage(page));
        // Setting the page that is already current succeeds but does not show it again, hence the
        // single entry in Shown.
        Assert.True(_manager.SetCurrentPage(page));
        Assert.Equal([1], page.Shown);

        // In the same frame a swipe could still lead away.
        Assert.True(_game.Stage.Touches.IsLocked);
        _game.Click(button);
        Assert.Equal(0, clicks);

        page.Complete(2);
        // Repeating a step that is already recorded must cause no further save; the list below has
        // one entry for step 2.
        page.Complete(2);
        Assert.True(_manager.IsPageCompleteUntil("raid", 2));
        Assert.False(_manager.IsPageCompleteUntil("raid", 3));
        page.Complete(3);

        Assert.Null(_manager.CurrentPageId);
        Assert.False(page.View!.Exists);
        Assert.False(_game.Stage.Touches.IsLocked);
        _game.Click(button);
        Assert.Equal(1, clicks);
        Assert.Equal([true, false], _changes);
        Assert.Equal(["CompletedTutorial raid"], _analytics.Events);
        // Step 1 was stored before, so the first save is for step 2. Step 3 equals the page's
        // final step and therefore carries IsFinished.
        Assert.Equal(
            [
                """guest/tutor/setdata/{"CompletedPages":[{"PageId":"raid","CompletedValue":2,"IsFinished":false}]}""",
                """guest/tutor/setdata/{"CompletedPages":[{"PageId":"raid","CompletedValue":3,"IsFinished":true}]}""",
            ],
            _rest.Saves);
        Assert.False(_manager.SetCurrentPage(page));
    }

    [Fact]
    public void Next_page_ends_the_one_before()
    {
        Start();
        var (first, second) = (new TestPage("attack"), new TestPage("raid"));
        _manager.SetCurrentPage(first);
        _manager.SetCurrentPage(second);

        Assert.Equal("raid", _manager.CurrentPageId);
        Assert.False(first.View!.Exists);
        Assert.Equal(["Current tutorial page attack wasn't closed before the next page."], Errors);
        // The page that was pushed out is saved as unfinished at step 0, so it can be shown again
        // later.
        Assert.Contains("\"PageId\":\"attack\",\"CompletedValue\":0,\"IsFinished\":false", _rest.Saves.Single());

        // The first page has already been ended, so a late step from it must not change its
        // record.
        first.Complete(1);
        Assert.False(_manager.IsPageFinished("attack"));
        second.Terminate(markAsFinished: true);
        Assert.True(_manager.IsPageFinished("raid"));
    }

    [Fact]
    public void Page_that_is_over_at_once_leaves_the_screen_usable()
    {
        Start();
        // This page ends while it is being shown, and the call still counts as a success. The next
        // one is refused because it says it cannot be shown.
        Assert.True(_manager.SetCurrentPage(new TestPage("bet_x") { IsOverAtOnce = true }));
        Assert.False(_manager.SetCurrentPage(new TestPage("raid") { CanBeShown = false }));
        _game.Step();
        Assert.False(_game.Stage.Touches.IsLocked);
    }

    /// <summary>
    /// The order of the calls does not decide: "riot" wins over "attack" either way round, and
    /// "unlock_collections" wins over a "pet" that is set after it.
    /// </summary>
    [Theory]
    [InlineData("attack riot", "riot")]
    [InlineData("riot attack", "riot")]
    [InlineData("spin_until_campaign campaign", "campaign")]
    [InlineData("pet", "pet")]
    [InlineData("unlock_collections pet", "unlock_collections")]
    [InlineData("raid bet_x", "raid")]
    public void Blocked_tutorial_goes_on_with_the_latest_page(string pages, string expected)
    {
        // With "bet_x" finished, SetCurrentPage turns it down even while blocked, so in the last
        // case "raid" remains.
        Start(new CompletedTutorialPagesDataRecord("bet_x", 1, true));
        _blocker.Activate();
        foreach (string id in pages.Split(' '))
        {
            Assert.Equal(id != "bet_x", _manager.SetCurrentPage(new TestPage(id)));
        }

        _game.Step();
        Assert.False(_manager.TutorialIsActive);

        _blocker.Deactivate();
        _game.Step();
        Assert.Equal(expected, _manager.CurrentPageId);
        // A single change to true shows that the pages which lost were not opened and closed on
        // the way.
        Assert.Equal([true], _changes);
    }

    [Fact]
    public void Page_stays_held_back_when_the_blocker_returns_at_once()
    {
        Start();
        _blocker.Activate();
        _manager.SetCurrentPage(new TestPage("raid"));
        // Both calls fall into one frame. The page is released on the next step, where the blocker
        // is active again, so it has to stay held without being lost.
        _blocker.Deactivate();
        _blocker.Activate();
        _game.Step();
        Assert.Null(_manager.CurrentPageId);

        _blocker.Deactivate();
        _game.Step();
        Assert.Equal("raid", _manager.CurrentPageId);
    }

    [Fact]
    public void Error_of_a_page_that_was_held_back_is_reported()
    {
        Start();
        _game.ToleratesProblems = true;
        _blocker.Activate();
        // The page is set while blocked, so its exception comes up later inside the game loop and
        // not in this call. It must land in _game.Problems instead of vanishing.
        _manager.SetCurrentPage(new TestPage("raid") { Failure = new InvalidOperationException("No pits.") });
        _blocker.Deactivate();
        _game.Step();
        Assert.Equal("No pits.", Assert.Single(_game.Problems).Message);
    }

    [Fact]
    public void Steps_reached_during_a_save_go_out_together_after_it()
    {
        Start();
        // Keeps the first save open, so steps 2 and 3 have to wait and are merged into one save
        // that carries 3.
        _rest.Answer = null;
        List<bool> answers = [];
        _manager.RestoreTutorialPage("raid", 1, false, answers.Add);
        _manager.RestoreTutorialPage("raid", 2, false, answers.Add);
        _manager.RestoreTutorialPage("raid", 3, true, answers.Add);
        Assert.Single(_rest.Saves);

        _rest.Reply(true);
        _game.Step();
        // The three callbacks have been answered after the first Reply, before the second save
        // gets its own.
        Assert.Equal([true, true, true], answers);
        Assert.Equal(2, _rest.Saves.Count);
        Assert.Contains("\"CompletedValue\":3", _rest.Saves[1]);

        // Nothing new was recorded in the meantime, so this reply must not set off a third save.
        _rest.Reply(true);
        _game.Step();
        Assert.Equal(2, _rest.Saves.Count);
    }

    [Fact]
    public void Save_without_an_answer_fails_and_the_next_one_goes_out()
    {
        Start();
        _rest.Answer = () => null;
        var page = new TestPage("raid", final: 2);
        _manager.SetCurrentPage(page);
        page.Complete(1);
        Assert.Equal(["Failed to persist TutorialManager data."], Errors);

        // A failed save must not block the queue: the next step goes out as a second request.
        page.Complete(2);
        Assert.Equal(2, _rest.Saves.Count);
    }

    [Fact]
    public void Records_can_be_rewound()
    {
        Start(new CompletedTutorialPagesDataRecord("raid", 1, true), new CompletedTutorialPagesDataRecord("attack", 1, true));
        List<bool> answers = [];
        // Step 0 of an unknown page and a record equal to the stored one change nothing, so both
        // callbacks get true without a request.
        _manager.RestoreTutorialPage("riot", 0, false, answers.Add);
        _manager.RestoreTutorialPage("raid", 1, true, answers.Add);
        Assert.Equal([true, true], answers);
        Assert.Empty(_rest.Saves);

        // Going back to step 0 unfinished removes the record, which is why the save lists "attack"
        // alone.
        _manager.RestoreTutorialPage("raid", 0, false);
        Assert.False(_manager.IsPageFinished("raid"));
        Assert.Equal(
            """guest/tutor/setdata/{"CompletedPages":[{"PageId":"attack","CompletedValue":1,"IsFinished":true}]}""",
            _rest.Saves.Single());
    }

    /// <summary>
    /// Without the cast the array would be spread over the params object[] of Initialize, and each
    /// record would arrive as an argument of its own.
    /// </summary>
    private void Start(params CompletedTutorialPagesDataRecord[] records) => _manager.Initialize((object)records);
}
