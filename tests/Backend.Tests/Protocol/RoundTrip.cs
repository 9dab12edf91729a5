using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend.Tests.Protocol;

internal static class RoundTrip
{
    private static readonly JsonSerializerOptions Strict =
        new(ProtocolJson.Options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    /// <summary>A document must lose nothing on its way through its record: no member, no name of an enumeration, no digit.</summary>
    public static void AssertLossless(Type record, string document)
    {
        string written = JsonSerializer.Serialize(JsonSerializer.Deserialize(document, record, Strict), record, Strict);

        Assert.True(JsonNode.DeepEquals(JsonNode.Parse(document), JsonNode.Parse(written)), written);
    }
}
