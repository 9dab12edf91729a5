using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Server.Sprites;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>Somebody else's catapult, on its way from city to city.</summary>
public sealed class EnemyData
{
    private const float SecondsForUnit = 2;
    private const float SpeedInAnger = CampaignMap.Unit * 2;
    private const float Rest = 0.7f;

    private readonly CampaignMap _map;
    private Motion? _move;

    /// <param name="map">Where it drives.</param>
    /// <param name="cityId">Where it comes from.</param>
    public EnemyData(CampaignMap map, int cityId)
    {
        (_map, CityId) = (map, cityId);
        Catapult = new CatapultController("rival", 1, 0.9f);
        Catapult.Add(new Picture(Pictures.CampaignOwnerRival)
        {
            Size = new Vector2(1.9f, 2.26f) * CampaignMap.Unit,
            Y = 2.4f * CampaignMap.Unit,
            Children = [Face],
        });
        var touch = Catapult.Add(new ClickListener { Size = new Vector2(2, 2) * CampaignMap.Unit, Y = CampaignMap.Unit / 3 });
        touch.Clicked += () => Clicked?.Invoke(this);
    }

    public event Action<EnemyData>? Clicked;

    public CatapultController Catapult { get; }

    /// <summary>The face of its owner.</summary>
    public Picture Face { get; } = new(GuestProfileSettings.Unknown)
    {
        Size = new Vector2(1.42f, 1.42f) * CampaignMap.Unit, Y = 0.21f * CampaignMap.Unit, IsRound = true,
    };

    /// <summary>The city that it belongs to or drives to.</summary>
    public int CityId { get; set; }

    /// <summary>Whether the unit is fighting. It can't be drawn into another fight then.</summary>
    public bool InAttack { get; set; }

    /// <summary>Drives from bend to bend, the slower the farther the next one is from the beginning, and rests at the end.</summary>
    public void MoveAlong(IReadOnlyList<Vector2> path, Action arrived)
    {
        var way = Begin();
        for (int i = 1; i < path.Count; i++)
        {
            RoadLine leg = new([path[i - 1], path[i]]);
            float seconds = SecondsForUnit * Vector2.Distance(path[0], path[i]) / CampaignMap.Unit;
            way.Append(GameLoop.Current.Motions.To(0, leg.Length, seconds, at => Drive(leg, at)));
        }

        End(way.Wait(Rest), arrived);
    }

    /// <summary>Drives without a rest to a city that it stirs up.</summary>
    public void Charge(IReadOnlyList<Vector2> path, Action arrived)
    {
        RoadLine line = new(path);
        var way = GameLoop.Current.Motions.To(0, line.Length, line.Length / SpeedInAnger, at => Drive(line, at)).SetEase(Ease.Linear);
        End(Begin().Append(way), arrived);
    }

    public void Stop()
    {
        _move?.Kill();
        Catapult.IsMoving = false;
    }

    private Sequence Begin()
    {
        _move?.Kill();
        Catapult.IsMoving = true;
        return GameLoop.Current.Motions.Sequence();
    }

    private void End(Sequence way, Action arrived) => _move = way.OwnedBy(Catapult).OnComplete(() =>
    {
        Catapult.IsMoving = false;
        arrived();
    });

    private void Drive(RoadLine line, float way)
    {
        Catapult.Position = line.PointAt(way);
        Catapult.RotateToDirection(line.DirectionAt(way));
        Catapult.IsAfloat = _map.IsWater(Catapult.Position);
    }
}
