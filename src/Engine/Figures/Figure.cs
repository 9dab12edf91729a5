using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Figures;

/// <summary>A cut-out character that plays its clips.</summary>
public class Figure(FigureId id) : Node
{
    [Inject] private readonly PictureStore? _pictures;
    private FigurePlayer? _player;

    /// <summary>There from the moment the figure is part of a tree.</summary>
    public FigurePlayer Player =>
        _player ??= new FigurePlayer((_pictures ?? throw new InvalidOperationException($"{id.Name} is not in a tree yet.")).GetFigure(id));

    /// <summary>The clip that it begins with.</summary>
    public string? Clip { get; init; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Shows the figure looking the other way.</summary>
    public bool IsMirrored { get; set; }

    /// <summary>Moves on in real time, also while the game stands still.</summary>
    public bool InRealTime { get; set; }

    protected override Vector2 ContentSize => _pictures is null ? Vector2.Zero : Player.Figure.Size;

    // Jumps and thrown things leave the canvas by up to a third.
    protected override Bounds PaintBounds => Rectangle.Grow(Math.Max(Width, Height) / 3);

    /// <summary>Where a named point of the figure is, seen from this node's pivot.</summary>
    public Vector2 PointAt(string name) => ToLocal(Player.Point(name));

    protected override void Created()
    {
        SizeChanged();
        if (Clip is not null)
        {
            Player.Play(Clip, 0, 0);
        }
    }

    protected override void Update() => Player.Update(InRealTime ? GameLoop.Current.RealDelta : GameLoop.Current.Delta);

    protected override void Paint(Canvas canvas)
    {
        var parts = Player.Figure.Parts;
        for (int i = 0; i < parts.Count; i++)
        {
            var sprite = parts[i].Sprite;
            if (!sprite.Trim.IsEmpty
                && Player.TryPlace(i, out var place, out float alpha)
                && canvas.Pictures.TextureFor(sprite) is { } texture)
            {
                var trim = sprite.Trim;
                canvas.Part(
                    texture,
                    [
                        ToLocal(place.Map(new Vector2(trim.Left, trim.Top))), ToLocal(place.Map(new Vector2(trim.Right, trim.Top))),
                        ToLocal(place.Map(new Vector2(trim.Right, trim.Bottom))), ToLocal(place.Map(new Vector2(trim.Left, trim.Bottom))),
                    ],
                    sprite.Uv,
                    new Color(Color, (int)(Color.A * alpha)));
            }
        }
    }

    private Vector2 ToLocal(Vector2 pixel)
    {
        var share = pixel / Player.Figure.Size;
        if (IsMirrored)
        {
            share.X = 1 - share.X;
        }

        return new Vector2(share.X - Pivot.X, 1 - share.Y - Pivot.Y) * Size;
    }
}
