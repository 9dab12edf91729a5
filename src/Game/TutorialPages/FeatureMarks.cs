using System.Text.Json.Nodes;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.TutorialPages;

namespace HoardQuest.Game.TutorialPages;

internal static class FeatureMarks
{
    /// <summary>Tells the server that a part of the game has opened to the player. Its response doesn't matter.</summary>
    public static Task Mark(this IRESTService restService, string feature) =>
        restService.Get(new MetadataSetRequest(new() { records = [new Metadata(feature, JsonValue.Create(true))] }));
}
