/*
 * Keeps rival catapults in motion through callbacks: a drive that ends picks the next city and
 * starts another drive. Start orders the first units and a timer that looks for pairs close enough
 * to fight. A fight replaces the loser after a delay and sends the winner on its way. Rebelion
 * borrows a near unit, or makes one, to strike a city. The InAttack flag keeps these paths apart:
 * a fight or strike sets it first, and units that have it are passed over.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Campaign;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>Lets rivals roam the map: they drive from city to city, and fight when they meet. It is all show.</summary>
public sealed class EnemyUnitsController(MapItemsController map, CampaignHud hud, Random random, UrlSpritesContainer faces, Log log)
{
    private const int FreeUnits = 2;
    private const float ReturnTime = 30;
    private const float CheckTime = 0.1f;
    private const float MeetingDistance = 2 * CampaignMap.Unit;
    private const float SecondShotPause = 1.5f;
    private const float SecondMissPause = 0.7f;
    private const float WinnerStays = 0.5f;
    private const float ShareOfShortFights = 0.15f;
    private const float CallDistance = 10 * CampaignMap.Unit;
    private const float RunUp = 3 * CampaignMap.Unit;
    private const int Greetings = 5;

    private readonly RoutePlanner _routes = new(map.Map);
    /// <summary>
    /// A unit enters only when its catapult has fully appeared, so one that is still popping up
    /// can't be drawn into a fight. A beaten unit stays listed until End, but InAttack keeps it out
    /// of both searches.
    /// </summary>
    private readonly List<EnemyData> _enemies = [];
    private bool _roams;

    private static Motions Motions => GameLoop.Current.Motions;

    private Node Layer => map.Units;

    public void Start()
    {
        _roams = true;
        foreach (var city in map.Cities.Where(static city => city.Model is { State: CityState.Enemy, Health: 3 }))
        {
            CreateUnitAt(city.Model.Id, ReturnTime);
        }

        int[] open = [.. map.Cities.Where(IsCalm).Select(static city => city.Model.Id)];
        random.Shuffle(open);
        foreach (int city in open.Take(FreeUnits))
        {
            CreateUnitAt(city, 0);
        }

        Motions.Sequence().Wait(CheckTime).Call(CheckMeetings).SetLoops(-1).OwnedBy(Layer);
    }

    /// <summary>Shows how a riot begins: a rival drives up to the city and throws a stone at it. If none is near, one comes.</summary>
    /// <param name="city">The city that rises.</param>
    /// <param name="struck">Called when the stone lands.</param>
    public void Rebelion(CityView city, Action struck)
    {
        var near = _enemies.Where(unit => !unit.InAttack && Vector2.Distance(unit.Catapult.Position, city.Position) < CallDistance)
            .MinBy(unit => Vector2.Distance(unit.Catapult.Position, city.Position));
        if (near is not null)
        {
            near.Stop();
            Strike(near, city, struck);
            return;
        }

        var unit = CreateUnit(city.Model.Id, FindRunUp(city));
        unit.Catapult.RotateToDirection(city.Position - unit.Catapult.Position);
        unit.Catapult.Show().OnComplete(() =>
        {
            _enemies.Add(unit);
            Strike(unit, city, struck);
        });
    }

    private void Strike(EnemyData unit, CityView city, Action struck)
    {
        unit.InAttack = true;
        // After the strike MoveToNext looks among the neighbours of this city, so the unit must
        // belong to it by then.
        unit.CityId = city.Model.Id;
        var start = unit.Catapult.Position;
        // The catapult halts on the side it comes from. With a radius of 2 and a start to the
        // left, the camp lies 1.9 units left of the city's middle and 0.6 below.
        var camp = city.Position
            + (new Vector2(start.X < city.Position.X ? -0.95f : 0.95f, -0.3f) * city.Spot.CatapultRadius * CampaignMap.Unit);
        unit.Charge(_routes.GetFullPath(start, camp), () => unit.Catapult.Attack(city.Position, () =>
        {
            struck();
            unit.InAttack = false;
            if (_roams)
            {
                MoveToNext(unit);
            }
            else
            {
                // Without Start nothing roams, so the unit came only for this strike and leaves.
                _enemies.Remove(unit);
                unit.Catapult.Hide().OnComplete(unit.Catapult.Destroy);
            }
        }));
    }

    // A new rival appears to the left or right of the city, where nothing hides the catapult, and on dry land if possible.
    private Vector2 FindRunUp(CityView city)
    {
        var aside = new Vector2((city.Spot.CatapultRadius * CampaignMap.Unit) + RunUp, -CampaignMap.Unit);
        Vector2 right = city.Position + aside, left = city.Position + (aside * new Vector2(-1, 1));
        // Right is the default, even when neither side lies on the map. Left is taken only if it
        // is on the map while right is water or off it.
        return map.Map.Bounds.Contains(left) && (map.Map.IsWater(right) || !map.Map.Bounds.Contains(right)) ? left : right;
    }

    // Rivals keep away from cities that aren't open, and from the player's catapult.
    private bool IsCalm(CityView city) => city.Model.State != CityState.Closed && map.GetWaypointTo(city.Model.Id).Catapult is null;

    /// <summary>
    /// Calm is tested when the delay is over, not when the unit is ordered. If the city is closed
    /// or the player's catapult is there, the order is renewed with a wait of 30 seconds until it
    /// is calm.
    /// </summary>
    private void CreateUnitAt(int cityId, float delay) => Motions.Wait(delay, () =>
    {
        if (!IsCalm(map.GetCity(cityId)!))
        {
            CreateUnitAt(cityId, ReturnTime);
            return;
        }

        var unit = CreateUnit(cityId, _routes.GetRandomPointOverCity(cityId, random));
        unit.Catapult.Show().OnComplete(() =>
        {
            _enemies.Add(unit);
            MoveToNext(unit);
        });
    }).OwnedBy(Layer);

    private EnemyData CreateUnit(int cityId, Vector2 place)
    {
        EnemyData unit = new(map.Map, cityId);
        faces.LoadSpriteInto(unit.Face).Forget();
        unit.Clicked += Greet;
        Layer.Add(unit.Catapult);
        unit.Catapult.Position = place;
        unit.Catapult.IsAfloat = map.Map.IsWater(place);
        return unit;
    }

    private void Greet(EnemyData unit)
    {
        if (!hud.FindAll<EnemyBubbleView>().Any(bubble => bubble.Unit == unit))
        {
            hud.Insert(0, new EnemyBubbleView(unit, new TextKey($"campaign.click.enemy.{random.Next(Greetings) + 1}")));
        }
    }

    // Only cities that are open, calm and near are worth the way.
    private void MoveToNext(EnemyData unit)
    {
        // With no fit neighbour the unit keeps its city and drives to a random point over it, so
        // the chain of drives goes on.
        int[] next = [.. map.GetCity(unit.CityId)!.Spot.NearbyCities.Where(id => map.GetCity(id) is { } city && IsCalm(city))];
        unit.CityId = next.Length > 0 ? next[random.Next(next.Length)] : unit.CityId;
        DriveToCity(unit);
    }

    private void DriveToCity(EnemyData unit) =>
        unit.MoveAlong(
            _routes.GetFullPath(unit.Catapult.Position, _routes.GetRandomPointOverCity(unit.CityId, random)),
            () => MoveToNext(unit));

    private void CheckMeetings()
    {
        foreach (var unit in _enemies.Where(static unit => !unit.InAttack).ToArray())
        {
            // The array was filled before the first fight of this round, and Fight sets InAttack
            // at once, so both flags are tested again. With three units close together, one pair
            // fights and the third finds nobody.
            var other = _enemies.Find(other => other != unit && !other.InAttack && !unit.InAttack
                && Vector2.Distance(other.Catapult.Position, unit.Catapult.Position) <= MeetingDistance);
            if (other is not null)
            {
                var (winner, loser) = random.Next(2) == 0 ? (unit, other) : (other, unit);
                Fight(winner, loser);
            }
        }
    }

    // Mostly the first shots fly too far. The loser misses once more before the winner hits. In a short fight the winner's first shot hits.
    private void Fight(EnemyData winner, EnemyData loser)
    {
        foreach (var unit in (EnemyData[])[winner, loser])
        {
            unit.InAttack = true;
            unit.Stop();
        }

        Vector2 to = loser.Catapult.Position, from = winner.Catapult.Position;
        bool isShort = random.NextSingle() < ShareOfShortFights;
        // With the winner at x 0 and the loser at x 4, the loser's stones land at -2 and then -4,
        // the winner's at 6 and then 4. In a short fight each throws once, and the winner's stone
        // lands at 4.
        loser.Catapult.Attack(from + (from - to) / 2, () =>
        {
            if (isShort)
            {
                // In a short fight the landing of the loser's own stone leads to End; the winner's
                // callback does nothing then, so End runs once.
                loser.Catapult.Hide().OnComplete(() =>
                {
                    loser.Catapult.Destroy();
                    End(winner, loser);
                });
                return;
            }

            Motions.Wait(SecondMissPause, () => loser.Catapult.Attack(from + from - to, static () => { })).OwnedBy(loser.Catapult);
        });
        winner.Catapult.Attack(isShort ? to : to + (to - from) / 2, () =>
        {
            if (!isShort)
            {
                Motions.Wait(SecondShotPause, () => winner.Catapult.Attack(to, () =>
                {
                    loser.Catapult.Destroy();
                    Motions.Wait(WinnerStays, () => End(winner, loser)).OwnedBy(winner.Catapult);
                })).OwnedBy(winner.Catapult);
            }
        });
    }

    /// <summary>
    /// The loser's unit isn't used again; a new one is ordered for the city it was heading for. The
    /// winner's drive was cut short, so it heads for the same city again instead of picking
    /// another.
    /// </summary>
    private void End(EnemyData winner, EnemyData loser)
    {
        log.Info("Fight end");
        _enemies.Remove(loser);
        CreateUnitAt(loser.CityId, ReturnTime);
        winner.InAttack = false;
        DriveToCity(winner);
    }
}
