/*
 * Plays the game's server in tests without any network. A posted request is recorded and left
 * pending until the test calls Answer, GiveUp or Fail, each of which settles the oldest one, while
 * a Get is passed at once to the Answers function. Because a spin stays open until the test ends
 * it, a test can look at the machine while the reels still roll.
 */
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Http;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Tests.Slot;

/// <summary>Answers spins as the test says, and when it says so.</summary>
internal sealed class ScriptedServer : IRESTService
{
    /// <summary>
    /// First in, first out. Settling when nothing is pending throws an InvalidOperationException,
    /// which shows a test that its press has sent no request.
    /// </summary>
    private readonly Queue<TaskCompletionSource<SlotMachineTurnResponse?>> _unanswered = new();

    /// <summary>Everything that the game has asked.</summary>
    public List<IRequest> Requests { get; } = [];

    /// <summary>What it says to questions that are not about spins.</summary>
    public Func<IRequest, Task<IResponse?>> Answers { get; set; } = static _ => Task.FromResult<IResponse?>(null);

    /// <summary>
    /// The second null switches off the comparison of values, so subscribers hear of a value even
    /// when it equals the one before.
    /// </summary>
    public ReactiveProperty<SyncDataModel?> SyncData { get; } = new(null, null);

    public ReactiveProperty<string?> UserId { get; } = new("player");

    public ReadOnlyReactiveProperty<ServerDataModel?> ServerData { get; } = new ReactiveProperty<ServerDataModel?>(null);

    ReadOnlyReactiveProperty<string?> IRESTService.UserId => UserId;

    ReadOnlyReactiveProperty<SyncDataModel?> IRESTService.SyncData => SyncData;

    public void Answer(SlotMachineTurnParameters turn) => _unanswered.Dequeue().SetResult(new() { slotMachineTurn = turn });

    /// <summary>Three symbols, and what they pay.</summary>
    public void Answer(SlotType left, SlotType middle, SlotType right, long coins = 0, int energy = 0, int shield = 0) => Answer(new()
    {
        leftTarget = left, middleTarget = middle, rightTarget = right, coins = coins, energy = energy, shield = shield, numSpins = 20,
    });

    /// <summary>
    /// The request ends without an error but also without a response, so the caller gets null.
    /// </summary>
    public void GiveUp() => _unanswered.Dequeue().SetResult(null);

    /// <summary>
    /// The exception comes out of the caller's await on Post, as if the connection had failed.
    /// </summary>
    public void Fail() => _unanswered.Dequeue().SetException(new HttpRequestException("Connection refused"));

    public async Task<TResponse?> Post<TRequest, TResponse>(TRequest request, IRestClient? restClient = null, bool showError = true)
        where TRequest : IRequest
        where TResponse : class, IResponse
    {
        Requests.Add(request);
        TaskCompletionSource<SlotMachineTurnResponse?> answer = new();
        // Requests of all types join the same queue, so a post that is not a spin would take the
        // next answer meant for one.
        _unanswered.Enqueue(answer);
        // The answer is a SlotMachineTurnResponse. A caller that expects another type gets null
        // from the cast and no exception.
        return await answer.Task as TResponse;
    }

    public async Task<TResponse?> Get<TRequest, TResponse>(
        TRequest requestParameters, IRestClient? restClient = null, bool checkInternet = true, bool showError = true)
        where TRequest : IRequest
        where TResponse : class, IResponse
    {
        Requests.Add(requestParameters);
        // Unless a test sets Answers, the result is null. It is null as well when the answer has a
        // type other than the one asked for.
        return await Answers(requestParameters) as TResponse;
    }

    public Task<TResponse?> GetQueued<TRequest, TResponse>(TRequest requestParameters)
        where TRequest : IRequest
        where TResponse : class, IResponse => Get<TRequest, TResponse>(requestParameters);

    public Task<bool> Initialize() => Task.FromResult(true);

    public void UpdateUrl(ServerDataResponse response)
    {
    }

    public bool IsHere(string? uid) => uid == UserId.CurrentValue;

    public void RefreshUserId()
    {
    }

    public Task RefreshUserData() => Task.CompletedTask;

    public IRestClient CreateRestClient() => throw new NotSupportedException();
}
