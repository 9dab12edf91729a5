using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoardQuest.Protocol.Server;

/// <summary>Reads whole numbers leniently: documents may hold 3 as 3.0, and one odd amount must not cost the whole answer.</summary>
internal static class WholeNumber
{
    /// <summary>Drops a fraction; what is out of range becomes the nearest possible number.</summary>
    public static long Read(ref Utf8JsonReader reader) =>
        reader.TryGetInt64(out long number) ? number : (long)reader.GetDouble();
}

internal sealed class Int32Converter : JsonConverter<int>
{
    public override int Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        (int)Math.Clamp(WholeNumber.Read(ref reader), int.MinValue, int.MaxValue);

    public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);

    // Without these two, dictionaries with int keys can be written only once the process has used JSON by reflection somewhere.
    public override int ReadAsPropertyName(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        int.TryParse(reader.GetString(), CultureInfo.InvariantCulture, out int key)
            ? key
            : throw new JsonException("This is no whole number.");

    public override void WriteAsPropertyName(Utf8JsonWriter writer, int value, JsonSerializerOptions options) =>
        writer.WritePropertyName(value.ToString(CultureInfo.InvariantCulture));
}

internal sealed class Int64Converter : JsonConverter<long>
{
    public override long Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => WholeNumber.Read(ref reader);

    public override void Write(Utf8JsonWriter writer, long value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
}
