using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Screens;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App.Grid;

/// <summary>The bank of clouds between two screens. The clouds are nearer than the screens, so they rush past on the way.</summary>
public sealed class IntermediateScreen : Node
{
    /// <summary>How soon the clouds are there, once the seam comes into view.</summary>
    private const float Density = 25;
    private const float RowStep = 190;

    private static readonly PictureId[] Billows = [Pictures.CloudBillow1, Pictures.CloudBillow2, Pictures.CloudBillow3];

    // The farthest hides the seam from the moment when it comes into view; the others give depth.
    private static readonly Layer[] Layers =
    [
        new(0.3f, Rows: 3, Size: 1, Inks.CloudFarthest, Sway: 0.2f),
        new(0.55f, Rows: 2, Size: 1.1f, Inks.CloudFar, Sway: -1),
        new(0.85f, Rows: 1, Size: 1.3f, Color.White, Sway: 1),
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
        Position = ChunksSettings.CalculateRealPosition(gridPosition);
        Random random = new((gridPosition.X * 10) + gridPosition.Y);
        bool isFloor = gridPosition.Y % 2 != 0;

        // Sideways the way is shorter, yet the clouds are as thick, so they have to pass faster.
        (_reach, _haste) = isFloor ? (Stage.Height / 2, 1) : (Stage.Width / 2, 1.35f);
        Children = _layers = [.. Layers.Select(layer => new Node { Children = [.. isFloor ? Bank(layer, random) : Tower(layer, random)] })];
        Enabled = false;
    }

    public bool LiesBetween(ScreenPositionParameters left, ScreenPositionParameters right) =>
        Steps(left.GridPosition, _gridPosition) + Steps(_gridPosition, right.GridPosition) == Steps(left.GridPosition, right.GridPosition);

    public void FlyThrough(float seconds)
    {
        (Enabled, Alpha, _isHeard) = (true, 0, false);
        Motions.Wait(seconds, () => Enabled = false).OwnedBy(this);
    }

    // While the view rests on a screen, the clouds can't be seen. They are heard once they come into view.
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

    private static int Steps(Point from, Point to) => Math.Abs(to.X - from.X) + Math.Abs(to.Y - from.Y);

    private static IEnumerable<Picture> Bank(Layer layer, Random random)
    {
        float step = 330 * layer.Size;
        int count = (int)MathF.Ceiling(Stage.Width / step) + 2;
        for (int i = 0; i < count * layer.Rows; i++)
        {
            int row = i % layer.Rows;
            float x = (((i / layer.Rows) - ((count - 1) / 2f) + (row % 2 * 0.5f)) * step) + random.Next(-30, 30);
            float y = ((row - ((layer.Rows - 1) / 2f)) * RowStep) + random.Next(-24, 24);
            yield return Billow(layer, new(x, y), layer.Size, random);
        }
    }

    // Clouds of one size right above each other look like whipped cream. So they stand left and right by turns, and every second one lies
    // in front of its neighbours.
    private static IEnumerable<Picture> Tower(Layer layer, Random random)
    {
        float step = RowStep * layer.Size;
        int count = (int)MathF.Ceiling(Stage.Height / step) + 2;
        foreach (int i in Enumerable.Range(0, count).OrderBy(static i => i % 2))
        {
            float x = random.Next(70, 140) * (i % 2 == 0 ? -layer.Sway : layer.Sway);
            float y = ((i - ((count - 1) / 2f)) * step) + random.Next(-30, 30);
            float size = layer.Size * (1 + (random.Next(-20, 20) * Math.Abs(layer.Sway) / 100));
            yield return Billow(layer, new(x, y), size, random);
        }
    }

    private static Picture Billow(Layer layer, Vector2 place, float size, Random random) =>
        new(Billows[random.Next(Billows.Length)]) { Position = place, Scale = size, IsFlipped = random.Next(2) == 0, Color = layer.Color };

    /// <param name="Nearness">How much faster it passes than the screens do.</param>
    /// <param name="Sway">How much its clouds stand aside, and differ in size, where they lie above each other.</param>
    private sealed record Layer(float Nearness, int Rows, float Size, Color Color, float Sway);
}
