/*
 * Checks how the game's calls to the server behave when answers are late, refused or missing, or
 * when the player changes meanwhile. Each test plays a game against a server through a network
 * whose Trouble delegate may delay, refuse or replace an answer. Hold uses it to keep matching
 * requests back until the shared gate opens, so a test can act while they are under way and then
 * release them. Game time moves only as far as Run, Until, Await or Step take it, which is why the
 * tests can count in seconds.
 */
using System.Net;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Tests.Foundation;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Server;

public sealed class GatewayTests : IDisposable
{
    private readonly PlayedGame _online = PlayedGame.OpenServices();
    /// <summary>
    /// Opening the gate must not run the held requests inside SetResult, so their continuations are
    /// queued instead.
    /// </summary>
    private readonly TaskCompletionSource _gate = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public void Dispose()
    {
        // Many tests have opened the gate already, hence the Try; otherwise requests still held
        // would hang while the game is being disposed.
        _gate.TrySetResult();
        _online.Dispose();
    }

    [Fact]
    public void Queued_questions_travel_together_and_are_answered_in_order()
    {
        // Only question 1 is held. Questions 2 and 3 may reach the server, so the list that stays
        // empty shows that they wait their turn behind 1.
        Hold("serverRoute/1");
        int before = _online.Network.Count("serverRoute/");
        List<int> answered = [];

        var all = Task.WhenAll(Enumerable.Range(1, 3).Select(AskInTurn).ToArray());
        _online.Run(2);
        // Three requests have gone out although the first has no answer yet: none waits for
        // another before it is sent.
        Assert.Equal(3, _online.Network.Count("serverRoute/") - before);
        Assert.Empty(answered);
        _gate.SetResult();
        _online.Await(all);

        Assert.Equal([1, 2, 3], answered);

        async Task AskInTurn(int number)
        {
            await _online.Rest.GetQueued(new ServerDataRequest(number));
            answered.Add(number);
        }
    }

    [Fact]
    public void What_one_player_has_asked_for_is_not_told_to_the_next()
    {
        // The question is asked as the first player and stays under way until the second has taken
        // over, so its answer comes too late and the caller gets null.
        Hold("serverRoute/1");
        var answer = _online.Rest.GetAtLast(new ServerDataRequest(1));
        _online.Await(_online.Container.Resolve<CloudAuth>().CreateUser("other@guest.example", "a-device-of-its-own"));
        _online.Await(_online.Rest.RefreshUserData());

        _gate.SetResult();

        Assert.Null(_online.Await(answer));
    }

    [Theory]
    [InlineData(false, 60)]
    [InlineData(true, 100)]
    public void A_silent_server_is_given_more_time_after_a_change_of_players(bool changes, int seconds)
    {
        if (changes)
        {
            _online.Await(_online.Container.Resolve<CloudAuth>().CreateUser("other@guest.example", "a-device-of-its-own"));
            _online.Await(_online.Rest.RefreshUserData());
        }

        _online.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.EndsWith("serverRoute/1", StringComparison.Ordinal)
                ? Network.StaySilent(_online.Game.Loop, cancellation)
                : pass(request, cancellation);
        var answer = _online.Ask();
        _online.Run(seconds - 1);
        Assert.Null(_online.See<ServerErrorWindow>());
        _online.Run(2);
        Assert.NotNull(_online.See<ServerErrorWindow>());
        // The network has to work again before the button is pressed, since the press sends the
        // question anew and the same task then brings the answer.
        _online.Network.Trouble = null;
        _online.Press<ServerErrorWindow>();
        Assert.NotNull(_online.Await(answer));
    }

    [Fact]
    public void Nobody_has_to_go_because_of_what_another_has_asked_for()
    {
        // Once the gate opens, the request gets a refused token instead of the server's answer. By
        // then another player is signed in, whom that refusal must not throw out.
        Hold("serverRoute/1", Network.RefuseToken);
        var answer = _online.Ask();
        _online.Await(_online.Container.Resolve<CloudAuth>().CreateUser("other@guest.example", "a-device-of-its-own"));
        _online.Await(_online.Rest.RefreshUserData());

        _gate.SetResult();

        Assert.Null(_online.Await(answer));
        Assert.Null(_online.See<RequestTimeoutWindow>());
    }

    [Fact]
    public void Nobody_has_to_go_because_he_signs_in_while_a_token_is_renewed()
    {
        Hold("accounts/refresh");
        _online.GiveUpFirstCall("serverRoute/1", isHeard: false);
        // Tokens may have been renewed before, so only a rise above this count shows that the
        // renewal is under way. The player must change after that moment, not earlier.
        int before = _online.Network.Count("accounts/refresh");
        var answer = _online.Ask();
        _online.Until(() => _online.Network.Count("accounts/refresh") > before, what: "a new token is asked for");
        _online.Await(_online.Container.Resolve<CloudAuth>().CreateUser("other@guest.example", "a-device-of-its-own"));

        _gate.SetResult();

        Assert.Null(_online.Await(answer));
        Assert.Null(_online.See<RequestTimeoutWindow>());
    }

