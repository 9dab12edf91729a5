using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App.Screens;

/// <summary>The bank of clouds between two screens. It is nearer to the player than they are, so it rushes past him on the way.</summary>
public sealed class IntermediateScreen : Node
{
    private const float AppearTime = 0.05f;
    private const float LeaveTime = 0.3f;

    private static readonly PictureId[] Billows = [Pictures.CloudBillow1, Pictures.CloudBillow2, Pictures.CloudBillow3];

    // The farthest hides the seam from the moment when it comes into view; the others give depth.
    private static readonly Layer[] Layers =
    [
        new(0.3f, Rows: 3, Size: 1, new Color(0x9C, 0x86, 0xD8)),
        new(0.55f, Rows: 2, Size: 1.1f, new Color(0xCB, 0xBC, 0xF2)),
        new(0.85f, Rows: 1, Size: 1.3f, Color.White),
    ];

    private readonly Point _gridPosition;
    private readonly Camera _camera;
    private readonly Node[] _layers;

    public IntermediateScreen(Point gridPosition, Camera camera)
    {
        (_gridPosition, _camera) = (gridPosition, camera);
        Position = ChunksSettings.RealPosition(gridPosition);
        Random random = new((gridPosition.X * 10) + gridPosition.Y);
        bool isFloor = gridPosition.Y % 2 != 0;
        Children = _layers = [.. Layers.Select(layer => new Node { Children = [.. Billow(layer, isFloor, random)] })];
        Enabled = false;
    }

    public bool LiesBetween(ScreenPositionParameters left, ScreenPositionParameters right) =>
        _gridPosition.ToVector2() * 2 == (left.GridPosition + right.GridPosition).ToVector2();

    public void FlyThrough(float seconds)
    {
        (Enabled, Alpha) = (true, 0);
        Motions.Sequence()
            .Append(Motions.To(0, 1, AppearTime, alpha => Alpha = alpha))
            .Wait(seconds - AppearTime - LeaveTime)
            .Append(Motions.To(1, 0, LeaveTime, alpha => Alpha = alpha))
            .Call(() => Enabled = false)
            .OwnedBy(this);
    }

    protected override void LateUpdate()
    {
        for (int i = 0; i < _layers.Length; i++)
        {
            _layers[i].Position = (Position - _camera.Position) * Layers[i].Nearness;
        }
    }

    private static IEnumerable<Picture> Billow(Layer layer, bool isFloor, Random random)
    {
        float length = isFloor ? Stage.Width : Stage.Height;
        float step = (isFloor ? 330 : 215) * layer.Size, rowStep = isFloor ? 190 : 130;
        int count = (int)MathF.Ceiling(length / step) + 2;
        for (int i = 0; i < count * layer.Rows; i++)
        {
            int row = i % layer.Rows;
            float along = (((i / layer.Rows) - ((count - 1) / 2f) + (row % 2 * 0.5f)) * step) + random.Next(-30, 30);
            float across = ((row - ((layer.Rows - 1) / 2f)) * rowStep) + random.Next(-24, 24);
            yield return new Picture(Billows[random.Next(Billows.Length)])
            {
                Position = isFloor ? new(along, across) : new(across, along),
                Scale = layer.Size,
                IsFlipped = random.Next(2) == 0,
                Color = layer.Color,
            };
        }
    }

    /// <param name="Nearness">How much faster it passes than the screens do.</param>
    private sealed record Layer(float Nearness, int Rows, float Size, Color Color);
}
