/*
 * Tests how balances and clock are taken over from a scripted server. The constructor intercepts
 * requests: the stream's body is fed from a pipe, and the record route answers with the latest
 * _record. Start sets the document and initializes syncing, Say makes the game ask for a record
 * with the force flag and time, and Tell pushes the document down the stream. Whether Say comes
 * before or after Start is part of what a test checks.
 */
using System.IO.Pipelines;
using System.Net;
using System.Text;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Tests.Player;

/// <summary>Balances and clock, with a server that says what the test wishes.</summary>
public sealed class SyncTests : IDisposable
{
    /// <summary>
    /// Milliseconds for one point of energy, that is 300 seconds.
    /// </summary>
    private const int Step = 300_000;

    private readonly PlayedGame _online = PlayedGame.OpenServices();
    private readonly ISyncDataManager _sync;
    private readonly PlayerModel _player = new();
    private Pipe _stream = new();
    private string _record = "";
    private string _document = "";

    public SyncTests()
    {
        // The fields are read when a request arrives, not here, so a test can change the record,
        // document or pipe between calls. Other paths go on to the usual network.
        _online.Network.Trouble = (request, pass, cancellation) => request.RequestUri!.AbsolutePath switch
        {
            "/stream" => Open(),
            "/anon/serverRoute/1" => Network.Answer(HttpStatusCode.OK, _record),
            string path when path.StartsWith("/stream/", StringComparison.Ordinal) => Listen(),
            _ => pass(request, cancellation),
        };
        _sync = _online.Container.Resolve<ISyncDataManager>();
        _player.MaxEnergy.Value = 50;
    }

    private DateTimeOffset Now => _online.Game.Loop.RealTime.GetUtcNow();

    public void Dispose() => _online.Dispose();

    /// <summary>
    /// 1,000,000 ms hold three full steps of 300,000 and a rest of 100,000: 10 becomes 13, with 200
    /// seconds to the next point. 120,000 ms hold none and leave 180 seconds. 48 stops at the
    /// maximum of 50, and 60 stays above it.
    /// </summary>
    [Theory]
    [InlineData(10, 1_000_000, 13, 200)]
    [InlineData(10, 120_000, 10, 180)]
    [InlineData(48, 1_000_000, 50, 200)]
    [InlineData(60, 1_000_000, 60, 200)]
    public void Energy_that_came_back_since_the_last_word_is_added(int energy, int elapsed, int expected, int secondsToNext)
    {
        Start(coins: 5, energy, elapsed);

        Say(force: true);

        Assert.Equal((5, expected), (_player.MoneyAmount.CurrentValue, _player.EnergyAmount.CurrentValue));
        if (expected < 50)
        {
            _online.Run(0.1);
            Assert.InRange(_player.RemainingTimeRestoreEnergy.CurrentValue.TotalSeconds, secondsToNext - 1, secondsToNext + 1);
        }
    }

    [Fact]
    public void Energy_that_has_just_come_back_is_there_although_the_server_has_said_nothing_since()
    {
        Say(force: false);
        // Starts two seconds short of a full step, so the balance is still 10; the three seconds
        // that follow complete it, and SyncAll alone must find the eleventh point.
        Start(coins: 5, energy: 10, elapsed: Step - 2000);
        Assert.Equal(10, _player.EnergyAmount.CurrentValue);
        _online.Run(3);

        _sync.SyncAll();

        Assert.Equal(11, _player.EnergyAmount.CurrentValue);
    }

    [Fact]
    public void Who_has_just_signed_in_waits_for_his_own_energy()
    {
        // The record is there before the player's document, and comes without force; the balances
        // must be taken over all the same. Of the 300 seconds 100 have passed, so about 200
        // remain.
        Say(force: false);
        Start(coins: 70, energy: 10, elapsed: 100_000);
        _online.Run(0.1);

        Assert.Equal((70, 10), (_player.MoneyAmount.CurrentValue, _player.EnergyAmount.CurrentValue));
        Assert.InRange(_player.RemainingTimeRestoreEnergy.CurrentValue.TotalSeconds, 199, 201);
    }

    [Fact]
    public void What_the_server_insists_on_during_a_show_is_taken_over_after_it()
    {
        Say(force: false);
        Start(coins: 70, energy: 10, elapsed: 0);
        // A local 0 differs from the document's 70, which shows whether a takeover has happened.
        _player.MoneyAmount.Value = 0;
        _sync.PauseForSync();
        // The second word has no force and must not cancel the first, which is still waiting for
        // the pause to end.
        Say(force: true);
        Say(force: false);
        Assert.Equal(0, _player.MoneyAmount.CurrentValue);

        _sync.RestoreSyncing();

        Assert.Equal(70, _player.MoneyAmount.CurrentValue);
    }

    [Fact]
    public void What_the_server_tells_during_a_show_isnt_taken_over_by_itself_after_it()
    {
        Start(coins: 70, energy: 10, elapsed: 0);
        Say(force: true);
        _sync.PauseForShow();
        _document = _document.Replace("\"coins\":70", "\"coins\":101", StringComparison.Ordinal);
        long told = 0;
        var documents = _online.Container.Resolve<IFirestoreProvider>().DefaultInstance;
        // A listener of its own proves that the 101 has arrived. Without it, the 70 at the end
        // could merely mean that the document was late.
        using var ear = documents.Listen<SyncPlayerModel>(_online.PlayerDocument, data => told = data?.coins ?? 0);
        Tell();
        _online.Until(() => told == 101, PlayedGame.AnyTime, "the document is there");

        _sync.RestoreSyncing();

        Assert.Equal(70, _player.MoneyAmount.CurrentValue);
    }

