/*
 * Brings the server's switches for the player into the container and sets the log by them. The
 * second loader reads the model that the first one binds, so it must run after it.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.App.Loading;

/// <summary>Takes over what the server switches on or off for this player.</summary>
internal sealed class RemoteFeaturesDataLoader(Container container)
    : BaseDataLoader("started_remote_features_init", "finished_remote_features_init")
{
    protected override Task Load(RequiredData requiredData)
    {
        // Rebinding replaces the former player's model, so this also works on an account switch.
        container.Rebind(new RemoteFeaturesModel(requiredData.Get<GameModelMainResponse>().remoteFeaturesResponse));
        return Task.CompletedTask;
    }
}

/// <summary>Switches the log as the server wants it.</summary>
internal sealed class DebugLoggerDataLoader(DebugLoggerInstaller installer, Live<RemoteFeaturesModel> features)
    : BaseDataLoader("started_logger_init", "finished_logger_init")
{
    protected override Task Load(RequiredData requiredData)
    {
        // The value is read while loading, not on creation, so it is the model bound by then.
        // Without a logger entry the log stays as it is.
        if (features.Value.DebugLogger is { } logger)
        {
            installer.SetActive(logger.Enabled);
        }

        return Task.CompletedTask;
    }
}
