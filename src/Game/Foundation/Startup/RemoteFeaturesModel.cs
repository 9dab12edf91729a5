using System.Text.Json;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Foundation.Startup;

/// <summary>What the server switches on or off in the game. A feature that it doesn't mention is null.</summary>
public sealed class RemoteFeaturesModel(RemoteFeaturesResponse response)
{
    public VillageTestSceneModel? TestVillageScene { get; } =
        Read(response, VillageTestSceneModel.Id) is { } isEnabled ? new(isEnabled) : null;

    public DebugLoggerModel? DebugLogger { get; } = Read(response, DebugLoggerModel.Id) is { } isEnabled ? new(isEnabled) : null;

    // A switch that can't be read is off: nobody may be kept from playing by it.
    private static bool? Read(RemoteFeaturesResponse response, string id) =>
        response.Features.TryGetValue(id, out var settings)
            ? settings?.GetValueOrDefault("Enabled")?.GetValueKind() == JsonValueKind.True
            : null;
}

/// <summary>Whether a button leads to the villages' test scene.</summary>
public sealed record VillageTestSceneModel(bool Enabled)
{
    public const string Id = "TestVillageScene";
}

/// <summary>Whether the game writes to its log.</summary>
public sealed record DebugLoggerModel(bool Enabled)
{
    public const string Id = "DebugLogger";
}
