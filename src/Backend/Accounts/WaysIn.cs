using HoardQuest.Protocol.App;

namespace HoardQuest.Backend.Accounts;

/// <summary>
/// The providers with whose accounts players can sign in: Facebook and Apple if the build is set up for them, test people for developers.
/// </summary>
internal sealed class WaysIn
{
    private readonly TestPeople? _people;
    private readonly TokenPage? _tokens;

    public WaysIn(ServerOptions options, ILogger logger)
    {
        if (options.IsForDevelopers)
        {
            _people = new TestPeople(options.TimeProvider);
            Providers = _people.Providers;
        }
        else
        {
            Providers = [.. FindProviders(options.Build)];
            _tokens = Providers.Count == 0 ? null
                : new TokenPage(
                    SignInSecrets.Read(options.DataFolder),
                    options.Build.FacebookAppId,
                    options.Build.AppleServicesId,
                    options.TimeProvider,
                    logger);
        }
    }

    public IReadOnlyList<KnownProvider> Providers { get; }

    public void Map(IEndpointRouteBuilder routes)
    {
        if (Providers.Count > 0)
        {
            ReturnPage.Map(routes);
            _people?.Map(routes);
            _tokens?.Map(routes);

            // Every browser asks for it.
            routes.MapGet("/favicon.ico", static () => TypedResults.NoContent());
        }
    }

    private static IEnumerable<KnownProvider> FindProviders(BuildFile build)
    {
        if (build.FacebookAppId.Length > 0)
        {
            yield return KnownProvider.At("https://www.facebook.com", AccountService.FacebookProvider, build.FacebookAppId);
        }

        if (build is { AppleServicesId.Length: > 0, SignInPages.Length: > 0 })
        {
            yield return KnownProvider.At("https://appleid.apple.com", AccountService.AppleProvider, build.AppleServicesId);
        }
    }
}
