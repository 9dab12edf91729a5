using System.Net;
using System.Security.Cryptography;
using System.Text;
using Duende.IdentityModel.Client;
using Duende.IdentityModel.Jwk;
using Duende.IdentityModel.OidcClient;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;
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
public sealed class BrowserSignIn(
    Connections connections, IWebPages webPages, IWindowManager windows, ITextTable texts, GameLoop loop, Log log)
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(10);
    private static readonly TimeSpan AnswerLimit = TimeSpan.FromSeconds(30);

    /// <summary>Null if the player declines or takes too long.</summary>
    public async Task<ProviderAnswer?> Ask(SignInProvider provider)
    {
        await using var door = await OpenDoor();
        OidcClient client = new(Describe(provider));
        string nonce = RandomNumberGenerator.GetHexString(32, lowercase: true);
        var question = await client.PrepareLoginAsync(new Parameters { { "nonce", Digest(nonce) } });

        // The server's page that sends the browser back reads the port from the state.
        string state = $"{door.Port}.{question.State}";
        string address = question.StartUrl.Replace($"state={question.State}", $"state={state}", StringComparison.Ordinal);
        question.State = door.State = state;
        bool isAsked = webPages.Open(address);
        if (!isAsked)
        {
            log.Warning("[BrowserSignIn]: There is no browser to ask in.");
        }

        var window = windows.ForceShow(new BrowserWaitWindow(isAsked, () => webPages.Open(address)));
        try
        {
            await Task.WhenAny(door.Answer, window.Closed(), Task.Delay(Patience, loop.RealTime));
            if (door.Answer.IsCompletedSuccessfully)
            {
                return await Redeem(client, question, await door.Answer, nonce);
            }

            log.Error("Operation was cancelled");
            return null;
        }
        finally
        {
            window.Close();
        }
    }

    private static string Digest(string nonce) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(nonce)));

    private async Task<ReturnDoor> OpenDoor()
    {
        string done = texts.Get(Texts.AccountPageDoneText.Key), refused = texts.Get(Texts.AccountPageRefusedText.Key);
        using var errand = loop.Errand();
        return await ReturnDoor.Open(loop, hasAnswered => $"""
            <!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Hoard Quest</title>
            <body style="margin:0;min-height:100vh;display:grid;place-content:center;background:#2a1769;color:#fff;font:bold 28px sans-serif;text-align:center">
            {WebUtility.HtmlEncode(hasAnswered ? done : refused)}
            """);
    }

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
        return QueryHelpers.ParseQuery(answer).ContainsKey("code") ? throw new CloudAuthException("The provider gives no token.") : null;
    }
}
