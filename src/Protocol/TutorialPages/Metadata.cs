using System.Text.Json.Nodes;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.TutorialPages;

/// <summary>Tells the server which parts of the game have opened to the player.</summary>
public sealed class MetadataSetRequest(SetMetadataRecords data) : Request<MetadataResponse>($"guest/meta/set/{ProtocolJson.Write(data)}");

/// <summary>The marks to set.</summary>
public sealed record SetMetadataRecords
{
    public IReadOnlyList<Metadata> records { get; init => field = value ?? []; } = [];
}

/// <summary>A mark on the player: the name of a feature, and true once it is open.</summary>
public sealed record Metadata(string key = "", JsonNode? value = null);

/// <summary>Whether the marks were set.</summary>
public sealed record MetadataResponse : IResponse
{
    public bool success { get; init; }
}
