using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Screens;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App.Grid;

/// <summary>The bank of clouds between two screens. It is nearer to the player than they are, so it rushes past him on the way.</summary>
public sealed class IntermediateScreen : Node
{
    /// <summary>How soon the clouds are there, once the seam comes into view.</summary>
    private const float Density = 25;
    private const float RowStep = 190;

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
    private readonly float _reach;
    private readonly float _haste;
    [Inject(Optional = true)] private readonly IAudioManager? _audio;
    private bool _isHeard;

    public IntermediateScreen(Point gridPosition, Camera camera)
    {
        (_gridPosition, _camera) = (gridPosition, camera);
        Position = ChunksSettings.RealPosition(gridPosition);
        Random random = new((gridPosition.X * 10) + gridPosition.Y);
        bool isFloor = gridPosition.Y % 2 != 0;

        // A screen is less wide than high, yet its clouds are as thick.
        (_reach, _haste) = isFloor ? (Stage.Height / 2, 1) : (Stage.Width / 2, 1.35f);
        Children = _layers = [.. Layers.Select(layer => new Node { Children = [.. Billow(layer, isFloor, random)] })];
        Enabled = false;
    }

    public bool LiesBetween(ScreenPositionParameters left, ScreenPositionParameters right) =>
        _gridPosition.ToVector2() * 2 == (left.GridPosition + right.GridPosition).ToVector2();

    public void FlyThrough(float seconds)
    {
        (Enabled, Alpha, _isHeard) = (true, 0, false);
        Motions.Wait(seconds, () => Enabled = false).OwnedBy(this);
    }

    // Who stands before a screen sees none of this, and who comes there without a flight hears none either.
    protected override void LateUpdate()
    {
        var way = Position - _camera.Position;
        for (int i = 0; i < _layers.Length; i++)
        {
            _layers[i].Position = way * Layers[i].Nearness * _haste;
        }

        Alpha = Math.Clamp((1 - (way.Length() / _reach)) * Density, 0, 1);
        if (Alpha > 0 && !_isHeard)
        {
            _isHeard = true;
            _audio?.PlaySound(Sounds.CloudsPass);
        }
    }

    private static IEnumerable<Picture> Billow(Layer layer, bool isFloor, Random random)
    {
        float length = isFloor ? Stage.Width : Stage.Height;
        float step = (isFloor ? 330 : 190) * layer.Size;
        int rows = isFloor ? layer.Rows : 1;
        int count = (int)MathF.Ceiling(length / step) + 2;
        for (int i = 0; i < count * rows; i++)
        {
            int row = i % rows;
            float along = (((i / rows) - ((count - 1) / 2f) + (row % 2 * 0.5f)) * step) + random.Next(-30, 30);
            float across = ((row - ((rows - 1) / 2f)) * RowStep) + random.Next(-24, 24);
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
