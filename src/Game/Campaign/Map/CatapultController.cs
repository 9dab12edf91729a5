/*
 * Puts a catapult together from a shadow, a raft, a body and a loaded stone, and picks the body's
 * picture from kind, direction and pose. Whoever drives it sets its position and the moving flag,
 * and the update only makes the body hop. An attack runs as a timed sequence of poses, in the
 * middle of which a separate stone is added to the parent node and flies on its own. Where that
 * stone starts is read from the picture of the current pose, so pose and direction must be set
 * before the place is asked for.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Village.Catapult;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>A catapult on the map: it turns, drives, crosses water on a raft, and throws.</summary>
public sealed class CatapultController : Node
{
    private const float Unit = CampaignMap.Unit;
    private const float GrowTime = 1;
    private const float LoadTime = 1;
    private const float SwingTime = 0.07f;
    private const float ThrownTime = 0.4f;
    private const float StoneSpeed = 8;
    private const float StoneSize = 0.9f * Unit;
    private const float BoulderSize = 1.2f * Unit;
    private const float ShadowWidth = 2.2f * Unit;
    private const float Hop = 6;
    private const float HopsInSecond = 3;

    private readonly string _kind;
    private readonly Picture _body;
    private readonly Picture _shadow = new(Pictures.CampaignShadow);
    private readonly Picture _raft = new(Pictures.CampaignRaft) { Enabled = false };
    private readonly Picture _loaded = new(Pictures.BattleStone) { Enabled = false };
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly PictureStore _pictures = null!;
    /// <summary>
    /// Degrees clockwise from straight up, a multiple of 45 from 0 to 315; 90 looks right.
    /// </summary>
    private int _eighth = 90;
    private string _pose = "";
    /// <summary>
    /// Seconds of the present drive, and exactly 0 at rest.
    /// </summary>
    private float _driven;

    /// <param name="kind">The first word of its pictures' names.</param>
    /// <param name="scale">How large it is; a rival's catapult has 1.</param>
    /// <param name="shadowScale">How large its shadow is; a rival's has 0.9.</param>
    public CatapultController(string kind, float scale, float shadowScale)
    {
        _kind = kind;
        float side = 2 * Unit * scale;
        // Frame reads the kind, so that must be set before this.
        _body = new Picture(Frame) { Size = new Vector2(side, side), Pivot = new Vector2(0.5f, 0.3125f) };
        (_shadow.Width, _shadow.Height) = (ShadowWidth * shadowScale, ShadowWidth * shadowScale * 2 / 3);
        (_raft.Width, _raft.Height) = (side, side);
        Children = [_shadow, _raft, _body, _loaded];
        Scale = 0;
    }

    public bool IsMoving { get; set; }

    /// <summary>Whether it throws boulders. The city shows how they hit; other stones leave a puff of dust.</summary>
    public bool HitsHard { get; init; }

    /// <summary>
    /// Raft and shadow take turns: just one of them is seen.
    /// </summary>
    public bool IsAfloat
    {
        get => _raft.Enabled;
        set => (_raft.Enabled, _shadow.Enabled) = (value, !value);
    }

    /// <summary>What it covers of the map.</summary>
    public Bounds Area => new(X + _body.Rectangle.Left, Y + _body.Rectangle.Bottom, X + _body.Rectangle.Right, Y + _body.Rectangle.Top);

    private float SizeOfStone => HitsHard ? BoulderSize : StoneSize;

    private PictureId Frame => $"campaign/{_kind}-{_eighth}{_pose}";

    /// <summary>Turns to the nearest of the eight directions in which the catapult is drawn.</summary>
    public void RotateToDirection(Vector2 direction)
    {
        // X comes before Y, so the angle counts from up and not from the right. Left, (-1, 0),
        // gives -90, which the next line turns into 270.
        int eighth = (int)MathF.Round(MathHelper.ToDegrees(MathF.Atan2(direction.X, direction.Y)) / 45) * 45;
        _eighth = (eighth + 360) % 360;
        _body.Id = Frame;
    }

    public Tween Show() => this.ScaleTo(1, GrowTime).OwnedBy(this);

    public Tween Hide() => this.ScaleTo(0, GrowTime).OwnedBy(this);

    /// <summary>Throws a stone at a place of the map and tells when it has landed.</summary>
    public void Attack(Vector2 target, Action landed)
    {
        // The stone is thrown into the parent, so the catapult must have one by now, and the
        // target is a place in that parent.
        var layer = Parent!;
        RotateToDirection(target - Position);
        (_loaded.Size, _loaded.Position, _loaded.Enabled) = (new Vector2(SizeOfStone), StonePlace(), true);
        // With these times the arm swings at 1 s, throws at 1.07 s, swings back at 1.47 s and
        // rests at 1.54 s. The landing isn't part of this, since it depends on how long the stone
        // flies.
        Motions.Sequence()
            .Append(_loaded.ScaleTo(1, LoadTime, from: 0))
            .Call(() => Pose("-swing"))
            .Wait(SwingTime)
            .Call(() => Throw(layer, target, landed))
            .Wait(ThrownTime)
            .Call(() => Pose("-swing"))
            .Wait(SwingTime)
            .Call(() => Pose(""))
            .OwnedBy(this);
    }

    protected override void Update()
    {
        // The frame after a stop still gets through, because the time isn't 0 yet; it resets the
        // time and sets the body back on the ground.
        if (!IsMoving && _driven == 0)
        {
            return;
        }

        _driven = IsMoving ? _driven + GameLoop.Current.Delta : 0;
        // The absolute value turns each half wave into a hop: highest, at 6, after 1/6 s and down
        // again after 1/3 s.
        _body.Y = Hop * MathF.Abs(MathF.Sin(_driven * HopsInSecond * MathF.PI));
    }

    private void Pose(string pose)
    {
        _pose = pose;
        _body.Id = Frame;
        // The stone lies elsewhere in each picture, so it moves along with the pose.
        _loaded.Position = StonePlace();
    }

    private void Throw(Node layer, Vector2 target, Action landed)
    {
        // The pose changes first, so that the stone sets off from where the thrown picture has it.
        Pose("-thrown");
        _loaded.Enabled = false;
        _audioManager.PlaySound(Sounds.CatapultThrowingBall);
        var stone = layer.Add(new CatapultStoneView { Size = new Vector2(SizeOfStone), Position = Position + StonePlace() });
        stone.MoveTo(target, StoneSpeed, () =>
        {
            stone.Destroy();
            _audioManager.PlaySound(Sounds.CatapultHitBuildingBall);
            if (!HitsHard)
            {
                layer.Add(new MapExplosion { Position = target });
            }

            landed();
        });
    }

    private Vector2 StonePlace()
    {
        // Every picture used here needs a part named "stone", or First throws.
        var figure = _pictures.GetFigure(new FigureId(Frame.Name));
        var share = figure.Parts.First(static part => part.Name == "stone").Pivot / figure.Size;
        // The picture counts down from its top and the map counts up, hence 1 - share.Y. A share
        // of (0.5, 0.25) on a body 128 wide gives (0, 0.4375) * 128, which is 56 above the pivot.
        return new Vector2(share.X - _body.Pivot.X, 1 - share.Y - _body.Pivot.Y) * _body.Size;
    }
}

/// <summary>A short puff of dust where a stone has landed.</summary>
internal sealed class MapExplosion : Node
{
    private const float FrameTime = 0.08f;

    protected override void Created()
    {
        var dust = Add(new Picture(Pictures.CampaignExplosion1) { Size = new Vector2(3 * CampaignMap.Unit, 3 * CampaignMap.Unit) });
        // Pictures change at 0.08, 0.16 and 0.24 s; the last stays twice as long, until 0.4 s.
        Motions.Sequence()
            .InsertCall(FrameTime, () => dust.Id = Pictures.CampaignExplosion2)
            .InsertCall(2 * FrameTime, () => dust.Id = Pictures.CampaignExplosion3)
            .InsertCall(3 * FrameTime, () => dust.Id = Pictures.CampaignExplosion4)
            .InsertCall(5 * FrameTime, Destroy)
            .OwnedBy(this);
    }
}
