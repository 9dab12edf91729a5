/*
 * Converts enumerations to and from JSON: the shared base reads both numbers and names, and the
 * two sealed converters differ only in which of them they write. Either one can therefore read
 * what the other has written.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoardQuest.Protocol.Server;

/// <summary>Reads an enumeration by name, in any letter case, or by number.</summary>
internal abstract class EnumConverter<TEnum> : JsonConverter<TEnum> where TEnum : struct, Enum
{
    public override TEnum Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.Number)
        {
            // A fraction is dropped, so 3.0 gives the member 3. A number without a member, such as
            // 99, is kept as an unnamed value.
            return (TEnum)Enum.ToObject(typeof(TEnum), WholeNumber.Read(ref reader));
        }

        // TryParse also takes digits in quotes, so "3" reads like 3.
        if (reader.TokenType == JsonTokenType.String && Enum.TryParse<TEnum>(reader.GetString(), ignoreCase: true, out var value))
        {
            return value;
        }

        throw new JsonException($"This is no {typeof(TEnum).Name}.");
    }
}

internal sealed class EnumByNumber<TEnum> : EnumConverter<TEnum> where TEnum : struct, Enum
{
    public override void Write(Utf8JsonWriter writer, TEnum value, JsonSerializerOptions options) =>
        writer.WriteNumberValue(Convert.ToInt32(value, null));
}

internal sealed class EnumByName<TEnum> : EnumConverter<TEnum> where TEnum : struct, Enum
{
    /// <summary>
    /// A value without a member is written as its digits, which Read accepts again.
    /// </summary>
    public override void Write(Utf8JsonWriter writer, TEnum value, JsonSerializerOptions options) =>
        writer.WriteStringValue(value.ToString());
}
