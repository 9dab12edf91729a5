/*
 * Puts the line to the server through refusals, cuts, silence, bad answers and expired tokens, and
 * checks what is sent again, what the player sees and that a spin is booked only once. The Trouble
 * hook stands between game and server: it can pass a request on, answer it itself or lose the
 * answer after the server has worked on it. Ask sends a harmless question and SendSpin a call that
 * changes the player, whose energy then falls by exactly 1. IsProbe tells the game's own checks of
 * the line from these calls; where probes pass, the game takes the line for sound and shows
 * ServerErrorWindow instead of InternetDialogueWindow.
 */
using System.Net;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Tests.Server;

public sealed class FaultTests : IDisposable
{
    private readonly PlayedGame _online = PlayedGame.OpenServices();

    public void Dispose() => _online.Dispose();

    /// <summary>
    /// The number is the tries in one round: a broken connection is tried 4 times, while an answer
    /// that can't be read is not repeated by itself.
    /// </summary>
    [Theory]
    [InlineData("refused", 4)]
    [InlineData("cut", 4)]
    [InlineData("unreadable", 1)]
    public void A_question_that_nothing_helps_is_asked_again_at_the_players_word(string trouble, int tries)
    {
        _online.Network.Trouble = (request, pass, cancellation) => IsProbe(request) ? pass(request, cancellation) : Fail(trouble);
        int before = _online.Network.Count("serverRoute/1");

        var asked = _online.Ask();
        _online.Press<ServerErrorWindow>();
        _online.Run(1);
        // The question made one round and the first press another, so 8 requests are expected for
        // a broken connection and 2 for an unreadable answer.
        Assert.Equal(2 * tries, _online.Network.Count("serverRoute/1") - before);
        _online.Network.Trouble = null;
        _online.Press<ServerErrorWindow>();

        Assert.NotNull(_online.Await(asked));
        Assert.Null(_online.See<RequestTimeoutWindow>());
    }

    /// <summary>
    /// One case is a break shorter than a second, the other lasts ten minutes; the latter is run in
    /// 60 steps of 10 seconds, and each step must find exactly one window.
    /// </summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(600)]
    public void A_spin_goes_on_by_itself_when_the_line_is_back_behind_a_window_that_stays(double seconds)
    {
        var before = _online.ReadPlayer();
        _online.Network.Trouble = static (_, _, _) => Network.Refuse();
        var spin = _online.SendSpin();
        for (double left = seconds; left > 0; left -= 10)
        {
            _online.Run(Math.Min(left, 10));
            Assert.Single(_online.Stage.Foreground.FindAll<InternetDialogueWindow>());
        }

        _online.Network.Trouble = null;
        // Nobody has pressed anything yet: the spin must finish within 5 seconds of the line's
        // return.
        Assert.NotNull(_online.Await(spin, 5));
        Assert.Equal(before.energy - 1, _online.ReadPlayer().energy);
        // Even ten seconds later the window still waits for the player and closes at his press.
        _online.Run(10);
        _online.Press<InternetDialogueWindow>();

        _online.Run(1);
        Assert.Null(_online.See<InternetDialogueWindow>());
    }

    [Fact]
    public void The_screen_stays_as_dark_when_a_player_tries_again_in_vain()
    {
        _online.Network.Trouble = static (_, _, _) => Network.Refuse();
        _online.SendSpin().Forget();
        var first = _online.WaitFor<InternetDialogueWindow>();

        _online.Press<InternetDialogueWindow>();
        for (int frame = 0; frame < 60; frame++)
        {
            _online.Step();
            var shades = _online.Stage.Foreground.FindAll<ColorRect>().Where(static rectangle => rectangle.Color == Inks.Dim);
            // The dim layers are added up, because the old window may fade while the new one
            // appears; a sum under 0.9 would be seen as a flicker.
            Assert.InRange(shades.Sum(static shade => shade.Alpha), 0.9f, 1.01f);
        }

        // A different window proves that the try really failed and that the old one didn't just
        // stay open.
        Assert.NotSame(first, _online.See<InternetDialogueWindow>());
    }

