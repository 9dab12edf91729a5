using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend.Tuning;

/// <summary>
/// Reads settings as clients do, but strictly. For a client, one entry of a wrong form makes the whole file unreadable, and no game
/// starts; a missing or misspelt entry counts as 0.
/// </summary>
internal static class SettingsForm
{
    private static readonly JsonSerializerOptions Strict = new(ProtocolJson.Options)
    {
        TypeInfoResolver = ProtocolJson.Options.TypeInfoResolver!.WithAddedModifier(RequireAll),
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectNullableAnnotations = true,
    };

    /// <exception cref="TuningException">The file has another form; the message names the entry.</exception>
    public static object Read(TuningEntry file, Type type) => Read(file, Strict.GetTypeInfo(type));

    /// <inheritdoc cref="Read(TuningEntry, Type)"/>
    public static object Read(TuningEntry file, JsonTypeInfo form)
    {
        try
        {
            return file.Value.Deserialize(form) ?? throw new TuningException($"{file} is empty.");
        }
        catch (JsonException fault)
        {
            string place = fault.Path is null or "$" ? "" : $"{fault.Path[2..]}: ";
            // Some messages name the place once more, in a way of their own.
            throw new TuningException($"{file}: {place}{fault.Message.Split(" Path: ")[0]}", fault);
        }
    }

    private static void RequireAll(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
        {
            property.IsRequired = property.Set is not null;
        }
    }
}
