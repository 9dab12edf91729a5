/*
 * Describes the fighters' looks and plays a unit from such a style. Strike stores the target, sets
 * _isAiming and starts the attack clip; the clip's "release" event sends the missile off from the
 * style's point on the figure. When the missile lands, it is loaded again and the hit is reported,
 * so one missile serves every strike.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Village.Catapult;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>What a fighter looks like, and what he lets fly from which point of his figure.</summary>
public sealed record FighterStyle(FigureId Figure, string Point, PictureId Missile, Vector2 MissileSize, Sounds Sound)
{
    public static readonly FighterStyle Rider =
        new(Figures.DuelRider, "spear", Pictures.DuelSpear, new Vector2(230, 69), Sounds.DuelRider) { Hops = 3 };

    public static readonly FighterStyle Warrior =
        new(Figures.DuelWarrior, "arrow", Pictures.BattleArrow, new Vector2(170, 53), Sounds.DuelArcher) { Hops = 2, Lift = 0.24f };

    public int Hops { get; init; }

    /// <summary>How high the missile's arc is.</summary>
    public float Lift { get; init; } = 0.05f;
}

/// <summary>Comes in hops, and throws or shoots something.</summary>
public sealed class DuelFighter : DuelUnit
{
    private const float MissileSpeed = 44;

    private readonly FighterStyle _style;
    private readonly Figure _figure;
    private readonly ArcherArrowView _missile;
    private Vector2 _target;
    /// <summary>
    /// True from Strike until the missile leaves. A "release" heard at any other time is ignored,
    /// so one strike lets fly only once.
    /// </summary>
    private bool _isAiming;
    private Action _land = null!;

    public DuelFighter(FighterStyle style, bool isFirst)
        : base(isFirst)
    {
        _style = style;
        _missile = new ArcherArrowView(style.Missile, style.MissileSize) { Lift = style.Lift, Pivot = new Vector2(0.9f, 0.5f) };
        Body.Add(_figure = new Figure(style.Figure) { Anchor = Anchor.Stretch, Clip = "idle", IsMirrored = !isFirst });
        Add(_missile);
    }

    protected override int Hops => _style.Hops;

    protected override void Created()
    {
        base.Created();
        _land = Land;
        _figure.Player.Heard += (name, _) =>
        {
            if (name == "release" && _isAiming)
            {
                LetFly();
            }
            else if (name == "end")
            {
                // The figure goes back to its resting clip only through this event.
                _figure.Player.Play("idle");
            }
        };
    }

    protected override void Strike(Vector2 target)
    {
        (_target, _isAiming) = (target, true);
        Audio.PlaySound(_style.Sound);
        _figure.Player.Play("attack", 0, 0);
    }

    private void LetFly()
    {
        _isAiming = false;
        // The missile is a child of the unit and not of the figure, so the named point goes
        // through window coordinates before it becomes the missile's position. This must come
        // before MoveTo, or the flight would start from the old place.
        _missile.Position = _missile.PositionAt(_figure.ToWindow(_figure.PointAt(_style.Point)));
        _missile.MoveTo(_target, MissileSpeed, _land);
    }

    private void Land()
    {
        _missile.Load();
        Hit();
    }
}
