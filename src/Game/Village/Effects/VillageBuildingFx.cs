using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Village.Effects;

/// <summary>Something that happens to a building, and can be seen.</summary>
public abstract class VillageBuildingFx : Node
{
    public abstract void Play();

    public abstract void Stop();
}
