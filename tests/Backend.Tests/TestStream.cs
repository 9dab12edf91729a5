/*
 * Opens the server's event stream as a player's client would and lets a test wait for events in
 * order. Open sends the request, keeps the response and its event enumerator in one object, and
 * returns only after the "opened" event has given the stream its id. Next and ReadToEnd both move
 * that one enumerator forward, so an event passed by either can't be read again.
 */
using System.Net.Http.Headers;
using System.Net.ServerSentEvents;
using System.Text.Json.Nodes;

namespace HoardQuest.Backend.Tests;

/// <summary>A player's open event stream.</summary>
internal sealed class TestStream : IAsyncDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    private readonly HttpResponseMessage _response;
    private readonly IAsyncEnumerator<SseItem<string>> _events;

    private TestStream(HttpResponseMessage response, Stream stream)
    {
        _response = response;
        _events = SseParser.Create(stream).EnumerateAsync(TestServer.Cancellation).GetAsyncEnumerator();
    }

    public string Id { get; private set; } = "";

    public HttpResponseHeaders Headers => _response.Headers;

    public static async Task<TestStream> Open(HttpClient client, string token)
    {
        using HttpRequestMessage request = new(HttpMethod.Get, "stream");
        // The token goes in as it stands, without the header's format check, so a test can send
        // any text.
        request.Headers.TryAddWithoutValidation("Authorization", token);
        // Returning at the headers is essential: an event stream's body stays open, and waiting
        // for all of it would block here.
        var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, TestServer.Cancellation);
        TestStream stream = new(response, await response.Content.ReadAsStreamAsync(TestServer.Cancellation));
        stream.Id = (string)(await stream.Next("opened"))["stream"]!;
        return stream;
    }

    /// <summary>Waits for the next event of a kind, and skips others.</summary>
    public async Task<JsonNode> Next(string kind)
    {
        // The move comes before the look at the kind, so a second call for the same kind waits for
        // a new event and doesn't return the current one again.
        do
        {
            Assert.True(await MoveNext(), $"The stream ended before a {kind} came.");
        }
        while (_events.Current.EventType != kind);
        return JsonNode.Parse(_events.Current.Data)!;
    }

    public async Task ReadToEnd()
    {
        while (await MoveNext())
        {
        }
    }

    public async ValueTask DisposeAsync()
    {
        _response.Dispose();
        await _events.DisposeAsync();
    }

    /// <summary>
    /// The limit counts for each single event, not for a whole Next or ReadToEnd; a silent stream
    /// ends in a TimeoutException.
    /// </summary>
    private Task<bool> MoveNext() => _events.MoveNextAsync().AsTask().WaitAsync(Patience, TestServer.Cancellation);
}
