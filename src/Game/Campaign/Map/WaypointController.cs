using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>The road to a city, with the catapult that besieges it. The road appears where the catapult drives.</summary>
public sealed class WaypointController
{
    private const float Speed = 1.5f * CampaignMap.Unit;
    private const float CatapultScale = 1.5f;
    private const float ShadowScale = 1.1f;
    private const float TimeToLook = 1;

    private readonly IReadOnlyList<MapRaft> _rafts;
    private readonly RoadLine _line;
    private readonly RoadLine _siegeLine;

    public WaypointController(CityPlace city, MapRoad road, IReadOnlyList<MapRaft> rafts, MapRoadLook look)
    {
        _rafts = rafts;
        _line = RoadLine.Along(road);
        _siegeLine = _line.Until(city.Position, city.CatapultRadius * CampaignMap.Unit);
        View = new RoadView(_line, rafts, look);
    }

    public RoadView View { get; }

    /// <summary>There from the first attack until the city falls.</summary>
    public CatapultController? Catapult { get; private set; }

    /// <summary>Whether the catapult stands in front of the city and can throw.</summary>
    public bool PreparedToAttack { get; private set; }

    /// <summary>The city is the player's: the road leads all the way.</summary>
    public void Finish() => View.Shown = _line.Length;

    /// <summary>The siege goes on where it was left.</summary>
    public void Resume(Node layer, Vector2 city)
    {
        Place(layer, _siegeLine.Length);
        Catapult!.Scale = 1;
        Catapult.RotateToDirection(city - Catapult.Position);
        PreparedToAttack = true;
    }

    /// <summary>Brings the catapult to its place in front of the city, if it isn't there yet.</summary>
    /// <param name="layer">Where it drives.</param>
    public async Task SetOut(Node layer)
    {
        if (PreparedToAttack)
        {
            return;
        }

        Place(layer, 0);
        var catapult = Catapult!;
        catapult.RotateToDirection(_siegeLine.DirectionAt(0));
        var motions = Engine.Loop.GameLoop.Current.Motions;
        await motions.Sequence()
            .Wait(TimeToLook)
            .Append(catapult.Show())
            .Call(() => catapult.IsMoving = View.IsDrivenOn = true)
            .Append(motions.To(0, _siegeLine.Length, _siegeLine.Length / Speed, Drive).SetEase(Ease.Linear))
            .OwnedBy(catapult);
        (catapult.IsMoving, View.IsDrivenOn, PreparedToAttack) = (false, false, true);
    }

    /// <summary>The city has fallen: the road is whole, and the catapult leaves.</summary>
    public async Task End()
    {
        Finish();
        var catapult = Catapult!;
        Catapult = null;
        await catapult.Hide();
        catapult.Destroy();
    }

    private void Place(Node layer, float way)
    {
        Catapult ??= layer.Add(new CatapultController("catapult", CatapultScale, ShadowScale) { HitsHard = true });
        Drive(way);
    }

    private void Drive(float way)
    {
        var catapult = Catapult!;
        catapult.Position = _siegeLine.PointAt(way);
        catapult.RotateToDirection(_siegeLine.DirectionAt(way));
        catapult.IsAfloat = _rafts.Any(raft => way > raft.Span.X && way < raft.Span.Y);
        View.Shown = way;
    }
}
