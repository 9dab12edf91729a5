using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoardQuest.Protocol.Server;

/// <summary>Reads whole numbers leniently: documents may hold 3 as 3.0, and one odd amount must not cost the whole answer.</summary>
internal static class WholeNumber
{
    /// <summary>Drops a fraction; what is out of range becomes the nearest possible number.</summary>
    public static long Read(ref Utf8JsonReader reader) =>
        reader.TryGetInt64(out var number) ? number : (long)reader.GetDouble();
}

internal sealed class Int32Converter : JsonConverter<int>
{
    public override int Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        (int)Math.Clamp(WholeNumber.Read(ref reader), int.MinValue, int.MaxValue);

    public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
}

internal sealed class Int64Converter : JsonConverter<long>
{
    public override long Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => WholeNumber.Read(ref reader);

    public override void Write(Utf8JsonWriter writer, long value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
}
