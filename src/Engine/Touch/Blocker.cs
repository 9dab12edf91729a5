using HoardQuest.Engine.Nodes;

namespace HoardQuest.Engine.Touch;

/// <summary>Swallows every touch in its rectangle, except on nodes that are marked to stay usable.</summary>
public class Blocker : Node
{
    public Blocker()
    {
        Anchor = Anchor.Stretch;
        TakesTouch = true;
    }
}
