/*
 * Keeps a sleeping figure on the machine while the player has no energy. Follow hears each change
 * of the amount and calls Close when it runs out and Open when some is back. Close puts in a new
 * sleeper; Open plays its waking and removes it when that animation reports its end.
 */
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Player;
using R3;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>The wisp in the machine: it falls asleep when there is no energy left, and is off to work as soon as some is back.</summary>
public sealed class WinningDummySpineController : Node
{
    private const string EndEvent = "end";

    [Inject] private readonly IPlayerModel _player = null!;
    private Figure? _currentAnimation;
    /// <summary>
    /// Starts as true, so a player who arrives with energy sees no sleeper. Only Follow changes it;
    /// calling Open or Close directly doesn't.
    /// </summary>
    private bool _isOpen = true;

    public WinningDummySpineController() => Place = (390, 904, 300, 300);

    /// <summary>Wakes the sleeper, who then leaves.</summary>
    public void Open()
    {
        if (_currentAnimation is not { } sleeper)
        {
            return;
        }

        sleeper.Player.Play("wake", blend: 0);
        sleeper.Player.Heard += (what, _) =>
        {
            // If Close has put in a new sleeper during the waking, the old one's end must not
            // clear the field.
            if (what == EndEvent && sleeper == _currentAnimation)
            {
                _currentAnimation = null;
                sleeper.Destroy();
            }
        };
    }

    public void Close()
    {
        _currentAnimation?.Destroy();
        _currentAnimation = Add(new Figure(Figures.FxSleeper) { Anchor = Anchor.Stretch });
        _currentAnimation.Player.Play("fall-asleep", blend: 0);
        _currentAnimation.Player.Queue("sleep", blend: 0);
    }

    protected override void Created() => _player.EnergyAmount.Subscribe(Follow).AddTo(Lifetime);

    private void Follow(long energy)
    {
        // Only crossing zero counts: 5 to 4 does nothing, 1 to 0 closes, 0 to 10 opens.
        if (_isOpen == energy > 0)
        {
            return;
        }

        _isOpen = energy > 0;
        if (_isOpen)
        {
            Open();
        }
        else
        {
            Close();
        }
    }
}
