using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>What an event's chips fly into: the bar on the machine, or a tournament's icon.</summary>
public interface IEventBar
{
    /// <summary>Where chips land.</summary>
    Node Chip { get; }

    /// <summary>What the full bar pays.</summary>
    Node Prize { get; }

    /// <summary>Shows how far the player is, and the next prize.</summary>
    void Show(GameEventProgress progress);

    /// <summary>Lets the bar fill up to this progress, with a little hop.</summary>
    void Fill(GameEventProgress progress);
}
