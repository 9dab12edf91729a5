using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoardQuest.Backend.Calls;

/// <summary>An answer as it is kept for the case that its call arrives again.</summary>
/// <param name="Answer">The JSON object that the rule has answered; null is an empty answer.</param>
/// <param name="SynchronisesBalances">Whether the client takes its balances from the player's document.</param>
internal sealed record StoredAnswer([property: JsonConverter(typeof(JsonTextConverter))] string? Answer, bool SynchronisesBalances);

/// <summary>Writes a text that is already JSON as a nested value, not as a quoted string.</summary>
internal sealed class JsonTextConverter : JsonConverter<string>
{
    public override string Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        using var json = JsonDocument.ParseValue(ref reader);
        return json.RootElement.GetRawText();
    }

    public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) =>
        writer.WriteRawValue(value, skipInputValidation: true);
}
