/*
 * Stands in for the request service and the settings repository, entirely in memory. All request
 * methods end in Answer, which goes by the response type alone, so the content of a request has no
 * influence. Settings exist for villages only and are built from Levels, which VillageStage also
 * uses to convert the player's village.
 */
using HoardQuest.Game.Content;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Http;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Gallery.Village;

/// <summary>A fake server. It answers a request immediately if it was given a response of that kind, and otherwise never.</summary>
public sealed class PaperServer(params IResponse[] answers) : IRESTService, ISettingsRepository
{
    /// <summary>
    /// A level is the skin's position in LevelSkins.All, counted from 0.
    /// </summary>
    public static IReadOnlyList<VillageLevelSettings> Levels { get; } =
        [.. LevelSkins.All.Select((skin, level) => new VillageLevelSettings { level = level, skin = skin.ToString() })];

    public ReadOnlyReactiveProperty<string?> UserId { get; } = new ReactiveProperty<string?>("me");

    public ReadOnlyReactiveProperty<SyncDataModel?> SyncData { get; } = new ReactiveProperty<SyncDataModel?>();

    public ReadOnlyReactiveProperty<ServerDataModel?> ServerData { get; } = new ReactiveProperty<ServerDataModel?>();

    public Task<bool> Initialize() => Task.FromResult(true);

    public Task<TResponse?> GetQueued<TRequest, TResponse>(TRequest requestParameters)
        where TRequest : IRequest
        where TResponse : class, IResponse => Answer<TResponse>();

    public Task<TResponse?> Get<TRequest, TResponse>(
        TRequest requestParameters, IRestClient? restClient = null, bool checkInternet = true, bool showError = true)
        where TRequest : IRequest
        where TResponse : class, IResponse => Answer<TResponse>();

    public Task<TResponse?> Post<TRequest, TResponse>(TRequest request, IRestClient? restClient = null, bool showError = true)
        where TRequest : IRequest
        where TResponse : class, IResponse => Answer<TResponse>();

    public void UpdateUrl(ServerDataResponse response)
    {
    }

    public bool IsHere(string? uid) => uid == UserId.CurrentValue;

    public void RefreshUserId()
    {
    }

    public Task RefreshUserData() => Task.CompletedTask;

    public IRestClient CreateRestClient() => throw new NotSupportedException("There is no way to a server on paper.");

    /// <summary>
    /// The cast gives null for a settings type that VillageSettings doesn't fit, and that ends in
    /// the exception.
    /// </summary>
    public T GetSettings<T>()
        where T : class, ISettings =>
        new VillageSettings { levelSettings = Levels } as T
        ?? throw new NotSupportedException($"Nobody has written down {typeof(T).Name}.");

    /// <summary>
    /// GetSettings runs before there is a task, so an unknown type throws at the call itself
    /// instead of failing the task.
    /// </summary>
    public Task<T> GetSettingsAsync<T>()
        where T : class, ISettings => Task.FromResult(GetSettings<T>());

    /// <summary>
    /// The first answer of the type wins and is given again on each call. Without one the task
    /// stays pending for good: the caller gets neither null nor an error, and the scene stays in
    /// its waiting state.
    /// </summary>
    private Task<TResponse?> Answer<TResponse>()
        where TResponse : class =>
        answers.OfType<TResponse>().FirstOrDefault() is { } answer
            ? Task.FromResult<TResponse?>(answer)
            : new TaskCompletionSource<TResponse?>().Task;
}
