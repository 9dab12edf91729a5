using System.Text.Json;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Foundation.Startup;

/// <summary>What the server switches on or off in the game.</summary>
public sealed class RemoteFeaturesModel(RemoteFeaturesResponse response)
{
    public const string TestVillageSceneId = "TestVillageScene";
    public const string DebugLoggerId = "DebugLogger";

    private const string EnabledSetting = "Enabled";

    /// <summary>Whether a button leads to the test village; null if the server doesn't mention it.</summary>
    public bool? TestVillageScene { get; } = Read(response, TestVillageSceneId);

    /// <summary>Whether the game writes to its log; null if the server doesn't mention it.</summary>
    public bool? DebugLogger { get; } = Read(response, DebugLoggerId);

    // A switch that can't be read is off: nobody may be kept from playing by it.
    private static bool? Read(RemoteFeaturesResponse response, string id) =>
        response.Features.TryGetValue(id, out var settings)
            ? settings?.GetValueOrDefault(EnabledSetting)?.GetValueKind() == JsonValueKind.True
            : null;
}
