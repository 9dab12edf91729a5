using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>
/// Darkness that outlives a window, so that the screen doesn't flash before the next one. It falls where it is added, and stays until it is
/// disposed: for a pause between two windows that belong together, or before a lesson.
/// </summary>
public sealed class Dusk : ColorRect, IDisposable
{
    private const float FadeTime = 0.2f;

    private Motion? _change;
    private bool _isLifting;

    public Dusk()
        : base(Inks.Dim) => (Anchor, Alpha) = (Anchor.Stretch, 0);

    /// <summary>Takes the place of something that has dimmed the screen and is gone at once, or soon. It brightens by itself.</summary>
    /// <param name="leaving">What leaves.</param>
    /// <param name="seconds">How long the screen takes to be as bright as before. It stays dark for most of that time.</param>
    /// <param name="darkness">How far the screen was dimmed; 1 is as dark as behind a window.</param>
    public static void Follow(Node leaving, float seconds, float darkness = 1)
    {
        var dusk = leaving.Parent!.Add(new Dusk { Order = leaving.Order - 1 });
        dusk.Alpha = darkness;
        dusk.Lift(seconds);
    }

    /// <summary>Ends what is still left of other windows' darkness beside one that is dark from the start.</summary>
    public static void EndBeside(Node window)
    {
        foreach (var dusk in window.Parent!.Children.OfType<Dusk>().Where(static dusk => dusk._isLifting).ToArray())
        {
            dusk.Destroy();
        }
    }

    /// <summary>Gives way to something else that darkens the screen in so many seconds.</summary>
    public void Lift(float seconds)
    {
        if (_isLifting)
        {
            return;
        }

        _isLifting = true;
        _change?.Kill();
        _change = this.FadeTo(0, seconds).SetEase(Ease.QuadIn).OwnedBy(this).SetRealTime().OnComplete(Destroy);
    }

    public void Dispose() => Lift(FadeTime);

    // Comes fast and goes late, while a window's own darkness does the opposite. Together they look like one.
    protected override void Created() => _change = this.FadeTo(1, FadeTime).OwnedBy(this).SetRealTime();
}
