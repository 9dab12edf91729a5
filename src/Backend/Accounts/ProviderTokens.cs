using System.Security.Cryptography;
using System.Text;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Protocols;
using Microsoft.IdentityModel.Protocols.OpenIdConnect;
using Microsoft.IdentityModel.Tokens;

namespace HoardQuest.Backend.Accounts;

/// <summary>A provider whose ID tokens this server accepts.</summary>
/// <param name="Id">The provider's name, such as "facebook.com".</param>
/// <param name="ClientId">The id by which the provider knows the game.</param>
/// <param name="Keys">The issuer that the provider's tokens name, and the keys that they are signed with.</param>
internal sealed record KnownProvider(string Id, string ClientId, Lazy<BaseConfigurationManager> Keys)
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    /// <summary>A provider that publishes its keys on the web.</summary>
    public static KnownProvider At(string address, string id, string clientId) => new(id, clientId, new Lazy<BaseConfigurationManager>(
        () => new ConfigurationManager<OpenIdConnectConfiguration>(
            $"{address}/.well-known/openid-configuration",
            new OpenIdConnectConfigurationRetriever(),
            new HttpDocumentRetriever(new HttpClient { Timeout = Patience }))));
}

/// <summary>
/// Identifies a person by the ID token that a provider has signed, for this game and for this one sign-in. Knowing somebody's id at the
/// provider isn't enough to sign in.
/// </summary>
internal sealed class ProviderTokens(IReadOnlyList<KnownProvider> providers, TimeProvider time, ILogger logger)
{
    private static readonly TimeSpan Skew = TimeSpan.FromMinutes(5);

    // The claim "sub" must keep its name.
    private readonly Lazy<JsonWebTokenHandler> _reader = new(static () => new JsonWebTokenHandler { MapInboundClaims = false });

    /// <summary>The person who shows this token, or null if it doesn't prove who they are.</summary>
    public async Task<Provider?> Find(SignInRequest request)
    {
        if (request is not { Credential.Length: > 0, Nonce.Length: > 0 }
            || providers.FirstOrDefault(known => known.Id == request.ProviderId) is not { } provider
            || !await HasKeys(provider))
        {
            return null;
        }

        var token = await _reader.Value.ValidateTokenAsync(request.Credential, new TokenValidationParameters
        {
            ConfigurationManager = provider.Keys.Value,
            ValidAudience = provider.ClientId,
            ValidAlgorithms = [SecurityAlgorithms.RsaSha256],

            // A token needn't say from when on it is valid. Apple's don't.
            LifetimeValidator = (from, until, _, _) => !(from > Now + Skew) && Now - Skew < until,
        });
        if (!token.IsValid)
        {
            logger.LogWarning("A token from {Provider} was refused: {Reason}", provider.Id, token.Exception.GetType().Name);
            return null;
        }

        return token.ClaimsIdentity.FindFirst("nonce")?.Value == Digest(request.Nonce)
            && token.ClaimsIdentity.FindFirst("sub")?.Value is { Length: > 0 } person
                ? new Provider(provider.Id, person, "", "")
                : null;
    }

    private DateTime Now => time.GetUtcNow().UtcDateTime;

    private static string Digest(string nonce) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(nonce)));

    private async Task<bool> HasKeys(KnownProvider provider)
    {
        try
        {
            await provider.Keys.Value.GetBaseConfigurationAsync(CancellationToken.None);
            return true;
        }
        catch (Exception problem)
            when (problem is InvalidOperationException or IOException or HttpRequestException or OperationCanceledException)
        {
            logger.LogError("Nobody can sign in with {Provider}, whose keys can't be fetched: {Reason}", provider.Id, problem.Message);
            return false;
        }
    }
}
