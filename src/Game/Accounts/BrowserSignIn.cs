using System.Security.Cryptography;
using System.Text;
using Duende.IdentityModel.Client;
using Duende.IdentityModel.Jwk;
using Duende.IdentityModel.OidcClient;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Http;
using Microsoft.AspNetCore.WebUtilities;

namespace HoardQuest.Game.Accounts;

/// <summary>
/// The tokens that a provider has issued for the player. They open the player's account, so they are never saved to disk, and this isn't a
/// record, whose ToString would show them.
/// </summary>
public sealed class ProviderAnswer(string idToken, string nonce, string accessToken)
{
    public string IdToken => idToken;

    public string Nonce => nonce;

    /// <summary>Opens the provider's own records of the player.</summary>
    public string AccessToken => accessToken;
}

/// <summary>Lets the player sign in with a provider in their own browser.</summary>
public sealed class BrowserSignIn(Connections connections, BrowserQuestions browser, GameLoop loop, Log log)
{
    private static readonly BrowserQuestion WhoAreYou =
        new(Texts.AccountBrowserText, "code", Texts.AccountPageDoneText, Texts.AccountPageRefusedText);

    private static readonly TimeSpan AnswerLimit = TimeSpan.FromSeconds(30);

    /// <summary>Null if the player declines or takes too long.</summary>
    public async Task<ProviderAnswer?> Ask(SignInProvider provider)
    {
        OidcClient client = new(Describe(provider));
        string nonce = RandomNumberGenerator.GetHexString(32, lowercase: true);
        var question = await client.PrepareLoginAsync(new Parameters { { "nonce", Digest(nonce) } });
        return await browser.Ask(
            WhoAreYou,
            state =>
            {
                string address = question.StartUrl.Replace($"state={question.State}", $"state={state}", StringComparison.Ordinal);
                question.State = state;
                return address;
            },
            answer => Redeem(client, question, answer, nonce));
    }

    private static string Digest(string nonce) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(nonce)));

    // The game's server checks the token's signature and decides who the player is, so no keys are needed here.
    private OidcClientOptions Describe(SignInProvider provider) => new()
    {
        ClientId = provider.ClientId,
        Scope = provider.Scope,
        RedirectUri = provider.ReturnPage,
        HttpClientFactory = _ => connections.Client,
        LoadProfile = false,
        DisablePushedAuthorization = true,
        ProviderInformation = new ProviderInformation
        {
            IssuerName = provider.Id, AuthorizeEndpoint = provider.Authorize, TokenEndpoint = provider.TokenPage,
            KeySet = new JsonWebKeySet(),
        },
    };

    private async Task<ProviderAnswer?> Redeem(OidcClient client, AuthorizeState question, string answer, string nonce)
    {
        using var errand = loop.Errand();
        using var limit = new CancellationTokenSource(AnswerLimit, loop.WakingTime);
        var result = await client.ProcessResponseAsync(answer, question, cancellationToken: limit.Token);
        if (!result.IsError && !string.IsNullOrEmpty(result.IdentityToken))
        {
            return new ProviderAnswer(result.IdentityToken, nonce, result.AccessToken ?? "");
        }

        log.Error(result.IsError ? result.Error : "The provider gives no token.");

        // Without a code the player has declined, and needs no message. With one, the sign-in has failed.
        return QueryHelpers.ParseQuery(answer).ContainsKey(WhoAreYou.Field)
            ? throw new CloudAuthException("The provider gives no token.")
            : null;
    }
}
