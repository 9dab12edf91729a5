using System.Text.Json.Serialization;

namespace HoardQuest.Backend.Accounts;

/// <summary>
/// Asks for a way in: an e-mail address with its password, or the ID token that another provider has given the player, with the
/// secret word that he had put into his question there.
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

/// <summary>The signed-in user with a fresh ID token, or the reason why there is none.</summary>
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
