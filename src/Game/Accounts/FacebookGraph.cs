/*
 * Reads the player's own record and friends from Facebook with the access token in FacebookModel.
 * ReadMe and ReadFriends choose the fields and the JSON format, and the private Read methods take
 * the token, set the time limit and make up to two attempts. A missing token, a network failure,
 * an error status, a timeout and unreadable JSON all end as null, so callers need a plan for null
 * rather than a catch.
 */
using System.Net.Http.Headers;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server.Http;

namespace HoardQuest.Game.Accounts;

/// <summary>A person as described by Facebook.</summary>
public sealed record FacebookLoadedProfileData(
    [property: JsonPropertyName("id")] string? UserId,
    [property: JsonPropertyName("first_name")] string? Name,
    [property: JsonPropertyName("last_name")] string? LastName,
    [property: JsonPropertyName("email")] string? Email,
    [property: JsonPropertyName("picture")] FacebookPicture? Picture)
{
    /// <summary>
    /// Computed from Picture, so it stays out of the JSON. Null if any step of picture, data and
    /// url is missing.
    /// </summary>
    [JsonIgnore]
    public string? PictureUri => Picture?.Data?.Url;
}

public sealed record FacebookPicture([property: JsonPropertyName("data")] FacebookPictureData? Data);

public sealed record FacebookPictureData([property: JsonPropertyName("url")] string? Url);

/// <summary>Reads what Facebook knows of the player. This needs a sign-in there since the start of the game.</summary>
public sealed class FacebookGraph(SignInProviders providers, FacebookModel facebook, Connections connections, GameLoop loop, Log log)
{
    /// <summary>
    /// Facebook nests the answer to this as picture, data, url, which is why two small records wrap
    /// a single address.
    /// </summary>
    private const string Face = "picture.width(128).height(128)";

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    /// <summary>The player, or null if Facebook doesn't tell.</summary>
    public async Task<FacebookLoadedProfileData?> ReadMe() =>
        await Read($"me?fields=email,id,{Face},first_name,last_name", FacebookTypes.Default.FacebookLoadedProfileData)
            is { UserId: not null, Name: not null } me ? me : null;

    /// <summary>The player's friends who also play, or null if Facebook doesn't tell.</summary>
    public async Task<IReadOnlyList<FacebookLoadedProfileData>?> ReadFriends() =>
        (await Read($"me/friends?fields=id,first_name,{Face}", FacebookTypes.Default.FacebookPeople))?.Data;

    // Asks twice, since later starts can't ask at all: a single network failure mustn't leave the player without name and friends.
    private async Task<T?> Read<T>(string address, JsonTypeInfo<T> format)
        where T : class
    {
        // An empty token counts as none, since BrowserSignIn passes on an empty string when the
        // provider issues no access token.
        if (facebook.AccessToken is not { Length: > 0 } token)
        {
            return null;
        }

        using var errand = loop.Errand();
        // Both attempts share this limit. If the first fails after 12 seconds, the second has 3
        // left; if the first uses up all 15, the second is cancelled at once and gives null.
        using var limit = new CancellationTokenSource(Patience, loop.RealTime);
        return await Read(address, format, token, limit.Token) ?? await Read(address, format, token, limit.Token);
    }

    /// <summary>
    /// Makes one attempt with a request of its own, because HttpClient refuses to send the same
    /// message twice.
    /// </summary>
    private async Task<T?> Read<T>(string address, JsonTypeInfo<T> format, string token, CancellationToken limit)
        where T : class
    {
        using HttpRequestMessage request = new(HttpMethod.Get, new Uri(providers.Graph, address));
        request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", token);
        try
        {
            using var answer = await connections.Client.SendAsync(request, limit);
            // Turns an error status such as 500 into an HttpRequestException, so that it ends as
            // null below.
            answer.EnsureSuccessStatusCode();
            return JsonSerializer.Deserialize(await answer.Content.ReadAsStringAsync(limit), format);
        }
        catch (Exception problem) when (problem is HttpRequestException or OperationCanceledException or JsonException)
        {
            log.Warning($"[FacebookGraph]: Facebook doesn't answer: {problem.GetType().Name}");
            return null;
        }
    }
}

internal sealed record FacebookPeople([property: JsonPropertyName("data")] IReadOnlyList<FacebookLoadedProfileData>? Data);

[JsonSerializable(typeof(FacebookLoadedProfileData))]
[JsonSerializable(typeof(FacebookPeople))]
internal sealed partial class FacebookTypes : JsonSerializerContext;
