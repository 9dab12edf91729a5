using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>
/// What a window leaves behind that is gone at once, or soon: a dark screen that brightens without it. If another window follows, the screen
/// doesn't flash between them.
/// </summary>
public sealed class Dusk : ColorRect
{
    private readonly float _seconds;

    private Dusk(float seconds)
        : base(Inks.Dim) => (_seconds, Anchor) = (seconds, Anchor.Stretch);

    /// <param name="window">The window that leaves.</param>
    /// <param name="seconds">How long the screen takes to be as bright as before. It stays dark for most of that time.</param>
    public static void Follow(Node window, float seconds) => window.Parent!.Add(new Dusk(seconds) { Order = window.Order - 1 });

    protected override void Created() => this.FadeTo(0, _seconds).SetEase(Ease.QuadIn).OwnedBy(this).SetRealTime().OnComplete(Destroy);
}
