using HoardQuest.Engine.Loop;
using HoardQuest.Game.Server.Http;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Server;

/// <summary>Shorter ways to ask: each request knows the type of its answer.</summary>
public static class RESTServiceExtensions
{
    private static readonly TimeSpan PauseAfterFailure = TimeSpan.FromSeconds(30);

    extension(IRESTService restService)
    {
        /// <inheritdoc cref="IRESTService.Get"/>
        public Task<TResponse?> Get<TResponse>(
            IRequest<TResponse> request, IRestClient? restClient = null, bool checkInternet = true, bool showError = true)
            where TResponse : class, IResponse => restService.Get<IRequest, TResponse>(request, restClient, checkInternet, showError);

        /// <inheritdoc cref="IRESTService.GetQueued"/>
        public Task<TResponse?> GetQueued<TResponse>(IRequest<TResponse> request)
            where TResponse : class, IResponse => restService.GetQueued<IRequest, TResponse>(request);

        /// <inheritdoc cref="IRESTService.Post"/>
        public Task<TResponse?> Post<TResponse>(IRequest<TResponse> request, IRestClient? restClient = null, bool showError = true)
            where TResponse : class, IResponse => restService.Post<IRequest, TResponse>(request, restClient, showError);

        /// <summary>
        /// Asks for something that is already the player's, again and again until it succeeds. Returns null only if that player isn't
        /// signed in any more.
        /// </summary>
        public async Task<TResponse?> GetAtLast<TResponse>(IRequest<TResponse> request)
            where TResponse : class, IResponse
        {
            string? user = restService.UserId.CurrentValue;
            while (restService.IsHere(user))
            {
                if (await restService.Get(request) is { } answer)
                {
                    return restService.IsHere(user) ? answer : null;
                }

                await Task.Delay(PauseAfterFailure, GameLoop.Current.RealTime);
            }

            return null;
        }

        /// <summary>A client that speaks for the user whose ID token this is.</summary>
        public IRestClient CreateRestClient(string token)
        {
            var client = restService.CreateRestClient();
            client.SetAuthenticator(new FirestoreAuthenticator(token));
            return client;
        }

        /// <summary>The key of a preference that is kept separately for each player on this computer.</summary>
        public string KeyOfPlayer(string preference) => $"{preference}_{restService.UserId.CurrentValue}";

        /// <summary>
        /// Lets the game change the balances itself until the server insists on its own again. Called before a request whose outcome the
        /// game adds itself: the server's document may bring that outcome earlier, and it would count twice.
        /// </summary>
        public void HoldBalancesBack()
        {
            if (restService.SyncData.CurrentValue is { force: true } last)
            {
                last.force = false;
            }
        }
    }
}