    [Fact]
    public void After_a_break_a_win_stands_until_the_latest_document_is_there()
    {
        Say(force: false);
        Start(coins: 70, energy: 10, elapsed: 0);
        _player.MoneyAmount.Value = 100;
        // Ends the body of the open stream. The new pipe must be in place before the game connects
        // again, since Open reads from whichever pipe the field holds.
        _stream.Writer.Complete();
        _stream = new Pipe();
        var documents = _online.Container.Resolve<IFirestoreProvider>().DefaultInstance;
        _online.Until(() => !documents.HasTold(_online.PlayerDocument), PlayedGame.AnyTime, "the stream breaks");

        // Until the document has been told anew, syncing must not put the old 70 over the local
        // 100.
        _sync.SyncAll();
        Assert.Equal(100, _player.MoneyAmount.CurrentValue);

        // No Tell is needed: when the game listens again, Listen sends the document as it stands
        // then.
        _document = _document.Replace("\"coins\":70", "\"coins\":101", StringComparison.Ordinal);
        _online.Until(() => _player.MoneyAmount.CurrentValue == 101, PlayedGame.AnyTime, "the latest document has the last word");
    }

    [Fact]
    public void Only_a_new_word_on_the_time_sets_the_clock()
    {
        Start(coins: 1, energy: 10, elapsed: 0);
        Say(force: false, clockBehind: 10);
        Assert.Equal(10, (Now - _sync.GetServerTime()).TotalSeconds, 0.1);

        _online.Run(60);
        // Repeats the document, which holds no current time. If the old time were applied once
        // more, the clock would be about 70 seconds behind instead of 10.
        Tell();
        _online.Run(0.5);

        Assert.Equal(10, (Now - _sync.GetServerTime()).TotalSeconds, 0.1);
    }

    [Fact]
    public void An_answer_waits_no_longer_for_a_stream_that_has_fallen_silent_and_takes_nothing_from_it()
    {
        Say(force: false);
        Start(coins: 1, energy: 10, elapsed: 0);
        // The three sources differ, so the result shows which one won: 4 locally, 3 in the answer,
        // 1 in the document.
        _player.MoneyAmount.Value = 4;
        using HttpResponseMessage answer = new(HttpStatusCode.OK) { Content = new StringContent("""{"slotMachineTurn":{"coins":3}}""") };
        answer.Headers.Add("Revision", "1000000");
        // Replaces the handler from the constructor, so a new stream now goes to the usual
        // network.
        _online.Network.Trouble = (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.StartsWith("/guest/random", StringComparison.Ordinal)
                ? Task.FromResult(answer)
                : pass(request, cancellation);
        int streams = _online.Network.Count("GET /stream");

        var spin = SpinAndSync();
        using (_online.Game.Loop.LetTimePass())
        {
            _online.Run(5.5);
        }

        // The spin returns its own 3 coins, while the model keeps 4: the SyncAll after the answer
        // has taken nothing from the silent stream.
        Assert.Equal((3, 4), (_online.Await(spin), _player.MoneyAmount.CurrentValue));
        _online.Until(() => _online.Network.Count("GET /stream") > streams, PlayedGame.AnyTime, "a new stream is opened");

        // Syncs directly after the answer, before the test reads the balance.
        async Task<long> SpinAndSync()
        {
            var answer = await _online.SendSpin();
            _sync.SyncAll();
            return answer!.slotMachineTurn.coins;
        }
    }

    /// <summary>
    /// The document has to be set before Initialize and the short run, in which the stream can
    /// deliver it. The elapsed milliseconds are counted back from the loop's clock, not the
    /// computer's.
    /// </summary>
    private void Start(int coins, int energy, int elapsed)
    {
        long updated = Now.ToUnixTimeMilliseconds() - elapsed;
        _document = $$$"""{"coins":{{{coins}}},"energy":{{{energy}}},"gameSlotModel":{"lastEnergyAutoUpdatedAt":{{{updated}}}}}""";
        _sync.Initialize(
            new GameModel { EnergyRecover = 1, IncreaseEnergyTimeout = Step }, _online.Container.Create<PlayerController>(_player));
        _online.Run(0.1);
    }

    private void Say(bool force, int clockBehind = 0)
    {
        long time = Now.AddSeconds(-clockBehind).ToUnixTimeMilliseconds();
        // JSON wants true and false in lower case, which C# wouldn't print for a bool.
        _record = $$$"""{"synchorizeData":{"force":{{{(force ? "true" : "false")}}},"currentTime":{{{time}}}}}""";
        // Waits for the answer, so the record has been received when Say returns.
        Assert.NotNull(_online.Await(_online.Ask()));
    }

    private async Task<HttpResponseMessage> Open()
    {
        // The pipe buffers this event until the game reads the body, which stays open until the
        // writer is completed.
        await Write("opened", """{"stream":"1"}""");
        return new HttpResponseMessage(HttpStatusCode.OK) { Content = new StreamContent(_stream.Reader.AsStream()) };
    }

    private Task<HttpResponseMessage> Listen()
    {
        Tell();
        return Network.Answer(HttpStatusCode.OK, "{}");
    }

    private void Tell() => _ = Write("document", $$"""{"address":"{{_online.PlayerDocument}}","data":{{_document}}}""");

    /// <summary>
    /// The blank line closes the event; without it the reader would go on waiting for more of it.
    /// </summary>
    private async Task Write(string kind, string json) =>
        await _stream.Writer.WriteAsync(Encoding.UTF8.GetBytes($"event: {kind}\ndata: {json}\n\n"));
}
