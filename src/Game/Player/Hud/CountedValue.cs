using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.Player.Hud;

/// <summary>How much of one thing the player has, counted up or down to every new value.</summary>
public abstract class CountedValue : Node
{
    private Motion? _counting;
    private long _goal;
    private long _shown;

    protected CountedValue() => Children = [Text];

    /// <summary>
    /// Holds a new amount back until the goods that fly to this counter begin to arrive. A count that is already running goes on.
    /// </summary>
    public bool IsWaiting { get; set; }

    protected Label Text { get; } = new("") { Font = Fonts.Counter, Anchor = Anchor.Stretch };

    protected abstract long Amount { get; }

    /// <summary>Shows what there is without counting, for a number that nobody has seen for a while.</summary>
    public void CatchUp()
    {
        _counting?.Kill();
        _goal = Amount;
        Show(_goal);
    }

    protected abstract void Write(long amount);

    protected override void Created() => CatchUp();

    // Read once a frame, not at the change itself: the code that changes the balance may set IsWaiting right after it.
    protected override void Update()
    {
        long amount = Amount;
        if (IsWaiting || amount == _goal)
        {
            return;
        }

        if (amount > _shown)
        {
            Text.Pop();
        }

        _goal = amount;
        _counting?.Kill();
        _counting = Motions.Count(_shown, amount, Show).OwnedBy(this);
    }

    private void Show(long amount)
    {
        _shown = amount;
        Write(amount);
    }
}
