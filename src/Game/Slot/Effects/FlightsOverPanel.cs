using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>
/// The counters hang before all screens, and what flies to them would vanish behind their plate: here it is seen once more, in front.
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
