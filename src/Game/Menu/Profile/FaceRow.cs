/*
 * Shows a row of pictures around a fixed frame, with the chosen one in the middle. Choose sets the
 * goal at once and starts a motion, which calls Show with a fractional position until the goal is
 * reached. Show alone places, scales and fades the faces. The list must not be empty, and the
 * first choice must be an index in it.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Menu.Profile;

/// <summary>Faces to choose from: the chosen one in its frame, those beside it small and pale.</summary>
internal sealed class FaceRow : Node
{
    private const float FaceSize = 264;
    private const float FrameSize = 292;
    private const float NeighbourScale = 118 / FaceSize;
    private const float NeighbourAlpha = 0.6f;
    private const float NeighbourDistance = 211;
    private const float Step = 90;
    private const float SlideTime = 0.2f;

    private readonly Picture[] _faces;
    private float _middle;
    private Motion? _slide;

    public FaceRow(IReadOnlyList<PictureId> faces, int chosen)
    {
        _faces = [.. faces.Select(static face => new Picture(face) { Width = FaceSize, Height = FaceSize })];
        Children = [.. _faces, new Picture(Pictures.AvatarFrame) { Width = FrameSize, Height = FrameSize }];
        Chosen = chosen;
        Show(chosen);
    }

    public int Chosen { get; private set; }

    public bool HasNext => Chosen < _faces.Length - 1;

    public bool HasPrevious => Chosen > 0;

    public void Choose(int face)
    {
        // Chosen jumps to the goal while _middle still slides, so HasNext and HasPrevious are
        // right at once, even during quick presses.
        Chosen = Math.Clamp(face, 0, _faces.Length - 1);
        _slide?.Kill();
        _slide = Motions.To(_middle, Chosen, SlideTime, Show).OwnedBy(this);
    }

    private void Show(float middle)
    {
        _middle = middle;
        for (int i = 0; i < _faces.Length; i++)
        {
            // near runs from 0 to 1 over the first step from the middle, far over the second. With
            // middle 2, face 3 stands at 211 with alpha 0.6, and face 4 at 301 with alpha 0. At
            // middle 2.5, faces 2 and 3 stand at -105.5 and 105.5, both with alpha 0.8.
            float way = i - middle, near = Math.Min(Math.Abs(way), 1), far = Math.Clamp(Math.Abs(way) - 1, 0, 1);
            _faces[i].X = Math.Sign(way) * (near * NeighbourDistance + far * Step);
            _faces[i].Scale = MathHelper.Lerp(1, NeighbourScale, near);
            _faces[i].Alpha = MathHelper.Lerp(1, NeighbourAlpha, near) * (1 - far);
        }
    }
}
