/*
 * Checks that listeners to the player's document hear its latest state, in the right order with
 * the answers to calls and after breaks of the stream. Listen subscribes Hear, which collects each
 * state in _heard; tests wait for the first one before they make trouble, so that later counts
 * start from 1. Trouble is made through the network hook, by stopping the server or by renewing
 * connections. Spins serve as the changes, and ReadPlayer tells what the document should hold.
 */
using System.Net;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Http;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Tests.Server;

public sealed class CloudTests : IDisposable
{
    /// <summary>
    /// The test framework creates a new instance for each test, so neither the game nor the
    /// collected states are shared.
    /// </summary>
    private readonly PlayedGame _online = PlayedGame.OpenServices();
    private readonly List<SyncPlayerModel?> _heard = [];

    public void Dispose() => _online.Dispose();

    [Fact]
    public void An_answer_comes_after_the_documents_that_it_changed()
    {
        using var listener = Listen();
        _online.Until(() => _heard.Count > 0);
        for (int call = 0; call < 30; call++)
        {
            Assert.NotNull(_online.Await(_online.SendSpin()));
            // Nothing runs between the answer and this look, so the news must have come before the
            // answer was handed over.
            var heard = _heard[^1];
            Assert.Equal(_online.ReadPlayer(), heard);
        }

        // One state comes on subscribing and one with each of the 30 spins, with none doubled or
        // left out.
        Assert.Equal(31, _heard.Count);
    }

    [Fact]
    public void An_answer_that_still_waits_for_its_documents_troubles_nobody_when_the_game_closes()
    {
        using var listener = Listen();
        _online.Until(() => _heard.Count > 0);
        // The answer claims a revision far beyond what the documents will reach, so the spin goes
        // on waiting for them.
        _online.Network.Trouble = static async (request, pass, cancellation) =>
        {
            var answer = await pass(request, cancellation);
            if (answer.Headers.Remove("Revision"))
            {
                answer.Headers.Add("Revision", "1000000");
            }

            return answer;
        };
        var spin = _online.SendSpin();
        for (int look = 0; look < 100; look++)
        {
            // No frame can pass, since the game's clock stands still while a call is under way.
            _online.Game.Loop.MainThread.RunPosted();
            Thread.Sleep(2);
        }

        _online.Network.Trouble = null;
        _online.StartAgain();

        // The task may be cancelled or still open, for both leave Exception null; only a fault
        // would fail here.
        Assert.Null(spin.Exception);
    }

    [Fact]
    public void Listeners_hear_the_present_state_when_the_server_is_back()
    {
        using var listener = Listen();
        _online.Until(() => _heard.Count > 0);

        _online.StopServer();
        // The first request opened the stream, and the second is the first try after the break.
        _online.Until(() => _online.Network.Count("GET /stream") == 2, PlayedGame.AnyTime, "the break is noticed");
        _online.Run(20);
        Assert.Single(_heard);
        // Over 20 seconds the tries come about once a second, neither in a rush nor with growing
        // pauses, and the listener hears nothing meanwhile.
        Assert.InRange(_online.Network.Count("GET /stream"), 20, 22);
        _online.RestartServer();

        _online.Until(() => _heard.Count > 1, 2, "the present state has come again");
        Assert.NotNull(_online.Await(_online.SendSpin()));
        Assert.Equal(_online.ReadPlayer(), _heard[^1]);
    }

    [Fact]
    public void Listeners_hear_at_once_when_a_line_that_was_dead_carries_answers_again()
    {
        using var listener = Listen();
        _online.Until(() => _heard.Count > 0);
        // Only the stream itself is silent; other calls pass, and the later spin's answer shows
        // that the line is alive.
        _online.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath == "/stream"
                ? Network.StaySilent(_online.Game.Loop, cancellation) : pass(request, cancellation);
        _online.Documents.Reconnect();
        _online.Until(() => _online.Network.Count("GET /stream") == 2, PlayedGame.AnyTime, "the line is tried");
        _online.Run(3);
        Assert.Single(_heard);
        _online.MendNetwork();

        Assert.NotNull(_online.Await(_online.SendSpin()));

        // The news comes from other threads, while the game's seconds pass in no time.
        for (int frame = 0; frame < 240 && _heard.Count == 1; frame++)
        {
            _online.Step();
            Thread.Sleep(2);
        }

        // Exactly one more state is heard; the loop stops at the first news or after 240 frames.
        Assert.Equal(2, _heard.Count);
    }

