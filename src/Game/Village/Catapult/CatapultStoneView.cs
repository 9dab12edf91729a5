using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;
using Curve = HoardQuest.Engine.Motion.Curve;

namespace HoardQuest.Game.Village.Catapult;

/// <summary>
/// A projectile: it flies in an arc and calls back on arrival. Until it is thrown it stays hidden, since the catapult's picture shows one.
/// </summary>
public class CatapultStoneView : Node
{
    private const float WorldUnit = 40;
    private const float SiegeSpeed = 45;

    // How far a projectile has come towards the eye when it looks twice as large.
    private const float NearTheEye = 420;

    // Where it starts, the top of its arc, and where it lands.
    private readonly Vector3[] _points = new Vector3[3];
    private readonly MeasuredPath _path;
    private Tween _tween = null!;
    private Action? _arrived;
    private Vector3 _at;

    public CatapultStoneView()
        : this(Pictures.BattleStone)
    {
        Size = new Vector2(76, 76);
        Spin = 420;
    }

    protected CatapultStoneView(PictureId picture)
    {
        _path = Paths.Through(_points);
        Visible = false;
        Children = [new Picture(picture) { Anchor = Anchor.Stretch }];
    }

    /// <summary>How high the arc is, for each unit of distance.</summary>
    public float Lift { get; init; } = 0.3f;

    /// <summary>Degrees a second.</summary>
    public float Spin { get; init; }

    /// <summary>Whether the flight speeds up and slows down by its curve.</summary>
    public bool UseCurve { get; init; }

    public Curve? Curve { get; set; }

    /// <summary>Flies to the middle of a node, at the speed of attacks on villages.</summary>
    public void MoveTo(Node target, Action completeCallback) =>
        MoveTo(target.ToRoot(target.Rectangle.Center), SiegeSpeed, completeCallback);

    /// <param name="end">A point in the coordinates of the projectile's root.</param>
    /// <param name="speed">World units a second.</param>
    /// <param name="callback">Called on arrival, and never if the projectile is destroyed before.</param>
    /// <param name="revert">Leads the arc away from the eye where it would come nearer, and the other way round.</param>
    /// <param name="animationCurve">Replaces the curve that was set before.</param>
    public void MoveTo(Vector2 end, float speed, Action? callback = null, bool revert = false, Curve? animationCurve = null)
    {
        Curve = animationCurve ?? Curve;
        var start = ToRoot(Vector2.Zero);
        float distance = Vector2.Distance(start, end);
        (_points[0], _points[1], _points[2]) = (new Vector3(start, 0), Apex(start, end, distance, revert), new Vector3(end, 0));
        _path.Measure();
        if (UseCurve && Curve is { } curve)
        {
            _tween.SetEase(curve);
        }

        _arrived = callback;
        SetOff(_points[0]);
        _tween.SetSpeed(speed * WorldUnit / Math.Max(distance, 1)).Replay();
        Visible = true;
    }

    /// <summary>Puts the projectile back into the catapult, for the next throw.</summary>
    public void Load()
    {
        _tween.Kill();
        (Position, Scale, Rotation, Visible) = (Vector2.Zero, 1, 0, false);
    }

    protected override void Created() =>
        _tween = Motions.Along(_path, 1, Fly).SetEase(Ease.Linear).OwnedBy(this).OnComplete(Arrive).Prepare();

    protected virtual void SetOff(Vector3 start) => _at = start;

    /// <param name="ahead">The point of the path that the flight has reached.</param>
    protected virtual void Fly(Vector3 ahead) => PutAt(ahead);

    protected void PutAt(Vector3 point) => _at = point;

    // The projectile is still a child of the basket, which swings on. So its place is worked out after the basket has moved.
    protected override void LateUpdate()
    {
        if (_tween.IsOver || Parent is not { } parent)
        {
            return;
        }

        Position += parent.FromRoot(new Vector2(_at.X, _at.Y)) - parent.FromRoot(ToRoot(Vector2.Zero));
        Scale = Math.Max(0.1f, 1 - _at.Z / NearTheEye);
        Rotation += Spin * GameLoop.Current.Delta;
    }

    private void Arrive()
    {
        var arrived = _arrived;
        _arrived = null;
        arrived?.Invoke();
    }

    // A throw upward comes nearer to the eye instead of rising higher.
    private Vector3 Apex(Vector2 start, Vector2 end, float distance, bool revert)
    {
        var way = revert ? start - end : end - start;
        float level = MathF.Sqrt(Math.Max(0, distance * distance - way.Y * way.Y));
        var middle = (start + end) / 2;
        return new Vector3(middle.X, middle.Y + Lift * level, -Lift * way.Y);
    }
}
