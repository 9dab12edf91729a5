/*
 * Draws two columns of clouds at a grid position between two screens and shows them for the length
 * of one flight. The constructor lays them out and leaves the node disabled. A caller can find the
 * right bank with LiesBetween and start it with FlyThrough, which enables the node, fades it in
 * and out, and disables it again.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App.Screens;

/// <summary>The bank of clouds between two screens, there only while the player flies through it.</summary>
public sealed class IntermediateScreen : Node
{
    private const float Thickness = 0.42f;
    private const float FadeTime = 0.25f;

    private static readonly PictureId[] Left = [Pictures.OverlayCloudLeft1Night, Pictures.OverlayCloudLeft2Night, Pictures.OverlayCloudLeft3Night];
    private static readonly PictureId[] Right = [Pictures.OverlayCloudRight1Night, Pictures.OverlayCloudRight2Night, Pictures.OverlayCloudRight3Night];

    private readonly Point _gridPosition;

    public IntermediateScreen(Point gridPosition)
    {
        _gridPosition = gridPosition;
        Position = ChunksSettings.RealPosition(gridPosition);
        // In an odd row the bank is turned by 90 degrees, so its columns run across the stage and
        // must fill its width instead of its height.
        bool isFloor = gridPosition.Y % 2 != 0;
        Rotation = isFloor ? 90 : 0;
        Children = [.. Clouds(isFloor ? Stage.Width : Stage.Height)];
        Enabled = false;
    }

    /// <summary>
    /// True if the bank is midway between the two, in either order. Doubling avoids halves: (1, 0)
    /// between (0, 0) and (2, 0) compares (2, 0) with (2, 0).
    /// </summary>
    public bool LiesBetween(ScreenPositionParameters left, ScreenPositionParameters right) =>
        _gridPosition.ToVector2() * 2 == (left.GridPosition + right.GridPosition).ToVector2();

    public void FlyThrough(float seconds)
    {
        Enabled = true;
        // The fades are part of the given time: 1.2 seconds make 0.25 in, 0.7 of full cloud and
        // 0.25 out. The time should be at least 0.5 seconds, or the wait turns negative.
        Motions.Sequence()
            .Append(Fade(0, 1))
            .Wait(seconds - (2 * FadeTime))
            .Append(Fade(1, 0))
            .Call(() => Enabled = false)
            .OwnedBy(this);
    }

    private static IEnumerable<Picture> Clouds(float length)
    {
        // A step of 0.8 of the height lets neighbours overlap by a fifth. For a length of 1000 the
        // step of 268.8 gives 4 + 1 = 5 rows, centred on 0 from -537.6 to 537.6.
        const float width = 860 * Thickness, height = 800 * Thickness, step = height * 0.8f;
        int count = (int)MathF.Ceiling(length / step) + 1;
        for (int i = 0; i < count; i++)
        {
            float y = (i - ((count - 1) / 2f)) * step;
            // Each column is moved by 1 towards the middle, so the two overlap by 2 and leave no
            // gap.
            yield return new Picture(Right[i % Right.Length]) { Width = width, Height = height, Position = new Vector2((-width / 2) + 1, y) };
            yield return new Picture(Left[(i + 1) % Left.Length]) { Width = width, Height = height, Position = new Vector2((width / 2) - 1, y) };
        }
    }

    private Tween Fade(float from, float to) => Motions.To(from, to, FadeTime, alpha => Alpha = alpha);
}
