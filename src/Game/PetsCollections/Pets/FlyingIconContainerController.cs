/*
 * Flies pictures across a layer that takes no touches itself. Each call adds an icon of its own,
 * so several can be in the air at once, and one sequence moves, swells and fades it, then clears
 * it away and tells the caller.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>The layer on which food flies to a pet, and experience to its bar.</summary>
public sealed class FlyingIconContainerController : Node
{
    private const float IconSize = 200;
    private const float Smallest = 0.25f;
    private const float Largest = 0.55f;

    public FlyingIconContainerController() => (Anchor, Touchable) = (Anchor.Stretch, false);

    /// <summary>Sends a picture from one point of the window to another.</summary>
    public void StartIconFly(PictureId picture, Vector2 from, Vector2 to, float duration, Action? callback = null)
    {
        var icon = Add(new Picture(picture) { Size = new Vector2(IconSize), Anchor = Anchor.Center, Scale = Smallest });
        var (start, end) = (icon.PositionAt(from), icon.PositionAt(to));
        icon.Position = start;
        // The swelling takes half the flight and is played there and back. In a flight of 1.2
        // seconds the icon is largest at 0.6 and small again when it lands.
        Motions.Sequence()
            .Append(Motions.To(start, end, duration, position => icon.Position = position))
            .Join(icon.ScaleTo(Largest, duration / 2, from: Smallest).SetEase(Ease.CubicOut).SetLoops(2, LoopKind.BackAndForth))
            .Join(icon.FadeTo(0.5f, duration, from: 1).SetEase(Ease.CubicIn))
            .OwnedBy(icon)
            .OnComplete(() =>
            {
                icon.Destroy();
                callback?.Invoke();
            });
    }
}
