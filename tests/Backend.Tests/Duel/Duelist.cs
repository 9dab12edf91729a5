using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend.Tests.Duel;

/// <summary>A player who has joined a duel and calls the server as the game does.</summary>
internal sealed class Duelist(TestServer server, TestPlayer player, JoinToDuelQueueResponse joined)
{
    public const int Tokens = 5;

    public string Uid => player.Uid;

    public JoinToDuelQueueResponse Joined => joined;

    public string Room => joined.roomID;

    /// <summary>A new player, who has some tokens, searches.</summary>
    public static async Task<Duelist> Search(TestServer server, bool isGuided = false)
    {
        var player = await server.Join();
        await server.Change(player, state => state.AddDuelTokens(Tokens));
        return await Search(server, player, isGuided);
    }

    public static async Task<Duelist> Search(TestServer server, TestPlayer player, bool isGuided = false) =>
        new(server, player, (await player.Ask<JoinToDuelQueueResponse>(
            isGuided ? new JoinToTutorialDuelQueueRequest() : new JoinToDuelQueueRequest("1")))!);

    /// <summary>Two players who search at the same time.</summary>
    public static async Task<(Duelist First, Duelist Second)> SearchTogether(TestServer server) =>
        (await Search(server), await Search(server));

    public Task<Duelist> SearchAgain(bool isGuided = false) => Search(server, player, isGuided);

    public Task<T?> Ask<T>(Request<T> request)
        where T : class, IResponse =>
        player.Ask(request);

    public async Task<SecondPlayerResponse> FindRival() => (await Ask(new SecondPlayerRequest(Room)))!;

    public async Task<DuelRoom> Ready(int round)
    {
        await Ask(new DuelReadyRequest(Room, round));
        return await Look();
    }

    public async Task<DuelRoom> Check(int round)
    {
        await Ask(new DuelRoundCheckRequest(Room, round));
        return await Look();
    }

    /// <summary>Tells the server that the lesson has paused for so long to explain something.</summary>
    public Task Resume(TimeSpan pause)
    {
        DuelAddTimerSecondsRequest request = new(Room, (int)pause.TotalSeconds);
        return player.Post(request.Address, request);
    }

    /// <summary>Throws what the test wants; ordinary duels leave it to chance.</summary>
    public async Task<DuelRoom> Throw(DiceResult? face = null)
    {
        Assert.NotNull(await Ask(new DuelDiceRequest(Room, face)));
        return await Look();
    }

    public async Task<DuelRoom> Look()
    {
        var answer = await player.Get($"documents/duels/{Room}");
        return ProtocolJson.Read<DuelRoom>(answer.Body!["data"]!.ToJsonString())!;
    }

    public DuelPlayer In(DuelRoom room) => room.players.Single(side => side.userId == Uid);

    public Task<SyncPlayerModel> Balances() => player.Balances();

    public Task Change(Action<Backend.Players.Player> change) => server.Change(player, change);

    /// <summary>Nothing is left of a duel that nobody comes back to. Otherwise the database would grow with each one.</summary>
    public Task AssertCleared() => Change(state => Assert.Null(state.Call.Documents.Find<DuelRoom>($"duels/{Room}")));

    public Task StartGameAgain() => player.Get("guest/gameModel");
}
