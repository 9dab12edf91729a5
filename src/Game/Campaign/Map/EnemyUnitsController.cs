using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Campaign;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>Lets rivals roam the map: they drive from city to city, and fight when they meet. It is all show.</summary>
public sealed class EnemyUnitsController(MapView map, Random random, GuestProfileSettings faces)
{
    private const int FreeUnits = 2;
    private const float ReturnTime = 30;
    private const float CheckTime = 0.1f;
    private const float MeetingDistance = 2 * CampaignMap.Unit;
    private const float SecondShotPause = 1.5f;
    private const float ShareOfShortFights = 0.15f;

    private readonly RoutePlanner _routes = new(map.Map);
    private readonly List<EnemyUnit> _enemies = [];

    /// <summary>The player has tapped a unit.</summary>
    public event Action<EnemyUnit>? Clicked;

    private static Motions Motions => GameLoop.Current.Motions;

    private Node Layer => map.Units;

    public void Start()
    {
        foreach (var city in map.Cities.Where(static city => city.Model is { State: CityState.Enemy, Health: 3 }))
        {
            CreateUnitAt(city.Model.Id, ReturnTime);
        }

        int[] open = [.. map.Cities.Where(static city => city.Model.State != CityState.Closed).Select(static city => city.Model.Id)];
        random.Shuffle(open);
        foreach (int city in open.Take(FreeUnits))
        {
            CreateUnitAt(city, 0);
        }

        Motions.Sequence().Wait(CheckTime).Call(CheckMeetings).SetLoops(-1).OwnedBy(Layer);
    }

    private void CreateUnitAt(int cityId, float delay) => Motions.Wait(delay, () =>
    {
        EnemyUnit unit = new(map.Map, cityId, faces.Avatars[random.Next(faces.Avatars.Count)]);
        unit.Clicked += tapped => Clicked?.Invoke(tapped);
        Layer.Add(unit.Catapult);
        unit.Catapult.Position = _routes.GetRandomPointOverCity(cityId, random);
        unit.Catapult.IsAfloat = map.Map.IsWater(unit.Catapult.Position);
        unit.Catapult.Show().OnComplete(() =>
        {
            _enemies.Add(unit);
            MoveToNext(unit);
        });
    }).OwnedBy(Layer);

    // Only cities that are open and near are worth the way.
    private void MoveToNext(EnemyUnit unit)
    {
        int[] next = [.. map.GetCity(unit.CityId)!.Spot.NearbyCities.Where(id => map.GetCity(id)?.Model.State is not (null or CityState.Closed))];
        unit.CityId = next.Length > 0 ? next[random.Next(next.Length)] : unit.CityId;
        DriveToCity(unit);
    }

    private void DriveToCity(EnemyUnit unit) =>
        unit.MoveAlong(_routes.GetFullPath(unit.Catapult.Position, _routes.GetRandomPointOverCity(unit.CityId, random)), () => MoveToNext(unit));

    private void CheckMeetings()
    {
        foreach (var unit in _enemies.Where(static unit => !unit.InAttack).ToArray())
        {
            var other = _enemies.Find(other => other != unit && !other.InAttack && !unit.InAttack
                && Vector2.Distance(other.Catapult.Position, unit.Catapult.Position) <= MeetingDistance);
            if (other is not null)
            {
                var (winner, loser) = random.Next(2) == 0 ? (unit, other) : (other, unit);
                Fight(winner, loser);
            }
        }
    }

    // In the field the first shots only warn; before a city one is enough.
    private void Fight(EnemyUnit winner, EnemyUnit loser)
    {
        foreach (var unit in (EnemyUnit[])[winner, loser])
        {
            unit.InAttack = true;
            unit.Stop();
        }

        Vector2 to = loser.Catapult.Position, from = winner.Catapult.Position;
        bool isShort = random.NextSingle() < ShareOfShortFights;
        loser.Catapult.Attack(from + (from - to) / 2, static () => { });
        winner.Catapult.Attack(isShort ? to : to + (to - from) / 2, () =>
        {
            if (isShort)
            {
                End(winner, loser);
                return;
            }

            Motions.Wait(SecondShotPause, () => winner.Catapult.Attack(to, () => End(winner, loser))).OwnedBy(winner.Catapult);
        });
    }

    private void End(EnemyUnit winner, EnemyUnit loser)
    {
        _enemies.Remove(loser);
        loser.Catapult.Hide().OnComplete(loser.Catapult.Destroy);
        CreateUnitAt(loser.CityId, ReturnTime);
        winner.InAttack = false;
        DriveToCity(winner);
    }
}
