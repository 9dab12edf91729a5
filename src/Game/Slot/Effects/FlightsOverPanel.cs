using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>
/// Draws what flies to the player's counters once more, in front of the counters. The flights themselves belong to a screen, and vanish
/// behind the counters' plate.
/// </summary>
public sealed class FlightsOverPanel : Node
{
    public FlightsOverPanel(params IEnumerable<(Node Flight, Place Place)> flights)
    {
        Place = (0, 0, Stage.Width, 150);
        Clips = true;
        Touchable = false;
        Children = [.. flights.Select(static flight => new Mirror(flight.Flight) { Place = flight.Place })];
    }
}
