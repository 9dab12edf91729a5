/*
 * Walks through a provider's sign-in over HTTP, playing both the browser and the game. Pay names a
 * person to the provider, follows the redirects by hand to a one-time code, and trades that code
 * for tokens. The result holds the identity token as the credential, along with the nonce that
 * belongs to it. Body is what a test then posts to the game's server.
 */
using System.Buffers.Text;
using System.Net.Http.Json;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.WebUtilities;

namespace HoardQuest.Backend.Tests.Accounts;

/// <summary>What the game gets when somebody signs in at a provider as one of the test people.</summary>
internal sealed record ProviderVisit(string ProviderId, string Credential, string Nonce)
{
    public const string Facebook = "facebook.com";
    public const string Apple = "apple.com";
    public const string Ann = "1001";
    public const string Ben = "1002";

    /// <summary>
    /// Has 55 characters, within the 43 to 128 that PKCE asks for.
    /// </summary>
    private const string Verifier = "a word that only this game knows, long enough to be one";

    /// <summary>Gives access to the provider's records. The game's server must not accept it as a credential.</summary>
    public required string AccessToken { get; init; }

    /// <summary>
    /// Leaves the access token out, so only the credential and its nonce are sent.
    /// </summary>
    public object Body => new { ProviderId, Credential, Nonce };

    public static async Task<ProviderVisit> Pay(TestServer server, string provider = Facebook, string person = Ann)
    {
        // The provider is sent only the nonce's SHA-256 hash, in lower-case hex; the raw value
        // travels in Body.
        string nonce = Guid.NewGuid().ToString();
        using HttpClient browser = new(new HttpClientHandler { AllowAutoRedirect = false }) { BaseAddress = server.Server.Address };
        string question = QueryHelpers.AddQueryString($"people/{provider}/authorize", new Dictionary<string, string?>
        {
            ["redirect_uri"] = new Uri(server.Server.Address, "signIn/return").AbsoluteUri,
            ["state"] = "1234.word",
            ["nonce"] = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(nonce))),
            ["code_challenge"] = Base64Url.EncodeToString(SHA256.HashData(Encoding.UTF8.GetBytes(Verifier))),
        });
        using FormUrlEncodedContent name = new([new("person", person)]);
        // Redirects aren't followed automatically, so each Location header can be read here.
        using var sent = await browser.PostAsync(question, name, TestServer.Cancellation);
        using var led = await browser.GetAsync(sent.Headers.Location, TestServer.Cancellation);
        // The port comes from the part of the state before the dot. The address is only read,
        // never fetched, so nothing has to listen there.
        Assert.Equal(1234, led.Headers.Location!.Port);

        using FormUrlEncodedContent code = new(
        [
            new("code", QueryHelpers.ParseQuery(led.Headers.Location.Query)["code"].ToString()), new("code_verifier", Verifier),
        ]);
        // The code goes with the plain verifier, whose hash was the challenge in the first step.
        using var given = await browser.PostAsync($"signIn/token/{provider}", code, TestServer.Cancellation);
        var tokens = (await given.Content.ReadFromJsonAsync<JsonNode>(TestServer.Cancellation))!;
        return new(provider, (string)tokens["id_token"]!, nonce) { AccessToken = (string)tokens["access_token"]! };
    }
}