    [Fact]
    public void A_player_who_waits_on_a_silent_line_is_told_and_gets_the_answer_when_it_is_back()
    {
        // Continuations run asynchronously, so SetResult returns at once and doesn't carry the
        // waiting requests along on the test's thread.
        TaskCompletionSource isBack = new(TaskCreationOptions.RunContinuationsAsynchronously);
        _online.Network.Trouble = async (request, pass, cancellation) =>
        {
            // What is sent during the break arrives after it.
            using (_online.Game.Loop.LetTimePass())
            {
                await isBack.Task.WaitAsync(cancellation);
            }

            return await pass(request, cancellation);
        };
        var spin = _online.SendSpin();
        _online.Run(6);
        Assert.NotNull(_online.See<InternetDialogueWindow>());

        isBack.SetResult();

        Assert.NotNull(_online.Await(spin));
        // The held request itself was answered in the end, so it must not have been sent a second
        // time.
        Assert.Equal(1, _online.Network.Count("guest/random_debug"));
    }

    [Fact]
    public void A_player_who_signs_in_on_a_silent_line_is_told_and_is_in_soon_after_it_is_back()
    {
        // Even the probes stay silent here, and there is no running session yet to fall back on.
        _online.Network.Trouble = (_, _, cancellation) => Network.StaySilent(_online.Game.Loop, cancellation);
        var login = _online.Container.Resolve<IAccountManager>().Login(LoginType.Guest);
        _online.Run(6);
        Assert.NotNull(_online.See<InternetDialogueWindow>());

        _online.MendNetwork();

        Assert.True(_online.Await(login, 3).Successful);
    }

    /// <summary>
    /// Unlike a request that is only held up, one sent during this break is never answered, so the
    /// spin can succeed only by being sent again.
    /// </summary>
    [Fact]
    public void A_request_whose_connection_was_lost_in_a_break_is_sent_again_and_booked_once()
    {
        var before = _online.ReadPlayer();
        bool isBroken = true;
        _online.Network.Trouble = (request, pass, cancellation) =>
            isBroken ? Network.StaySilent(_online.Game.Loop, cancellation) : pass(request, cancellation);
        var spin = _online.SendSpin();
        _online.Run(6);
        isBroken = false;

        Assert.NotNull(_online.Await(spin, 15));
        _online.Run(1);

        Assert.Equal(before.energy - 1, _online.ReadPlayer().energy);
    }

    /// <summary>The first of two checks is answered late, and the second one fails meanwhile.</summary>
    [Fact]
    public void A_slow_line_keeps_its_connections()
    {
        int told = 0;
        using var listener = _online.Documents.Listen<SyncPlayerModel>(_online.PlayerDocument, _ => told++);
        _online.Until(() => told == 1, PlayedGame.AnyTime);
        // Each answer to a probe takes 1.5 seconds and every second probe is refused, so a failure
        // arrives while an earlier success is still on its way.
        _online.DelayAnswers(TimeSpan.FromSeconds(1.5), to: "anon/serverRoute");
        _online.RefuseCalls(to: "anon/serverRoute", every: 2);

        _online.Run(20);

        // A second stream request would mean that the connections had been thrown away because of
        // the one failed probe.
        Assert.Equal(1, _online.Network.Count("GET /stream"));
    }

    /// <summary>
    /// Each case lets the connections die at another kind of call: the spin, the renewal of the
    /// token or the reading of a document.
    /// </summary>
    [Theory]
    [InlineData("guest/random")]
    [InlineData("accounts/refresh")]
    [InlineData("documents/")]
    public void Everything_goes_on_soon_after_all_connections_have_died(string heard)
    {
        int told = 0;
        using var listener = _online.Documents.Listen<SyncPlayerModel>(_online.PlayerDocument, _ => told++);
        _online.Until(() => told == 1, PlayedGame.AnyTime);
        var before = _online.ReadPlayer();
        _online.KillConnections(at: heard);

        var spin = _online.SendSpin();
        var token = _online.Container.Resolve<CloudAuth>().GetToken(forceRefresh: true);
        var document = _online.Documents.Get<SyncPlayerModel>(_online.PlayerDocument);
        // All three run at the same time and share the 8 seconds, so none may sit out a long
        // timeout on a dead connection.
        _online.Await(Task.WhenAll(spin, token, document), 8);

        Assert.NotNull(_online.Await(spin));
        Assert.Equal(before.energy - 1, _online.ReadPlayer().energy);
        // The first request opened the stream and the second replaces it after its connection died
        // too.
        _online.Until(() => _online.Network.Count("GET /stream") == 2, 2, "changes are told again");
        Assert.Null(_online.See<InternetDialogueWindow>());
    }

