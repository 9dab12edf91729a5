/*
 * Swings a picture in an arc by turning the node round the cloud's pivot while the picture sits
 * off it by the cloud's reach, then starts over after a new random pause.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>A cloud that drifts over the window now and then.</summary>
public sealed class CloudAnimation : Node
{
    private const float Sector = 45;
    private const int LongestPause = 45;
    private const float Density = 0.86f;

    private readonly MapCloud _cloud;
    [Inject] private readonly Random _random = null!;

    public CloudAnimation(MapCloud cloud)
    {
        _cloud = cloud;
        (Anchor, X, Y, Alpha) = (Anchor.BottomLeft, cloud.Pivot[0], cloud.Pivot[1], Density);
        Children = [new Picture(cloud.Picture) { Y = cloud.Reach }];
    }

    /// <summary>
    /// With an AbsAngle of 30, a pass turns from 30 to -15, or from -75 to -30 if reversed.
    /// </summary>
    private float Start => _cloud.IsRevers ? -(_cloud.AbsAngle + Sector) : _cloud.AbsAngle;

    private float End => _cloud.IsRevers ? -_cloud.AbsAngle : _cloud.AbsAngle - Sector;

    protected override void Created() => Drift();

    private void Drift()
    {
        Rotation = Start;
        // Next leaves out its upper bound, hence the + 1 for a pause of 1 to 45.
        Motions.Sequence()
            .Wait(_random.Next(1, LongestPause + 1))
            .Append(Motions.To(Start, End, _cloud.TimeAnimation, turn => Rotation = turn).SetEase(Ease.Linear))
            .OwnedBy(this).OnComplete(Drift);
    }
}
