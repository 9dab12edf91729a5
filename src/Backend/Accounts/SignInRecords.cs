using System.Text.Json.Serialization;

namespace HoardQuest.Backend.Accounts;

/// <summary>
/// Proves who the player is: by an e-mail address with its password, or by the ID token of another provider with the nonce whose SHA-256
/// it contains.
/// </summary>
internal sealed record SignInRequest(
    string? Email = null,
    string? Password = null,
    string? ProviderId = null,
    string? Credential = null,
    string? Nonce = null);

internal sealed record RefreshRequest(string? RefreshToken = null);

/// <summary>Changes what is given and leaves the rest.</summary>
internal sealed record ProfileRequest(string? DisplayName = null, string? PhotoUrl = null);

/// <summary>The signed-in user, or the reason for a refusal. Only signing in and refreshing bring an ID token.</summary>
internal sealed record SignInAnswer
{
    [JsonPropertyName("errorMessage")]
    public string? ErrorMessage { get; init; }

    [JsonPropertyName("uid")]
    public string? Uid { get; init; }

    [JsonPropertyName("displayName")]
    public string? DisplayName { get; init; }

    [JsonPropertyName("photoUrl")]
    public string? PhotoUrl { get; init; }

    [JsonPropertyName("providers")]
    public IReadOnlyList<Provider> Providers { get; init; } = [];

    [JsonPropertyName("idToken")]
    public string? IdToken { get; init; }

    /// <summary>Milliseconds since 1970 UTC.</summary>
    [JsonPropertyName("expiresAt")]
    public long ExpiresAt { get; init; }

    [JsonPropertyName("refreshToken")]
    public string? RefreshToken { get; init; }
}

/// <summary>One way into an account.</summary>
public sealed record Provider(
    [property: JsonPropertyName("providerId")] string ProviderId,
    [property: JsonPropertyName("userId")] string UserId,
    [property: JsonPropertyName("email")] string Email,
    [property: JsonPropertyName("photoUrl")] string PhotoUrl);
