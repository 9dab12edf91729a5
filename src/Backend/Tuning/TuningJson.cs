using System.Text.Json.Serialization;

namespace HoardQuest.Backend.Tuning;

/// <summary>Reads the server's own tuning strictly: a missing or misspelt entry is an error.</summary>
[JsonSourceGenerationOptions(
    PropertyNameCaseInsensitive = true,
    RespectNullableAnnotations = true,
    RespectRequiredConstructorParameters = true,
    UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow)]
[JsonSerializable(typeof(ServerTuning))]
internal sealed partial class TuningJson : JsonSerializerContext;
