/*
 * Creates the CloudDatabase through the container on first use, returns that same instance from
 * then on, and disposes it with the provider if it was ever created.
 */
using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Server.Cloud;

/// <summary>Gives the one <see cref="CloudDatabase"/> that all share.</summary>
public interface IFirestoreProvider
{
    CloudDatabase DefaultInstance { get; }
}

public sealed class FirestoreProvider(Container container) : IFirestoreProvider, IDisposable
{
    private CloudDatabase? _defaultInstance;

    public CloudDatabase DefaultInstance => _defaultInstance ??= container.Create<CloudDatabase>();

    public void Dispose() => _defaultInstance?.Dispose();
}
