using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Foundation.Scrolling;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>The map's camera: the player pulls it about, and it can follow what happens on the map.</summary>
public sealed class CampaignCamera : ScrollCameraController
{
    private const float FollowTime = 0.5f;
    private const float NearEnough = 0.1f * CampaignMap.Unit;

    private Func<Vector2>? _followed;

    public CampaignCamera(Camera camera)
        : base(camera)
    {
        (MinCameraSize, MaxCameraSize, LockAutoScrollingToNearestSector) = (15 * CampaignMap.Unit, 26 * CampaignMap.Unit, true);
        Borders = new Margins(0, 0, 0, CampaignHud.FootHeight / (Stage.Height / 2) * MinCameraSize);
    }

    /// <summary>Goes with something that moves, until <see cref="StopFollowing"/>.</summary>
    public void StartFollowing(Func<Vector2> place) => _followed = place;

    public void StopFollowing() => _followed = null;

    /// <summary>Shows a place at once.</summary>
    public void LookAt(Vector2 place) => Camera.Position = FitIntoScrollrect(place);

    /// <summary>Comes nearer or goes back, to a part of the way from the nearest view to the farthest.</summary>
    public Tween ZoomTo(float share, float seconds)
    {
        float size = MathHelper.Lerp(MinCameraSize, MaxCameraSize, share);
        return Motions.To(Stage.Height / 2 / Camera.Zoom, size, seconds, half =>
        {
            Camera.Zoom = Stage.Height / 2 / half;
            LookAt(Camera.Position);
        }).OwnedBy(this);
    }

    protected override void LateUpdate()
    {
        if (_followed is null)
        {
            return;
        }

        var target = FitIntoScrollrect(_followed());
        bool isThere = Vector2.Distance(target, Camera.Position) < NearEnough;
        Camera.Position = isThere ? target : Vector2.Lerp(Camera.Position, target, Math.Clamp(GameLoop.Current.Delta / FollowTime, 0, 1));
    }
}
