using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>
/// Lies over a window until the player can have seen what it is. An earlier press was meant for what was there before.
/// </summary>
public sealed class FirstLook : Node
{
    /// <summary>Seconds for a window that opens by itself: it comes in, and the player can hold back a finger on its way.</summary>
    public const float AtSurprise = 0.7f;

    private readonly IWindow _window;
    private readonly float _seconds;
    private float _seen;

    /// <param name="window">The window that the player is to see.</param>
    /// <param name="seconds">How long the player needs for that: no time for a window that the player has asked for.</param>
    public FirstLook(IWindow window, float seconds = 0)
    {
        (_window, _seconds) = (window, seconds);
        Anchor = Anchor.Stretch;
        TakesTouch = true;
    }

    protected override void Update()
    {
        if (_window.IsAwaited)
        {
            return;
        }

        _seen += GameLoop.Current.RealDelta;
        if (_seen >= _seconds)
        {
            Destroy();
        }
    }
}