    [Fact]
    public void Requests_without_an_answer_are_noted_while_the_game_is_minimised()
    {
        Hold("serverRoute/");
        // Two questions for path 1 and one for path 2, all held, give the counts 2 and 1 in the
        // note below.
        Task[] asked = [_online.Ask(), _online.Rest.Get(new ServerDataRequest(2)), _online.Ask()];
        _online.Run(0.1);
        var preferences = _online.Game.Systems.Preferences;

        _online.Window.Minimise();
        const string Noted =
            """{"Records":[{"Request":"anon/serverRoute/1","NumOfFails":2},{"Request":"anon/serverRoute/2","NumOfFails":1}]}""";
        Assert.Equal(Noted, preferences.GetString("unreceived_requests"));
        _online.Game.Systems.Log.IsEnabled = false;
        // A second instance on the same preferences plays the part of the next start. Reporting
        // without a name leaves the note in place; reporting with one writes it to the log, where
        // Recent has it even though the log is switched off.
        using (var nextStart = _online.Container.Create<UnreceivedRequests>())
        {
            nextStart.Report("");
            Assert.True(preferences.HasKey("unreceived_requests"));
            nextStart.Report("somebody");
        }

        Assert.Contains(_online.Game.Systems.Log.Recent, static line => line.Text == $"User somebody has unreceived messages: {Noted}");
        _online.Window.Restore();
        // The gate is still shut here, so the note goes because the window is back, not because
        // answers have come.
        Assert.False(preferences.HasKey("unreceived_requests"));
        _gate.SetResult();
        _online.Await(Task.WhenAll(asked));
    }

    [Fact]
    public void A_request_that_waits_for_the_line_is_not_noted()
    {
        _online.Network.Trouble = static (_, _, _) => Network.Refuse();
        var internet = _online.Container.Resolve<IInternetController>();
        // The game must know that the line is down before it asks. Otherwise the question would be
        // sent, and would rightly be noted as unanswered.
        _online.Until(() => !internet.InternetIsAvailable);
        var asked = _online.Ask();
        _online.Run(0.1);

        _online.Window.Minimise();

        Assert.False(_online.Game.Systems.Preferences.HasKey("unreceived_requests"));
        _online.Window.Restore();
        _online.Network.Trouble = null;
        Assert.NotNull(_online.Await(asked, 3));
    }

    [Fact]
    public void What_got_no_answer_before_the_game_died_is_known_at_the_next_start()
    {
        using TemporaryFolder folder = new();
        var systems = _online.Game.Systems;
        // This instance has a window and preferences of its own, so the note can only come from
        // the request watched here.
        ImaginaryWindow window = new();
        using UnreceivedRequests requests = new(new Preferences(folder.Path, systems.Loop, systems.Log), window, systems.Log);
        requests.Watch([new ServerDataRequest(1)]);

        window.Minimise();
        _online.Step();

        // Fresh preferences read the folder while the first ones are still undisposed: the note
        // must have reached the disk within one step of minimising, without an orderly end.
        Assert.True(new Preferences(folder.Path, systems.Loop, systems.Log).HasKey("unreceived_requests"));
    }

    [Fact]
    public void A_server_out_of_reach_is_asked_once_a_second_and_the_player_told_once()
    {
        _online.Network.Trouble = static (_, _, _) => Network.Refuse();
        var internet = _online.Container.Resolve<IInternetController>();
        _online.Until(() => !internet.InternetIsAvailable);
        int before = Probes();
        // One caller passes false and the other true, yet together they bring up a single
        // dialogue.
        Task[] waiting = [internet.RequireInternetAvailable(false), internet.RequireInternetAvailable(true)];

        _online.Run(10);
        // Ten seconds at one probe a second make ten, with one more or less allowed for where the
        // seconds fall.
        Assert.InRange(Probes() - before, 9, 11);
        Assert.Single(_online.Stage.Foreground.FindAll<InternetDialogueWindow>());
        _online.Press<InternetDialogueWindow>();
        _online.Run(0.1);
        Assert.Single(_online.Stage.Foreground.FindAll<InternetDialogueWindow>());

        _online.Network.Trouble = null;
        _online.Await(Task.WhenAll(waiting), 3);
        // The return of the line lets both callers go on but does not take the dialogue away.
        Assert.NotNull(_online.See<InternetDialogueWindow>());

        // The whole text is compared, so questions such as serverRoute/1 don't count as probes.
        int Probes() => _online.Network.Sent.Count(static sent => sent == "GET /anon/serverRoute");
    }

