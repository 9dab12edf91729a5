using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>
/// Lies over a window until the player can have seen what it is. A press before that was meant for what he had before him.
/// </summary>
public sealed class FirstLook : Node
{
    /// <summary>A window needs half of it to come in, a player the rest to hold back a finger that is on its way.</summary>
    public const float AtSurprise = 0.7f;

    private readonly IWindow _window;
    private readonly float _seconds;
    private float _seen;

    /// <param name="window">What he is to see.</param>
    /// <param name="seconds">How long he needs for it. Who has asked for the window knows what it is.</param>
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
