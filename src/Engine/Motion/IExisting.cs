namespace HoardQuest.Engine.Motion;

/// <summary>Something that can be gone, such as a node: the motions it owns end with it.</summary>
public interface IExisting
{
    bool Exists { get; }
}