    [Fact]
    public void Requests_that_fail_together_are_sent_again_and_nobody_is_told_of_a_lost_connection()
    {
        _online.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath is var path && path.Contains("serverRoute/") && _online.Network.Count(path) < 3
                ? Network.Refuse()
                : pass(request, cancellation);

        _online.Await(Task.WhenAll(_online.Rest.Get(new ServerDataRequest(1)), _online.Rest.Get(new ServerDataRequest(2))));

        Assert.Null(_online.See<InternetDialogueWindow>());
    }

    [Fact]
    public void A_slow_computer_whose_server_has_just_started_isnt_cut_off()
    {
        _online.DelayAnswers(TimeSpan.FromSeconds(2.5), to: "anon/serverRoute");
        // A new controller has not yet heard from the server, so its first probe meets the delay.
        // The answer after 2.5 seconds must still count within the 3 allowed.
        using var internet = _online.Container.Create<InternetController>();

        _online.Await(internet.RequireInternetAvailable(true), 3);

        Assert.Null(_online.See<InternetDialogueWindow>());
    }

    [Fact]
    public void A_line_that_is_only_slow_keeps_nobody_waiting_for_another()
    {
        var internet = _online.Container.Resolve<IInternetController>();
        _online.DelayAnswers(TimeSpan.FromSeconds(3), to: "anon/serverRoute");
        _online.Await(internet.RequireInternetAvailable(true), 4);
        // The first slow answer may bring up the dialogue. Once it is pressed away, ten more
        // rounds at the same pace must not bring it back.
        _online.Press<InternetDialogueWindow>();

        for (int i = 0; i < 10; i++)
        {
            _online.Await(internet.RequireInternetAvailable(i == 5), 4);
            _online.Run(1);
            Assert.Null(_online.See<InternetDialogueWindow>());
        }

        Assert.True(internet.InternetIsAvailable);
    }

    [Fact]
    public void Who_tries_again_at_every_chance_gets_through_a_slow_line_too()
    {
        _online.DelayAnswers(TimeSpan.FromSeconds(8), to: "anon/serverRoute");
        var isThere = _online.Container.Resolve<IInternetController>().RequireInternetAvailable(true);

        _online.Until(
            () =>
            {
                // Each look at the condition moves the game on by a second and presses the button
                // whenever it is enabled. Those presses must not throw away the answer that needs
                // 8 seconds, or the 20 would run out.
                _online.Run(1);
                if (_online.See<InternetDialogueWindow>()?.Find<Button>() is { IsOn: true } again)
                {
                    _online.Click(again);
                }

                return isThere.IsCompleted;
            },
            seconds: 20,
            "the answer counts");
    }

    [Fact]
    public void Settings_are_read_once_however_many_ask_and_again_after_a_failure()
    {
        var container = _online.Container;
        container.Resolve<ProjectBuildSettings>().SetServerVersion(_online.Await(_online.Ask())!.serverVersion);
        var settings = container.Resolve<ISettingsRepository>();
        // The synchronous way only hands out what an earlier asynchronous read has brought, so it
        // throws here and returns the shared object further down.
        Assert.Throws<SettingsRepositoryException>(settings.GetSettings<WheelSettings>);
        _online.Network.Trouble = static (_, _, _) => Network.Answer(HttpStatusCode.ServiceUnavailable);
        Assert.Throws<HttpRequestException>(() => _online.Await(settings.GetSettingsAsync<WheelSettings>()));
        _online.Network.Trouble = null;
        // Counted after the failed read, so that the difference covers only the two callers who
        // ask together and share one request.
        int before = _online.Network.Count("settings/wheel");

        var both = _online.Await(Task.WhenAll(settings.GetSettingsAsync<WheelSettings>(), settings.GetSettingsAsync<WheelSettings>()));

        Assert.NotNull(both[0]);
        Assert.Same(both[0], both[1]);
        Assert.Same(both[0], settings.GetSettings<WheelSettings>());
        Assert.Equal(1, _online.Network.Count("settings/wheel") - before);
    }

    /// <summary>
    /// Takes the place of any earlier Trouble. The path matches anywhere, so "serverRoute/" holds
    /// every question and "serverRoute/1" just those that begin with 1. Once open, the gate stays
    /// open and later requests don't wait. Without an answer of its own, a released request goes on
    /// to the server.
    /// </summary>
    private void Hold(string path, Func<Task<HttpResponseMessage>>? answer = null) =>
        _online.Network.Trouble = async (request, pass, cancellation) =>
        {
            if (request.RequestUri!.AbsolutePath.Contains(path, StringComparison.Ordinal))
            {
                // The scope covers the wait alone and ends before the request is answered or
                // passed on.
                using (_online.Game.Loop.LetTimePass())
                {
                    await _gate.Task;
                }

                if (answer is not null)
                {
                    return await answer();
                }
            }

            return await pass(request, cancellation);
        };
}
