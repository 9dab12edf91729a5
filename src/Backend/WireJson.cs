using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend;

/// <summary>How documents, requests and answers are read and written.</summary>
public static class WireJson
{
    public static JsonSerializerOptions Options { get; } = Create();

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
                new DefaultJsonTypeInfoResolver()),
            Converters = { new JsonStringEnumConverter() },
        };
        // Clients read numbers, moments and durations in the protocol's own forms.
        foreach (JsonConverter converter in ProtocolJson.Options.Converters)
        {
            options.Converters.Add(converter);
        }

        options.MakeReadOnly();
        return options;
    }
}

/// <summary>Prepared while building for the records that every start needs.</summary>
[JsonSerializable(typeof(Account))]
[JsonSerializable(typeof(Login))]
[JsonSerializable(typeof(SigningKey))]
[JsonSerializable(typeof(SignInRequest))]
[JsonSerializable(typeof(RefreshRequest))]
[JsonSerializable(typeof(ProfileRequest))]
[JsonSerializable(typeof(SignInAnswer))]
[JsonSerializable(typeof(StoredAnswer))]
internal sealed partial class BackendJson : JsonSerializerContext;
