/*
 * Sends requests in the name of one player and returns status, revision and JSON body as a
 * TestAnswer. Get, Post and Listen all go through Send, which adds the token. The client is taken
 * from the TestServer at each call, so a player can be used on after a restart, which replaces the
 * client.
 */
using System.Globalization;
using System.Net;
using System.Net.Http.Json;
using System.Text.Json.Nodes;

namespace HoardQuest.Backend.Tests;

/// <summary>A signed-in player who calls the server as the game does.</summary>
internal sealed class TestPlayer(TestServer server, string uid, string token)
{
    public string Uid => uid;

    public string Token => token;

    /// <summary>
    /// An error status doesn't throw; it is handed back for the test to check.
    /// </summary>
    public async Task<TestAnswer> Send(HttpMethod method, string address, string? requestId = null, object? body = null)
    {
        using HttpRequestMessage request = new(method, address);
        // The token stands alone without a scheme, so the usual check of the header's form is
        // skipped.
        request.Headers.TryAddWithoutValidation("Authorization", token);
        if (requestId is not null)
        {
            request.Headers.Add("Request-Id", requestId);
        }

        if (body is not null)
        {
            // A string goes out unchanged, which allows bodies that aren't JSON.
            request.Content = body is string text ? new StringContent(text) : JsonContent.Create(body);
        }

        using var response = await server.Client.SendAsync(request, TestServer.Cancellation);
        string json = await response.Content.ReadAsStringAsync(TestServer.Cancellation);
        long revision = response.Headers.TryGetValues("Revision", out var values)
            ? long.Parse(values.Single(), CultureInfo.InvariantCulture)
            : -1;
        // An empty body becomes null, as the parser would throw on it.
        return new TestAnswer(response.StatusCode, revision, json.Length == 0 ? null : JsonNode.Parse(json));
    }

    public Task<TestAnswer> Get(string address, string? requestId = null) => Send(HttpMethod.Get, address, requestId);

    public Task<TestAnswer> Post(string address, object body) => Send(HttpMethod.Post, address, body: body);

    /// <summary>Opens the player's event stream and listens to some documents.</summary>
    public async Task<TestStream> Listen(params string[] addresses)
    {
        // The stream must be open first, because its id is part of each address below.
        var stream = await TestStream.Open(server.Client, token);
        foreach (string address in addresses)
        {
            Assert.Equal(HttpStatusCode.OK, (await Send(HttpMethod.Post, $"stream/{stream.Id}/{address}")).Status);
        }

        return stream;
    }
}

/// <summary>What came back; the revision is -1 where none was named.</summary>
internal sealed record TestAnswer(HttpStatusCode Status, long Revision, JsonNode? Body)
{
    /// <summary>
    /// Throws if there was no body, but a missing member comes back as null.
    /// </summary>
    public JsonNode this[string member] => Body![member]!;
}
