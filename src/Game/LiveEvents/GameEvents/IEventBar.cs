using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>What an event's chips fly into: the bar on the machine, or a tournament's icon.</summary>
public interface IEventBar
{
    /// <summary>What the full bar pays. A prize that is won grows out of it.</summary>
    Node RewardIcon { get; }

    /// <summary>Shows how far the player is, and the next prize.</summary>
    void Show(GameEventProgress progress);

    /// <summary>Lets new chips fly in; done when the player has seen how far they fill the bar.</summary>
    /// <param name="flight">Where they fly.</param>
    /// <param name="progress">How far the player was before.</param>
    /// <param name="gain">How many chips have come.</param>
    Task Receive(ChipFlight flight, GameEventProgress progress, long gain);

    /// <summary>Counts up the chips that were left over from the last bar; done when the player has seen them.</summary>
    Task CountUp(GameEventProgress progress, long gain);

    /// <summary>Called when all chips are there; done when the machine may spin.</summary>
    Task Rest();
}
