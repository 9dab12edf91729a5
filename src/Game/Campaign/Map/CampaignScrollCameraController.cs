using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Foundation.Scrolling;
using Microsoft.Xna.Framework;
using Curve = HoardQuest.Engine.Motion.Curve;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>The map's camera: the player pulls it about, and it can follow what happens on the map.</summary>
public sealed class CampaignScrollCameraController : ScrollCameraController
{
    // After a flick the map runs on almost as fast as the finger was, and comes to rest like a wheel.
    private const float FlickCarries = 100;
    private const float WeakestFlick = 1.5f;
    private const float CloseUpZoom = 1.6f;
    private const float LandAround = 0.5f * CampaignMap.Unit;
    private const float StepBackTime = 0.6f;

    private readonly float _followTime;
    private readonly AutoScrollSettings _toPlaces;
    private Func<Bounds>? _watched;
    private AutoScroll? _glide;
    private Tween? _closeUp;
    private float _goal;
    private float? _usualZoom;

    public CampaignScrollCameraController(Camera camera, MapCamera look)
        : base(camera)
    {
        (MinCameraSize, MaxCameraSize) = (look.MinCameraSize * CampaignMap.Unit, look.MaxCameraSize * CampaignMap.Unit);
        (FitInScreen, LockAutoScrollingToNearestSector, _followTime) =
            (look.FitInScreen, look.LockAutoScrollingToNearestSector, look.FollowTime);

        // What the counters and the buttons at the foot hide can be pulled out from behind them.
        Borders = new Margins(
            look.LeftBorder * CampaignMap.Unit,
            (look.TopBorder * CampaignMap.Unit) + FoWCameraController.Beyond,
            look.RightBorder * CampaignMap.Unit,
            (look.BottomBorder * CampaignMap.Unit) + FoWCameraController.Beyond);
        AutoScrolling = new AutoScrollSettings
        {
            Unit = CampaignMap.Unit, AccelerationFactor = FlickCarries, DeltaLevel = WeakestFlick, Curve = Easing.Of(Ease.ExpoOut),
        };
        _toPlaces = AutoScrolling with { Curve = Slopes(look.Curve).Evaluate };
    }

    /// <summary>How near the player looks at the map. While the camera is on its way there, that is where the way ends.</summary>
    private float UsualZoom => _usualZoom ?? (_closeUp is { IsOver: false } ? _goal : Camera.Zoom);

    /// <summary>Shows a place at once.</summary>
    public void LookAt(Vector2 place) => Camera.Position = FitIntoScrollrect(place);

    /// <summary>Glides to a place, until the player pulls the map or there is something else to see.</summary>
    public void GlideTo(Vector2 place)
    {
        EndGlide();
        _glide = _toPlaces.Start(Camera.Position, FitIntoScrollrect(place));
    }

    /// <summary>Zooms in on a place or out from it, to a share of the way from the nearest view (0) to the farthest (1).</summary>
    public Tween ZoomTo(Vector2 place, float share, float seconds) =>
        Zoom(Stage.Height / 2 / MathHelper.Lerp(MinCameraSize, MaxCameraSize, share), () => place, seconds);

    /// <summary>Follows an area that moves and grows, as near as it still fits into the view, until <see cref="StopFollowing"/>.</summary>
    public void StartFollowing(Func<Bounds> area)
    {
        _usualZoom = UsualZoom;
        _closeUp?.Kill();
        (_watched, _glide) = (area, null);
    }

    /// <summary>Stays as near as it is, until <see cref="StepBack"/>.</summary>
    public void StopFollowing() => _watched = null;

    /// <summary>Goes nearer to a place than the player can, until <see cref="StepBack"/>.</summary>
    public void CloseUp(Vector2 place, float seconds)
    {
        float zoom = Camera.Zoom;
        _usualZoom = UsualZoom;
        var from = Camera.Position;
        _closeUp?.Kill();
        _closeUp = Motions.To(0, 1, seconds, share =>
        {
            Camera.Zoom = MathHelper.Lerp(zoom, CloseUpZoom, share);
            LookAt(Vector2.Lerp(from, place, share));
        }).SetEase(Ease.QuadInOut).OwnedBy(this);
    }

    public void StepBack()
    {
        Zoom(UsualZoom, () => Camera.Position, StepBackTime);
        _usualZoom = null;
    }

    protected override void LateUpdate()
    {
        if (_watched is null)
        {
            Glide();
            return;
        }

        EndGlide();

        // Between the counters and the buttons.
        const float Room = Stage.Height - CampaignHud.PlateHeight - CampaignHud.FootHeight;
        var area = _watched().Grow(LandAround);
        float step = Math.Clamp(GameLoop.Current.Delta / _followTime, 0, 1);
        float zoom = Math.Min(CloseUpZoom, Math.Min(Stage.Width / area.Width, Room / area.Height));
        Camera.Zoom = 1 / MathHelper.Lerp(1 / Camera.Zoom, 1 / zoom, step);
        var middle = area.Center + new Vector2(0, (CampaignHud.PlateHeight - CampaignHud.FootHeight) / 2 / Camera.Zoom);
        Camera.Position = Vector2.Lerp(Camera.Position, FitIntoScrollrect(KeepOnLand(middle)), step);
    }

    private void Glide()
    {
        if (IsScrolling || _glide is { IsOver: true })
        {
            _glide = null;
        }

        if (_glide is { } glide)
        {
            LookAt(glide.Move(GameLoop.Current.Delta));
        }
    }

    // While the camera follows something, it doesn't show what lies above and below the map.
    private Vector2 KeepOnLand(Vector2 place)
    {
        const float FarAway = CampaignMap.Unit * CampaignMap.Unit;
        float lowest = FitIntoScrollrect(place with { Y = -FarAway }).Y, highest = FitIntoScrollrect(place with { Y = FarAway }).Y;
        return place with { Y = Math.Clamp(place.Y, lowest + FoWCameraController.Beyond, highest - FoWCameraController.Beyond) };
    }

    // If the player pulls the map away meanwhile, it stays there. A tap moves it too little to count.
    private Tween Zoom(float zoom, Func<Vector2> place, float seconds)
    {
        bool isPulled = false;
        _closeUp?.Kill();
        _goal = zoom;
        return _closeUp = Motions.To(1 / Camera.Zoom, 1 / zoom, seconds, size =>
        {
            Camera.Zoom = 1 / size;
            bool isMoved = IsScrolling || _glide is not null;
            isPulled |= isMoved && Vector2.Distance(Camera.Position, FitIntoScrollrect(place())) > CampaignMap.Unit;
            LookAt(isPulled || isMoved ? Camera.Position : place());
        }).OwnedBy(this);
    }

    // A straight line from each point to the next.
    private static Curve Slopes(IReadOnlyList<IReadOnlyList<float>> points) => new(points.Select((point, number) => new CurvePoint(
        point[0], point[1], Slope(points, number - 1), Slope(points, number))));

    private static float Slope(IReadOnlyList<IReadOnlyList<float>> points, int number) =>
        number < 0 || number + 1 >= points.Count
            ? 0
            : (points[number + 1][1] - points[number][1]) / (points[number + 1][0] - points[number][0]);
}