    [Fact]
    public void What_is_known_when_the_stream_breaks_isnt_taken_for_the_latest()
    {
        using var listener = Listen();
        _online.Until(() => _heard.Count > 0);
        _online.RefuseCalls(to: "/stream");
        // The wait begins before the connections are renewed. No revision reaches long.MaxValue,
        // so only the break can end it, and then the document must no longer count as told.
        var isLatest = Wait();

        _online.Container.Resolve<Connections>().Renew();

        Assert.False(_online.Await(isLatest, PlayedGame.AnyTime));

        async Task<bool> Wait()
        {
            await _online.Documents.Reached(long.MaxValue);
            return _online.Documents.HasTold(_online.PlayerDocument);
        }
    }

    [Fact]
    public void A_document_that_the_server_cant_tell_of_for_a_moment_is_heard_a_little_later()
    {
        bool isAtALoss = true;
        // The slash at the end matters: requests for single documents fail, while the stream at
        // "/stream" stays open.
        _online.Network.Trouble = (request, pass, cancellation) =>
            isAtALoss && request.RequestUri!.AbsolutePath.StartsWith("/stream/", StringComparison.Ordinal)
                ? Network.Answer(HttpStatusCode.BadGateway) : pass(request, cancellation);
        using var listener = Listen();
        _online.Until(() => _online.Network.Count("POST /stream/") == 2, what: "it is asked for again");
        isAtALoss = false;

        _online.Until(() => _heard.Count > 0, what: "it is told");
        // The question for the document was repeated on the same stream, without a new connection.
        Assert.Equal(1, _online.Network.Count("GET /stream"));
    }

    /// <summary>
    /// Twenty quick changes of mind must not leave the last subscription forgotten, whatever order
    /// the requests arrive in.
    /// </summary>
    [Fact]
    public void Whoever_stops_listening_and_starts_again_at_once_is_told()
    {
        for (int turn = 0; turn < 20; turn++)
        {
            Listen().Dispose();
        }

        using var listener = Listen();
        _online.Run(0.1);
        Assert.NotNull(_online.Await(_online.SendSpin()));
        Assert.Equal(_online.ReadPlayer(), _heard[^1]);
    }

    [Fact]
    public void One_listeners_fault_is_reported_and_costs_no_other_its_news()
    {
        _online.Game.ToleratesProblems = true;
        // The faulty listener subscribes before the good one, so an exception that stopped the
        // round could cost the second its news.
        using var faulty = _online.Documents.Listen<SyncPlayerModel>(
            _online.PlayerDocument, static _ => throw new InvalidOperationException("No room for coins."));
        using var listener = Listen();
        _online.Until(() => _heard.Count > 0);

        Assert.NotNull(_online.Await(_online.SendSpin()));

        Assert.Equal(_online.ReadPlayer(), _heard[^1]);
        Assert.All(_online.Game.Problems, static problem => Assert.Equal("No room for coins.", problem.Message));
        // Assert.All also passes on an empty list, so this makes sure that the fault was reported
        // at all.
        Assert.NotEmpty(_online.Game.Problems);
    }

    [Fact]
    public void After_a_change_of_player_the_new_one_is_listened_to()
    {
        using var first = Listen();
        _online.Until(() => _heard.Count > 0);
        // The old subscription ends before the player changes, and the list is cleared afterwards,
        // so only the new player's states are compared.
        first.Dispose();
        var newcomer = _online.Await(_online.Container.Resolve<CloudAuth>().CreateUser("other@guest.example", "a-device-of-its-own"));
        _online.Await(_online.Rest.RefreshUserData());
        _heard.Clear();

        using var second = _online.Documents.Listen<SyncPlayerModel>($"users/{newcomer.Uid}", Hear);
        Assert.NotNull(_online.Await(_online.SendSpin()));
        Assert.Equal(_online.Await(_online.Documents.Get<SyncPlayerModel>($"users/{newcomer.Uid}")), _heard[^1]);
    }

    [Fact]
    public void Documents_can_be_read_on_a_computer_whose_clock_is_slow()
    {
        // From here the server's clock is ten minutes ahead of the computer's, and both go on from
        // there.
        _online.ServerTime.Advance(TimeSpan.FromMinutes(10));
        Assert.NotNull(_online.Await(_online.SendSpin()));

        // The token has expired, and by the computer's clock it hasn't.
        _online.Pass(TimeSpan.FromMinutes(55), secondsPerFrame: 60);

        Assert.NotNull(_online.ReadPlayer());
    }

    private IDisposable Listen() => _online.Documents.Listen<SyncPlayerModel>(_online.PlayerDocument, Hear);

    private void Hear(SyncPlayerModel? player) => _heard.Add(player);
}