    [Theory]
    [InlineData("refused")]
    [InlineData("cut")]
    public void A_question_outlives_a_short_break(string trouble)
    {
        // Two failures are fewer than the 4 tries of a round, so the third try succeeds without
        // any window.
        int failures = 2;
        _online.Network.Trouble = (request, pass, cancellation) =>
            IsProbe(request) || failures-- <= 0 ? pass(request, cancellation) : Fail(trouble);

        Assert.NotNull(_online.Await(_online.Ask()));

        Assert.Null(_online.See<RequestTimeoutWindow>());
    }

    [Fact]
    public void A_failed_status_is_tried_again_at_the_players_word_only()
    {
        _online.Network.Trouble = (request, pass, cancellation) =>
            IsProbe(request) ? pass(request, cancellation) : Network.Answer(HttpStatusCode.InternalServerError);
        var asked = _online.Ask();
        _online.Until(() => _online.See<ServerErrorWindow>() is not null);
        int sent = _online.Network.Count("serverRoute/1");
        _online.Run(30);
        // In 30 seconds without a press nothing more is sent, in contrast to a broken connection.
        Assert.Equal(sent, _online.Network.Count("serverRoute/1"));

        _online.Press<ServerErrorWindow>();
        _online.Run(2);
        // One press means one request and not a round of four.
        Assert.Equal(sent + 1, _online.Network.Count("serverRoute/1"));
        _online.Network.Trouble = null;
        _online.Press<ServerErrorWindow>();

        Assert.NotNull(_online.Await(asked));
        // The same failure gives null when the caller wants no error shown, so the code that asked
        // can go on.
        Assert.Null(_online.Await(AskInVain()));
    }

    [Fact]
    public void An_address_that_is_gone_leaves_only_the_way_out()
    {
        // The probes get this answer as well, since the hook makes no exception for them.
        _online.Network.Trouble = static (_, _, _) => Network.Answer(HttpStatusCode.NotFound);

        var asked = _online.Ask();
        _online.Press<RequestTimeoutWindow>();

        Assert.True(_online.Quit.IsThere);
        // The question stays open, so nothing behind the window goes on as if an answer had come.
        Assert.False(asked.IsCompleted);
    }

    [Fact]
    public void A_lost_answer_to_a_changing_call_is_asked_for_again_and_booked_once()
    {
        var before = _online.ReadPlayer();
        bool isLost = false;
        // The request reaches the server first and only its answer is lost, so the spin is already
        // booked when it is sent again. The flag loses a single answer; the repeated call gets
        // through.
        _online.Network.Trouble = async (request, pass, cancellation) =>
        {
            var answer = await pass(request, cancellation);
            if (isLost || !request.RequestUri!.AbsolutePath.Contains("guest/random_debug", StringComparison.Ordinal))
            {
                return answer;
            }

            isLost = true;
            return await Network.StaySilent(_online.Game.Loop, cancellation);
        };

        double began = _online.Game.Loop.RealTime.Seconds;
        var spin = _online.SendSpin();
        _online.Press<ServerErrorWindow>();

        Assert.NotNull(_online.Await(spin));
        Assert.Equal(before.energy - 1, _online.ReadPlayer().energy);
        Assert.Equal(2, _online.Network.Count("guest/random_debug"));
        // The player sees the window only after about a minute of silence, measured on the loop's
        // real time; the press then brings the answer almost at once.
        Assert.InRange(_online.Game.Loop.RealTime.Seconds - began, 60, 63);
    }

