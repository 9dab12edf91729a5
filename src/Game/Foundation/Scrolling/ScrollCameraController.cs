using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Foundation.Touch;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Scrolling;

/// <summary>
/// Lets the player pull a camera over an area with one finger and zoom it with two or with the mouse's wheel,
/// never shows what lies outside, and glides on after a flick, to the nearest sector if there are any.
/// </summary>
public class ScrollCameraController(Camera camera) : Node
{
    private const float SamePlace = 0.0004f;

    /// <summary>With so far to go, the map runs too fast for a press to be meant for something on it.</summary>
    private const float LongWay = 100;

    /// <summary>Flicks are measured by how far the finger gets in this time.</summary>
    private const float FlickTime = 1f / 60;

    /// <summary>What a step of the mouse's wheel leaves of the view's size.</summary>
    private const float WheelStep = 0.85f;

    private readonly List<Vector2> _sectorCenters = [];
    [Inject] private readonly TouchHelper _touchHelper = null!;
    [Inject] private readonly Touches _touches = null!;
    private ScrollArea? _area;
    private AutoScroll? _autoScroll;
    private Pinch? _pinch;
    private bool _isScrolling;
    private bool _isPulled;
    private Vector2 _startScrollingPoint;
    private Vector2 _startScrollingCameraPosition;
    private Vector2 _scrollAcceleration;
    private Vector2 _earlierAcceleration;
    private float _minCamera;
    private float _maxCamera;
    private bool _lockScrolling;
    private bool _lockAutoScrolling;
    private bool _lockZoom;

    public Camera Camera => camera;

    /// <summary>The smallest and largest half height of the view.</summary>
    public float MinCameraSize { get; init; } = Stage.Height / 4;

    public float MaxCameraSize { get; init; } = Stage.Height / 2;

    /// <summary>Zooms out only as far as the area fills the view.</summary>
    public bool FitInScreen { get; init; }

    /// <summary>Margins round the area, unless it is set with its own.</summary>
    public Margins Borders { get; init; }

    public AutoScrollSettings AutoScrolling { get; init; } = new();

    public bool IsScrolling => _isScrolling || _autoScroll is not null || _pinch is not null;

    /// <summary>Where the last glide ended.</summary>
    public Vector2 CurrentCenter { get; private set; }

    /// <summary>Whether the finger can't pull the camera. A flick still starts a glide.</summary>
    public bool LockScrolling
    {
        get => _lockScrolling;
        set
        {
            _lockScrolling = value;
            if (value)
            {
                (_isScrolling, _autoScroll) = (false, null);
            }
        }
    }

    /// <summary>Whether a flick ends without a glide. Setting it allows the next glide in any case; true ends the present one.</summary>
    public bool LockAutoScrolling
    {
        get => _lockAutoScrolling;
        set
        {
            _lockAutoScrolling = false;
            if (value)
            {
                _autoScroll = null;
            }
        }
    }

    /// <summary>Begins with glides locked, until <see cref="LockAutoScrolling"/> is set.</summary>
    public bool StartsWithoutGlides
    {
        init => _lockAutoScrolling = value;
    }

    public bool LockAutoScrollingToNearestSector { get; set; }

    public bool LockZoom
    {
        get => _lockZoom;
        set
        {
            _lockZoom = value;
            _pinch = value ? null : _pinch;
        }
    }

    private float CameraSize
    {
        get => Stage.Height / 2 / camera.Zoom;
        set => camera.Zoom = Stage.Height / 2 / value;
    }

    /// <summary>Says what the camera may show, in the world's coordinates, and zooms out.</summary>
    public void SetFocusObjectBounds(
        Bounds bounds, float? leftBorder = null, float? topBorder = null, float? rightBorder = null, float? bottomBorder = null)
    {
        _area = new ScrollArea(new Bounds(
            bounds.Left - (leftBorder ?? Borders.Left),
            bounds.Bottom - (bottomBorder ?? Borders.Bottom),
            bounds.Right + (rightBorder ?? Borders.Right),
            bounds.Top + (topBorder ?? Borders.Top)));
        float fitting = _area.Fit(MaxCameraSize);
        _maxCamera = FitInScreen ? fitting : Math.Max(fitting, MaxCameraSize);
        _minCamera = Math.Min(MinCameraSize, _maxCamera);
        CameraSize = _maxCamera;
        MoveTo(camera.Position);
    }

    public void SetSectorCenters(IEnumerable<Vector2> centers)
    {
        _sectorCenters.Clear();
        _sectorCenters.AddRange(centers);
    }

    /// <summary>The sector centre that is nearest to a point, or the point itself if there are no sectors.</summary>
    public Vector2 GetNearestSectorCenterFrom(Vector2 point) =>
        _sectorCenters.Count == 0 ? point : _sectorCenters.MinBy(center => Vector2.DistanceSquared(center, point));

    /// <summary>Glides to a place or its nearest sector, unless the last glide ended there and the camera is still there.</summary>
    public void AutoScrollTo(Vector2 target, bool autoScrollingToNearestSector = true)
    {
        var end = autoScrollingToNearestSector ? GetNearestSectorCenterFrom(target) : target;
        if (Vector2.Distance(end, CurrentCenter) >= SamePlace || Vector2.Distance(FitIntoScrollrect(end), camera.Position) >= SamePlace)
        {
            Glide(end);
        }
    }

