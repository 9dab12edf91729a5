/*
 * Checks what the player sees when something fails, and how he gets on from there. FailureWindows
 * offers windows whose button completes a task; ServerErrorWindowTaskController repeats a load
 * through such an offer until it yields a result, and ServicesStarter and GameStart use the same
 * path to start the server. The tests run the clock until a window has come in, press its button
 * and then look at the tasks and the windows left. The last two tests start a whole game on a
 * temporary folder, to prove that a failed start does not cost the player his identity.
 */
using HoardQuest.Backend.Storage;
using HoardQuest.Backend.Tuning;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.App;
using HoardQuest.Game.App.Loading;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Storage;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Tests.Foundation.Windows;

public sealed class FailureWindowsTests : WindowTest
{
    /// <summary>
    /// Each read makes a new instance over the same window manager, so a test whose calls must
    /// share one instance has to keep it in a variable, as the next test does.
    /// </summary>
    private FailureWindows Failures => new(Windows);

    [Fact]
    public void A_double_click_tries_again_once_and_at_once()
    {
        Windows.RegisterWindow<ServerErrorWindow>();
        int retries = 0;
        // Running synchronously, the continuation counts within the click itself. The count can
        // therefore be checked before the clock moves, which is what "at once" means here.
        Failures.OfferRetry(ServerErrorWindow.ID).ContinueWith(_ => retries++, TaskContinuationOptions.ExecuteSynchronously);
        var window = (ServerErrorWindow)Windows.GetWindow(ServerErrorWindow.ID)!;
        Game.Run(0.2);

        var button = window.Find<Button>()!;
        // The place is taken once, so that the second click lands on the same spot even though the
        // window has begun to leave.
        var place = button.ToWindow(button.Rectangle.Center);
        Game.Click(place);
        Game.Click(place);
        Assert.Equal(1, retries);
        // The old window is still leaving at this moment. The new offer must get a window of its
        // own and not be completed by the click that answered the old one.
        var next = Failures.OfferRetry(ServerErrorWindow.ID);
        Game.Run(1);

        Assert.Equal((false, false), (window.Exists, next.IsCompleted));
        Assert.Single(Windows.GetWindows());
    }

    [Fact]
    public void One_break_shows_one_window_and_the_way_out_never_hides_the_way_on()
    {
        Windows.RegisterWindow<ServerErrorWindow>();
        Windows.RegisterWindow<InternetDialogueWindow>();
        Windows.RegisterWindow<RequestTimeoutWindow>();
        var failures = Failures;
        var gone = failures.ShowWayOut();
        Assert.IsType<RequestTimeoutWindow>(Assert.Single(Windows.GetWindows()));
        Game.Run(1);

        // An offer to retry replaces the window that only leads out, and the later calls join it.
        // The task of the replaced window has to complete with the others, or its caller would
        // wait forever.
        Task[] waiting = [gone, failures.OfferRetry(ServerErrorWindow.ID), failures.OfferRetry(), failures.ShowWayOut()];
        Game.Run(1);
        Press((ServerErrorWindow)Assert.Single(Windows.GetWindows()));

        Assert.All(waiting, static task => Assert.True(task.IsCompletedSuccessfully));
        Assert.Empty(Windows.GetWindows());
    }

    [Fact]
    public void Windows_without_a_way_back_stay()
    {
        Game.Container.Bind<ProjectBuildSettings>().FromInstance(
            new ProjectBuildSettings(Game.Systems.Preferences, new BuildFile { StorePage = "https://example.org/game" }));
        var version = Open<NotActualVersionWindow>();
        Game.Run(0.6);
        // Unlike the retry button, this one counts each press, since the window stays and the
        // player may need the page again.
        Press(version);
        Press(version);
        Assert.Equal(2, Pages.Opened.Count);

        var timeout = Open<RequestTimeoutWindow>();
        Game.Run(1);
        Press(timeout);
        // The press asks the game to quit, but neither window may close and let the player go on.
        Assert.True(Quit.IsThere && version.IsActive && timeout.IsActive);
    }

    [Fact]
    public void Loading_asks_the_player_until_it_succeeds()
    {
        // Other windows wait behind a unique one, but the question whether to try again must not.
        Windows.RegisterWindow<ServerErrorWindow>();
        Windows.Show(new WaitLoaderWindow(Texts.LoadingScoreboardText), isUnique: true);
        // A null answer counts as failed. The first one is taken by Load itself, so two are left
        // when the window first appears, one after the first press and none after the second,
        // which brings the result.
        Queue<string?> answers = new([null, null, "a village"]);
        var loading = new ServerErrorWindowTaskController(Failures).Load(() => Task.FromResult(answers.Dequeue()));
        for (int left = 2; left > 0; left--)
        {
            Game.Run(1);
            Assert.Equal(left, answers.Count);
            Press((ServerErrorWindow)Windows.GetWindow(ServerErrorWindow.ID)!);
        }

        Assert.Equal("a village", Game.Await(loading));
        Assert.Null(Windows.GetWindow(ServerErrorWindow.ID));
    }

