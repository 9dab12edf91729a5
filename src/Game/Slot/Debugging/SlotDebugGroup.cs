/*
 * Places each added button in the next free cell of a grid, filling a row of eight before starting
 * another.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Slot.Debugging;

/// <summary>A developer's buttons, in rows across the upper part of the screen.</summary>
internal sealed class SlotDebugGroup : Node
{
    private const int Columns = 8;

    private static readonly ButtonStyle Style =
        Buttons.Purple with { Unit = 0.4f, Font = Fonts.Caption with { Size = 22, Capitals = false } };

    public SlotDebugGroup() => Place = (20, 310, 1040, 130);

    public void Add(string caption, Action pressed)
    {
        // Read before the button is added, so it is the new button's index from zero: the ninth
        // has 8 and lands at (0, 64).
        int number = Children.Count;
        Add(new Button(Style, caption) { Place = (130 * (number % Columns), 64 * (number / Columns), 126, 60), Pressed = pressed });
    }
}
