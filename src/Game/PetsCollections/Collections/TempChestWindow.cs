/*
 * Presents a found chest in a timed sequence: it grows, shakes, reports that it has been seen, and
 * then closes its window.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Shows the chest that the player has found, before it opens.</summary>
public sealed class TempChestWindow : SpotlightWindow<TempChestWindow>
{
    private const float AnimationTimeFirst = 0.5f;
    private const float TimeToLook = 1;

    private readonly Figure _chest;
    /// <summary>
    /// Filled by injection after construction, so the constructor must not use it.
    /// </summary>
    [Inject] private readonly PictureStore _pictures = null!;

    /// <param name="chest">Its number.</param>
    public TempChestWindow(int chest)
        : base(Glory.Cards, ChestWindow.ChestHeight) =>
        Add(_chest = ChestWindow.CreateChest(chest)).Scale = 0;

    /// <summary>The player has seen the chest.</summary>
    public event Action? OnShowingEndEvent;

    protected override void Begin()
    {
        // Started without waiting, so that the card pictures can load while the chest is on show.
        ChestWindow.FetchCards(_pictures).Forget();
        // The chest is full size at 0.5, the event fires at 1.5 and the window closes at 2.5.
        // Listeners therefore run while the window is still open.
        Motions.Sequence()
            .Append(_chest.ScaleTo(1, AnimationTimeFirst, from: 0))
            .Call(() => _chest.Player.Play("shake"))
            .Wait(TimeToLook)
            .Call(() => OnShowingEndEvent?.Invoke())
            .Wait(TimeToLook)
            .Call(() => Close())
            .OwnedBy(this);
    }
}
