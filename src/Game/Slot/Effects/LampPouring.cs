using HoardQuest.Engine.Figures;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>A wisp tips its lantern over, and light runs down into the energy bar.</summary>
public sealed class LampPouring() : Figure(Figures.FxLamp)
{
    private const string FillingEvent = "filling";
    private const string EndEvent = "end";

    /// <summary>The light has reached the bar.</summary>
    public event Action? Filling;

    protected override void Created()
    {
        base.Created();
        Player.Heard += Hear;
        Player.Play("pour", blend: 0);
    }

    private void Hear(string name, float value)
    {
        if (name == FillingEvent)
        {
            Filling?.Invoke();
        }
        else if (name == EndEvent)
        {
            Destroy();
        }
    }
}
