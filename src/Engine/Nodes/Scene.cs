using HoardQuest.Engine.Injection;

namespace HoardQuest.Engine.Nodes;

/// <summary>What the window shows until another scene takes its place: a world seen through a camera, and an interface in front.</summary>
public class Scene(string name, Container container)
{
    public string Name { get; } = name;

    public Container Container { get; } = container;

    public Camera Camera { get; } = new();

    /// <summary>Seen through the camera; its middle is the origin.</summary>
    public Node World { get; } = new();

    /// <summary>Fixed to the window and as large as it.</summary>
    public Node Interface { get; } = new() { Size = new(Stage.Width, Stage.Height), Pivot = default };

    /// <summary>Called when the scene has become the present one.</summary>
    protected internal virtual void Opened()
    {
    }
}