    /// <summary>
    /// The server has booked the spin when the connection is cut. The second request goes out
    /// without a window, and energy must still fall by 1 only.
    /// </summary>
    [Fact]
    public void A_changing_call_whose_connection_breaks_is_sent_again_and_booked_once()
    {
        var before = _online.ReadPlayer();
        bool isCut = false;
        _online.Network.Trouble = async (request, pass, cancellation) =>
        {
            var answer = await pass(request, cancellation);
            // Probes pass and don't use up the cut, so it hits the first real call.
            if (isCut || IsProbe(request))
            {
                return answer;
            }

            isCut = true;
            return await Network.Cut();
        };

        Assert.NotNull(_online.Await(_online.SendSpin()));

        Assert.Equal(before.energy - 1, _online.ReadPlayer().energy);
        Assert.Equal(2, _online.Network.Count("guest/random_debug"));
    }

    [Fact]
    public void Ten_calls_with_an_expired_token_share_one_renewal()
    {
        // Two hours put the token past its life, so all ten spins find it expired together.
        _online.ServerTime.Advance(TimeSpan.FromHours(2));
        int renewals = _online.Network.Count("accounts/refresh");

        var spins = Enumerable.Range(0, 10).Select(_ => _online.SendSpin()).ToArray();

        Assert.All(_online.Await(Task.WhenAll(spins)), Assert.NotNull);
        // One renewal serves all the spins; ten would mean that each call had asked for its own
        // token.
        Assert.Equal(renewals + 1, _online.Network.Count("accounts/refresh"));
    }

    [Fact]
    public void Tokens_that_are_refused_again_and_again_end_one_call_and_no_other()
    {
        _online.GiveUpCalls("random");

        Assert.Null(_online.Await(_online.SendSpin()));

        // The call is sent three times before it gives up with null, and the window tells the
        // player.
        Assert.Equal(3, _online.Network.Count("guest/random_debug"));
        Assert.NotNull(_online.See<RequestTimeoutWindow>());
        AssertUsable();
    }

    /// <summary>
    /// With showError off, the same refusal ends in null alone and opens no window.
    /// </summary>
    [Fact]
    public void Nobody_is_sent_out_of_the_game_for_a_question_that_it_asks_for_itself()
    {
        _online.GiveUpCalls("serverRoute/1");

        Assert.Null(_online.Await(_online.Ask(showError: false)));

        Assert.Null(_online.See<RequestTimeoutWindow>());
    }

    /// <summary>
    /// Only the bare address counts as a probe: "serverRoute" matches, and the question's
    /// "serverRoute/1" doesn't.
    /// </summary>
    private static bool IsProbe(HttpRequestMessage request) =>
        request.RequestUri!.AbsolutePath.EndsWith("serverRoute", StringComparison.Ordinal);

    /// <summary>
    /// Any other word gives a page with status 200, such as a hotel's login page: the request
    /// succeeds, but its body is no answer of the server.
    /// </summary>
    private static Task<HttpResponseMessage> Fail(string trouble) => trouble switch
    {
        "refused" => Network.Refuse(),
        "cut" => Network.Cut(),
        _ => Network.Answer(HttpStatusCode.OK, "<html>Welcome to the hotel's network</html>"),
    };

    /// <summary>
    /// Replaces the hook and leaves it in place, so a caller that goes on has to clear it.
    /// </summary>
    private Task<ServerDataResponse?> AskInVain()
    {
        _online.Network.Trouble = (request, pass, cancellation) =>
            IsProbe(request) ? pass(request, cancellation) : Network.Answer(HttpStatusCode.InternalServerError);
        return _online.Ask(showError: false);
    }

    /// <summary>
    /// Clears the trouble first, so a failure here means that the game itself was left in a bad
    /// state.
    /// </summary>
    private void AssertUsable()
    {
        _online.Network.Trouble = null;
        Assert.NotNull(_online.Await(_online.SendSpin()));
    }
}
