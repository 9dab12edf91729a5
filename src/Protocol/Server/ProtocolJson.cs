using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace HoardQuest.Protocol.Server;

/// <summary>The JSON that client and server speak, in both directions and in stored documents.</summary>
/// <remarks>
/// Members travel under the names they are declared with, which is why they keep the wire's spelling.
/// What a text leaves out reads as 0, false or empty. The generated readers set missing members to null, so each member
/// that must not be null guards itself.
/// </remarks>
public static class ProtocolJson
{
    public static JsonSerializerOptions Options => ProtocolTypes.Default.Options;

    /// <summary>Writes a value by its runtime type, also where the caller knows only its interface.</summary>
    public static string Write(object value) => JsonSerializer.Serialize(value, Options.GetTypeInfo(value.GetType()));

    /// <summary>Reads a text. An empty one gives the type's default value.</summary>
    public static T? Read<T>(string text) => string.IsNullOrWhiteSpace(text)
        ? default
        : JsonSerializer.Deserialize(text, (JsonTypeInfo<T>)Options.GetTypeInfo(typeof(T)));

    /// <summary>Reads a file written by hand: an unknown entry is an error, unless its name begins like a comment, as "// why".</summary>
    /// <exception cref="JsonException">The text has another form.</exception>
    public static T? ReadByHand<T>(string text, JsonTypeInfo<T> form)
        where T : class
    {
        if (JsonSerializer.Deserialize(text, form) is not { } value)
        {
            return null;
        }

        string[] known = [.. form.Properties.Where(static property => property.Set is not null).Select(static property => property.Name)];
        using var json = JsonDocument.Parse(text);
        foreach (var entry in json.RootElement.EnumerateObject())
        {
            if (entry.Name is not ['/' or '_' or '#' or '$', ..] && !known.Contains(entry.Name, StringComparer.OrdinalIgnoreCase))
            {
                throw new JsonException($"\"{entry.Name}\" means nothing here.");
            }
        }

        return value;
    }
}
