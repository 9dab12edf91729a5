using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Tokens;

namespace HoardQuest.Backend.Accounts;

/// <summary>
/// The secrets that Facebook and Apple have given the game's makers. They stand in signIn.json beside the data, and in no build.
/// </summary>
internal sealed record SignInSecrets
{
    public const string File = "signIn.json";

    public string FacebookSecret { get; init => field = value ?? ""; } = "";

    public string AppleTeam { get; init => field = value ?? ""; } = "";

    public string AppleKeyId { get; init => field = value ?? ""; } = "";

    /// <summary>The private key, as Apple gives it out.</summary>
    public string AppleKey { get; init => field = value ?? ""; } = "";

    public static SignInSecrets Read(string folder)
    {
        string file = Path.Combine(folder, File);
        try
        {
            return System.IO.File.Exists(file)
                ? ProtocolJson.ReadByHand(System.IO.File.ReadAllText(file), SecretsTypes.Default.SignInSecrets) ?? new()
                : new();
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{file} can't be read: {error.Message}", error);
        }
    }
}

[JsonSourceGenerationOptions(JsonSerializerDefaults.Web)]
[JsonSerializable(typeof(SignInSecrets))]
internal sealed partial class SecretsTypes : JsonSerializerContext;

/// <summary>Forwards a game's request for tokens to the provider, and adds the secret that no game may know.</summary>
internal sealed class TokenPage(SignInSecrets secrets, string facebookClientId, string appleClientId, TimeProvider time, ILogger logger)
    : IDisposable
{
    private const string Facebook = "https://graph.facebook.com/v24.0/oauth/access_token";
    private const string Apple = "https://appleid.apple.com/auth/token";

    // The secret allows more than signing in, so these are the only fields that a game can set.
    private static readonly string[] AskedByGames = ["code", "code_verifier", "redirect_uri"];

    private static readonly TimeSpan SecretLifetime = TimeSpan.FromMinutes(5);

    private readonly HttpClient _client = new() { Timeout = TimeSpan.FromSeconds(10) };

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapPost(
            $"/signIn/token/{AccountService.FacebookProvider}",
            context => Ask(context, Facebook, facebookClientId, secrets.FacebookSecret));
        routes.MapPost($"/signIn/token/{AccountService.AppleProvider}", context => Ask(context, Apple, appleClientId, SignForApple()));
    }

    public void Dispose() => _client.Dispose();

    /// <summary>
    /// The fields of the request to the provider. It can only ask for the tokens of a player who has just signed in there.
    /// </summary>
    internal static Dictionary<string, string> Complete(IFormCollection question, string clientId, string secret)
    {
        var fields = AskedByGames.ToDictionary(static name => name, name => question[name].ToString());
        fields["grant_type"] = "authorization_code";
        fields["client_id"] = clientId;
        if (secret.Length > 0)
        {
            fields["client_secret"] = secret;
        }

        return fields;
    }

    private async Task Ask(HttpContext context, string provider, string clientId, string secret)
    {
        var question = await context.Request.ReadFormAsync(context.RequestAborted);
        using FormUrlEncodedContent content = new(Complete(question, clientId, secret));
        try
        {
            using var answer = await _client.PostAsync(new Uri(provider), content, context.RequestAborted);
            if (!answer.IsSuccessStatusCode)
            {
                logger.LogWarning("{Provider} gives no tokens: {Status}", new Uri(provider).Host, (int)answer.StatusCode);
            }

            context.Response.StatusCode = (int)answer.StatusCode;
            context.Response.ContentType = "application/json";
            await answer.Content.CopyToAsync(context.Response.Body, context.RequestAborted);
        }
        catch (Exception problem) when (problem is HttpRequestException or TaskCanceledException { InnerException: TimeoutException })
        {
            logger.LogError("{Provider} gives no tokens: {Reason}", new Uri(provider).Host, problem.Message);
            context.Response.StatusCode = StatusCodes.Status502BadGateway;
        }
    }

    private string SignForApple()
    {
        if (secrets.AppleKey.Length == 0)
        {
            return "";
        }

        using var key = ECDsa.Create();
        key.ImportFromPem(secrets.AppleKey);
        var now = time.GetUtcNow().UtcDateTime;
        return new JsonWebTokenHandler().CreateToken(new SecurityTokenDescriptor
        {
            Issuer = secrets.AppleTeam,
            Audience = "https://appleid.apple.com",
            IssuedAt = now,
            NotBefore = now,
            Expires = now + SecretLifetime,
            Claims = new Dictionary<string, object> { ["sub"] = appleClientId },
            SigningCredentials = new SigningCredentials(
                new ECDsaSecurityKey(key)
                {
                    KeyId = secrets.AppleKeyId,
                    CryptoProviderFactory = new CryptoProviderFactory { CacheSignatureProviders = false },
                },
                SecurityAlgorithms.EcdsaSha256),
        });
    }
}
