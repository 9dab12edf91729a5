using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoardQuest.Protocol.Server;

/// <summary>Reads and writes moments as ISO 8601 text; without an offset they are meant in UTC, wherever the player lives.</summary>
internal sealed class MomentConverter : JsonConverter<DateTimeOffset>
{
    public override DateTimeOffset Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        DateTimeOffset.TryParse(reader.GetString(), CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var moment)
            ? moment.ToUniversalTime()
            : throw new JsonException("This is no date and time.");

    public override void Write(Utf8JsonWriter writer, DateTimeOffset value, JsonSerializerOptions options) =>
        writer.WriteStringValue(value.UtcDateTime);
}

/// <summary>Reads and writes durations as days, hours, minutes and seconds: "2:05:00:00".</summary>
internal sealed class FirestoreTimespanPropertyConverter : JsonConverter<TimeSpan>
{
    private const string Format = @"d\:hh\:mm\:ss";

    public override TimeSpan Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        TimeSpan.TryParseExact(reader.GetString(), Format, CultureInfo.InvariantCulture, out var duration)
            ? duration
            : throw new JsonException("This is no duration of the form d:hh:mm:ss.");

    public override void Write(Utf8JsonWriter writer, TimeSpan value, JsonSerializerOptions options) =>
        writer.WriteStringValue(value.ToString(Format, CultureInfo.InvariantCulture));
}
