using System.Numerics;
using HoardQuest.Engine.Drawing;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace HoardQuest.Engine.Nodes;

/// <summary>What part of the world the window shows.</summary>
public sealed class Camera
{
    /// <summary>The point of the world in the middle of the window.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Where the camera is going, or null. A press on the way counts first for what will be there on arrival.</summary>
    public Vector2? Goal { get; set; }

    /// <summary>2 shows everything twice as large.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>From the world to the window.</summary>
    public Matrix3x2 View => ViewFrom(Position);

    /// <summary>From the world to the window once the camera has reached its goal.</summary>
    public Matrix3x2 ViewAtGoal => ViewFrom(Goal ?? Position);

    /// <summary>The part of the world that is in view.</summary>
    public Bounds Sight
    {
        get
        {
            float width = Stage.Width / Zoom / 2, height = Stage.Height / Zoom / 2;
            return new Bounds(Position.X - width, Position.Y - height, Position.X + width, Position.Y + height);
        }
    }

    public Vector2 ToWorld(Vector2 window) => Position + (window - new Vector2(Stage.Width, Stage.Height) / 2) / Zoom;

    public Vector2 ToWindow(Vector2 world) => View.Map(world);

    private Matrix3x2 ViewFrom(Vector2 place) =>
        new(Zoom, 0, 0, Zoom, Stage.Width / 2 - place.X * Zoom, Stage.Height / 2 - place.Y * Zoom);
}
