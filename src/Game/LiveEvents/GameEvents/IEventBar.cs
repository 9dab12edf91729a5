using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>What an event's chips fly into: the bar on the machine, or a tournament's icon.</summary>
public interface IEventBar
{
    /// <summary>Where chips land.</summary>
    Node Chip { get; }

    /// <summary>What the full bar pays.</summary>
    Node Prize { get; }

    /// <summary>Shows a new bar, with the prize that beckons next.</summary>
    void Show(GameEventProgress progress);

    /// <summary>More chips are in the bar, and the prize hops with joy.</summary>
    void Fill(GameEventProgress progress);
}
