using System.Diagnostics.CodeAnalysis;

namespace HoardQuest.Engine.Injection;

/// <summary>The containers of the loaded scenes, by scene name.</summary>
public sealed class SceneContainersRegistry
{
    private readonly Dictionary<string, Container> _containers = [];

    /// <summary>Registers the container of a scene; one loaded again takes the place of its former self.</summary>
    public void Add(string scene, Container container) => _containers[scene] = container;

    public void Remove(string scene) => _containers.Remove(scene);

    public bool TryGet(string scene, [NotNullWhen(true)] out Container? container) => _containers.TryGetValue(scene, out container);
}
