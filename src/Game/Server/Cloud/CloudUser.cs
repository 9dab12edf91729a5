using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoardQuest.Game.Server.Cloud;

/// <summary>The signed-in user, with every way that leads into the account.</summary>
public sealed record CloudUser(string Uid, string DisplayName, string PhotoUrl, IReadOnlyList<CloudProvider> Providers);

public sealed record CloudProvider(string ProviderId, string UserId, string Email, string PhotoUrl);

/// <summary>The sign-in was refused; the message says why.</summary>
public sealed class CloudAuthException(string message) : Exception(message);

/// <summary>What the sign-in service answers, and what is saved of it for the next start.</summary>
internal sealed record CloudSession
{
    public string? ErrorMessage { get; init; }

    public string? Uid { get; init; }

    public string? DisplayName { get; init; }

    public string? PhotoUrl { get; init; }

    public IReadOnlyList<CloudProvider> Providers { get; init => field = value ?? []; } = [];

    public string? IdToken { get; init; }

    /// <summary>Milliseconds since 1970.</summary>
    public long ExpiresAt { get; init; }

    public string? RefreshToken { get; init; }
}

[JsonSourceGenerationOptions(JsonSerializerDefaults.Web)]
[JsonSerializable(typeof(CloudSession))]
[JsonSerializable(typeof(Dictionary<string, string?>), TypeInfoPropertyName = "Question")]
internal sealed partial class CloudTypes : JsonSerializerContext;