    /// <summary>The nearest place at which nothing outside the area is in view.</summary>
    public Vector2 FitIntoScrollrect(Vector2 position, out bool boundsReached)
    {
        boundsReached = false;
        return _area?.Fit(position, ScrollArea.ViewOf(CameraSize), out boundsReached) ?? position;
    }

    public Vector2 FitIntoScrollrect(Vector2 position) => FitIntoScrollrect(position, out _);

    protected override void Update()
    {
        if (_area is not null && !_touchHelper.IsLocked)
        {
            Follow(_touches.Left, _touches.Right);
            if (_touches.Wheel != 0 && !_isScrolling && _pinch is null && !LockZoom && !_touchHelper.IsPointerOverUiObject())
            {
                EndGlide();
                Zoom(_touches.Wheel);
            }
        }
        else
        {
            // A finger that is down now doesn't pull the map later either, when that is allowed again.
            (_isPulled, _isScrolling, _pinch) = (false, false, null);
        }

        if (_autoScroll is not { } glide)
        {
            return;
        }

        MoveTo(glide.Move(GameLoop.Current.Delta));
        if (glide.IsOver)
        {
            (CurrentCenter, _autoScroll) = (glide.End, null);
        }
    }

    protected override void Destroyed() => _area = null;

    protected void EndGlide() => _autoScroll = null;

    private void MoveTo(Vector2 position) => camera.Position = FitIntoScrollrect(position);

    // The right button is a pair of fingers, one on each side of the middle.
    private void Follow(in Finger finger, in Finger pair)
    {
        if (!finger.IsThere && pair.IsThere && !LockZoom)
        {
            Zoom(pair);
            return;
        }

        // The pair may have come up while the finger was on a control.
        _pinch = pair.IsThere ? _pinch : null;
        var single = finger.IsThere ? finger : pair;
        if (single.Pressed)
        {
            _isPulled = !_touchHelper.IsPointerOverUiObject();
        }

        if (single.IsThere && _isPulled)
        {
            Pull(single);
        }
    }

    private void Pull(in Finger finger)
    {
        if (finger.Pressed)
        {
            if (_autoScroll is { } glide && Vector2.Distance(camera.Position, FitIntoScrollrect(glide.End)) > LongWay)
            {
                _touches.Cancel();
            }

            if (!LockScrolling)
            {
                (_isScrolling, _autoScroll, _pinch) = (true, null, null);
            }

            (_startScrollingPoint, _startScrollingCameraPosition) = (finger.Position, camera.Position);
            _scrollAcceleration = _earlierAcceleration = Vector2.Zero;
        }
        else if (finger.Released)
        {
            _isScrolling &= _autoScroll is not null;

            // The finger comes up in the middle of a frame, which then holds only a part of its last movement.
            _scrollAcceleration = _earlierAcceleration.LengthSquared() > _scrollAcceleration.LengthSquared()
                ? _earlierAcceleration
                : _scrollAcceleration;
            if (!LockAutoScrolling)
            {
                Flick();
            }
        }
        else if (_isScrolling)
        {
            float share = FlickTime / Math.Max(GameLoop.Current.RealDelta, 0.001f);
            (_earlierAcceleration, _scrollAcceleration) = (_scrollAcceleration, -finger.Delta / Touches.Inch * share);
            MoveTo(_startScrollingCameraPosition + (_startScrollingPoint - finger.Position) / camera.Zoom);
        }
        else
        {
            _scrollAcceleration = (_startScrollingPoint - finger.Position) / Touches.Inch;
            if (LockScrolling)
            {
                Flick();
            }
        }
    }

    private void Flick()
    {
        if (_autoScroll is not null || _scrollAcceleration.LengthSquared() <= AutoScrolling.DeltaLevel / Touches.Inch)
        {
            return;
        }

        var end = camera.Position + AutoScrolling.Carry(_scrollAcceleration);
        Glide(LockAutoScrollingToNearestSector ? end : GetNearestSectorCenterFrom(end));
    }

    private void Glide(Vector2 end) => (_isScrolling, _autoScroll) = (false, AutoScrolling.Start(camera.Position, end));

    // What lies under the pointer stays there.
    private void Zoom(float steps)
    {
        var aside = _touches.Position - (new Vector2(Stage.Width, Stage.Height) / 2);
        var place = camera.Position + (aside / camera.Zoom);
        CameraSize = Math.Clamp(CameraSize * MathF.Pow(WheelStep, steps), _minCamera, _maxCamera);
        MoveTo(place - (aside / camera.Zoom));
    }

    private void Zoom(in Finger pair)
    {
        if (_maxCamera <= _minCamera)
        {
            return;
        }

        var apart = pair.Position * 2 - new Vector2(Stage.Width, Stage.Height);
        if (pair.Pressed)
        {
            (_isScrolling, _autoScroll) = (false, null);
            _pinch = new Pinch(apart, 1 - Math.Clamp((CameraSize - _minCamera) / (_maxCamera - _minCamera), 0, 1));
        }
        else if (pair.Released)
        {
            _pinch = null;
        }
        else if (_pinch is { } pinch)
        {
            CameraSize = MathHelper.Lerp(_minCamera, _maxCamera, 1 - pinch.PercentAt(apart));
            MoveTo(camera.Position);
        }
    }
}