    [Fact]
    public void Loading_that_breaks_does_not_ask()
    {
        Windows.RegisterWindow<ServerErrorWindow>();
        ServerErrorWindowTaskController controller = new(Failures);
        // An exception is handed on to the caller without a window; only a default result, such as
        // the false below, leads to the question.
        Assert.Throws<TimeoutException>(() => Game.Await(controller.Load<bool>(() => throw new TimeoutException())));
        Assert.Empty(Windows.GetWindows());

        var refused = controller.Load(() => Task.FromResult(false));
        Game.Run(1);
        Assert.False(refused.IsCompleted);
        Assert.Single(Windows.GetWindows());
    }

    [Fact]
    public void What_keeps_the_server_from_starting_is_told()
    {
        Windows.RegisterWindow<ServerErrorWindow>();
        // Each attempt takes the next problem, in the order of the expected texts below.
        // FileNotFoundException is an IOException too but has another text, so the more special
        // type must be recognised first.
        Queue<Exception> problems = new(
            [
                new FolderInUseException("data", new IOException()), new IOException(), new TuningException(""), new FileNotFoundException(),
                new InvalidOperationException(),
            ]);
        ServicesStarter services = new(
            Game.Container, () => throw problems.Dequeue(), new ServerErrorWindowTaskController(Failures),
            new Preferences(), new Log(TimeProvider.System));
        _ = services.Start();
        foreach (var expected in new[]
            { Texts.ErrorTakenText, Texts.ErrorDiskText, Texts.ErrorFilesText, Texts.ErrorFilesText, Texts.ErrorServerText })
        {
            Game.Run(1);
            var window = (ServerErrorWindow)Windows.GetWindow(ServerErrorWindow.ID)!;
            // No text table is bound here, and the comparison relies on labels showing the key
            // itself.
            Assert.Contains(window.FindAll<Label>(), label => label.Text == expected.Key);
            // The last window is left unanswered, because another attempt would find the queue
            // empty.
            if (problems.Count > 0)
            {
                Press(window);
            }
        }
    }

    [Fact]
    public void Who_has_waited_for_another_window_plays_on_as_the_same_player()
    {
        using TemporaryFolder folder = new();
        using HeadlessGame game = new(new Surroundings { DataFolder = folder.Path });
        bool isTaken = true;
        // The delegate reads isTaken at each attempt, so that clearing the variable later lets the
        // next attempt through.
        GameStart.Show(
            game.Systems,
            () => isTaken
                ? throw new FolderInUseException(folder.Path, new IOException())
                : Task.FromResult(ServerSettings.At("http://127.0.0.1:9")));
        game.ToleratesProblems = true;
        game.Until(() => game.Stage.Find<ServerErrorWindow>() is not null, what: "he is told of the other window");
        game.Run(1);
        Assert.False(File.Exists(folder["preferences.json"]), "Whoever waits has written to the other game's folder.");
        // This plays the other game, which writes a new player to the shared folder while the
        // first one waits.
        Preferences other = new(folder.Path, game.Loop, game.Systems.Log);
        PersistentManager records = new(other, new ImaginaryWindow(), game.Loop, game.Systems.Log, dataFolder: null);
        string player = game.Await(new Installation(other, records).Identify());

        // The retry must read the preferences afresh. Had the game kept the empty ones from before
        // the wait, it would make up a second player.
        isTaken = false;
        game.Run(1);
        game.Click(game.Stage.Find<ServerErrorWindow>()!.Find<Button>()!);
        game.Until(() => game.Container.IsBound<IDevice>(), what: "the services are there");

        Assert.Equal(player, game.Await(game.Container.Resolve<IDevice>().Identify()));
    }

    [Fact]
    public void Who_may_not_read_his_own_files_is_told_so_and_begins_no_new_game()
    {
        using TemporaryFolder folder = new();
        // The system refuses to read a folder as a file, even to an administrator.
        Directory.CreateDirectory(folder["preferences.json"]);
        using HeadlessGame game = new(new Surroundings { DataFolder = folder.Path });
        GameStart.Show(game.Systems, static () => Task.FromResult(ServerSettings.At("http://127.0.0.1:9")));
        game.ToleratesProblems = true;
        game.Until(() => game.Stage.Find<ServerErrorWindow>() is not null, what: "he is told");
        game.Run(1);

        // The obstacle gives way to a readable file with a known installation. Finding that name
        // again shows that the failed reading was neither kept nor written back as an empty file.
        Directory.Delete(folder["preferences.json"]);
        File.WriteAllText(folder["preferences.json"], """{"integers":{},"floats":{},"strings":{"installation":"Marina"}}""");
        game.Click(game.Stage.Find<ServerErrorWindow>()!.Find<Button>()!);
        game.Until(() => game.Container.IsBound<IDevice>(), what: "the services are there");

        Assert.Equal("Marina", game.Await(game.Container.Resolve<IDevice>().Identify()));
    }

    /// <summary>
    /// Clicks the first button found in the window and does not run the clock, so the caller must
    /// first let the window come in.
    /// </summary>
    private void Press(Engine.Nodes.Node window) => Game.Click(window.Find<Button>()!);
}
