using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Duel;
using HoardQuest.Backend.Monetisation;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend;

/// <summary>
/// How documents, requests and answers are read and written. The database stores the names of properties and of enumerations' members:
/// renaming one loses what players had stored under it, or locks them out.
/// </summary>
public static class WireJson
{
    public static JsonSerializerOptions Options { get; } = Create();

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, InfoOf<T>());

    /// <summary>Writes a value by its actual type, which the caller needn't know.</summary>
    public static string WriteAny(object value) => JsonSerializer.Serialize(value, Options.GetTypeInfo(value.GetType()));

    public static T? Read<T>(string json) => JsonSerializer.Deserialize(json, InfoOf<T>());

    public static ValueTask<T?> Read<T>(Stream json, CancellationToken cancellation) =>
        JsonSerializer.DeserializeAsync(json, InfoOf<T>(), cancellation);

    private static JsonTypeInfo<T> InfoOf<T>() => (JsonTypeInfo<T>)Options.GetTypeInfo(typeof(T));

    private static JsonSerializerOptions Create()
    {
        JsonSerializerOptions options = new()
        {
            PropertyNameCaseInsensitive = true,
            IncludeFields = true,
            Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
            TypeInfoResolver = JsonTypeInfoResolver.Combine(
                BackendJson.Default,
                ProtocolJson.Options.TypeInfoResolver,
                // For all other types, such as the records of tests.
                new DefaultJsonTypeInfoResolver()),
            Converters = { new JsonStringEnumConverter() },
        };
        // Clients read numbers, moments and durations in the protocol's own forms.
        foreach (var converter in ProtocolJson.Options.Converters)
        {
            options.Converters.Add(converter);
        }

        options.MakeReadOnly();
        return options;
    }
}

/// <summary>What this server stores and answers beside the protocol's own records, prepared while building.</summary>
[JsonSourceGenerationOptions(GenerationMode = JsonSourceGenerationMode.Metadata)]
[JsonSerializable(typeof(Account))]
[JsonSerializable(typeof(FriendList))]
[JsonSerializable(typeof(Invitations))]
[JsonSerializable(typeof(Login))]
[JsonSerializable(typeof(ProfileRequest))]
[JsonSerializable(typeof(RefreshRequest))]
[JsonSerializable(typeof(SignInAnswer))]
[JsonSerializable(typeof(SignInRequest))]
[JsonSerializable(typeof(SigningKey))]
[JsonSerializable(typeof(StoredAnswer))]
[JsonSerializable(typeof(WaitingRoom))]
[JsonSerializable(typeof(Receipt))]
[JsonSerializable(typeof(Forwarding))]
[JsonSerializable(typeof(Neighbour))]
[JsonSerializable(typeof(PlayerState))]
[JsonSerializable(typeof(Dictionary<string, int>))]
[JsonSerializable(typeof(Dictionary<string, object>))]
internal sealed partial class BackendJson : JsonSerializerContext;
