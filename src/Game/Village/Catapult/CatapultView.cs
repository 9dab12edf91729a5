using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Village.Catapult;

/// <summary>A catapult: it throws what lies in its basket, rolls back when a pet comes, and travels.</summary>
public sealed class CatapultView : Node
{
    private const string Idle = "Idle";
    private const string Attacked = "Attacked";
    private const string AttackFast = "AttackFast";
    private const float FastAttack = 1.6f;

    private readonly Figure _figure;
    private FigureStates _states = null!;
    private Action? _onStoneRealized;

    public CatapultView()
        : this(Figures.BattleCatapult)
    {
    }

    /// <param name="figure">A figure with the same clips and points as the catapult that attacks villages.</param>
    public CatapultView(FigureId figure) =>
        Children = [_figure = new Figure(figure) { Anchor = Anchor.Stretch }, StoneRootInCatapult, Head];

    /// <summary>Where a projectile lies before it is thrown. It swings with the arm.</summary>
    public Node StoneRootInCatapult { get; } = new();

    /// <summary>The top of the frame.</summary>
    public Node Head { get; } = new();

    /// <summary>What carries the catapult over water, if anything does.</summary>
    public Node? Raft { get; init; }

    /// <summary>How large the stone in the basket is: 0 for an empty basket, 1 for a stone that can be thrown.</summary>
    public float StoneSize { set => _figure.Player.Set(_figure.Player.Part("shot"), FigureProperty.Scale, value); }

    /// <summary>It throws to the left unless it is turned.</summary>
    public bool LooksRight
    {
        get => _figure.IsMirrored;
        set => _figure.IsMirrored = value;
    }

    /// <summary>Throws, or rolls back because a pet defends the village or strikes in place of the catapult.</summary>
    public void PlayAnimation(bool isDefendedByPet, Action? released = null)
    {
        _onStoneRealized = released;
        _states.Trigger(isDefendedByPet ? "BackOff" : "Attack");
    }

    /// <summary>Throws and loads again; tells when the projectile leaves the basket.</summary>
    public void PlayAttackAnimation(Action? callback = null)
    {
        _onStoneRealized = callback;
        _states.Trigger("AttackBase");
    }

    public void PlayAttackAnimationIncreaseSpeed() => _states.Trigger("AttackBaseIncreaseSpeed");

    public void StartMoving() => _states.SetFlag("Moving", true);

    public void StopMoving() => _states.SetFlag("Moving", false);

    /// <summary>Loads again after an attack.</summary>
    public void Restart()
    {
        if (_states.State == Attacked)
        {
            _states.Trigger("Restart");
        }
    }

    protected override void Created()
    {
        if (Raft is not null)
        {
            Insert(0, Raft);
        }

        _figure.Player.Heard += Hear;
        _states = new FigureStates(_figure.Player)
            .Add(Idle, "idle").Add("Attack", "attack", 0).Add("AttackBase", "attack", 0).Add(AttackFast, "attack", 0)
            .Add(Attacked, "empty").Add("BackOff", "back-off", 0).Add("Reload", "reload", 0).Add("Moving", "move")
            .OnTrigger("Attack", Idle, "Attack").AtEnd("Attack", Attacked).OnTrigger("Restart", Attacked, "Reload").AtEnd("Reload", Idle)
            .OnTrigger("AttackBase", null, "AttackBase").AtEnd("AttackBase", "Reload")
            .OnTrigger("AttackBaseIncreaseSpeed", null, AttackFast).AtEnd(AttackFast, "Reload")
            .OnTrigger("BackOff", null, "BackOff")
            .WhileFlag("Moving", true, Idle, "Moving").WhileFlag("Moving", false, "Moving", Idle);
        _states.Entered += state => _figure.Player.SetSpeed(state == AttackFast ? FastAttack : 1);
        _states.Enter(Idle);
        FollowArm();
    }

    protected override void LateUpdate() => FollowArm();

    private void FollowArm()
    {
        StoneRootInCatapult.Position = _figure.PointAt("stone");
        Head.Position = _figure.PointAt("head");
    }

    private void Hear(string name, float value)
    {
        if (name != "release")
        {
            return;
        }

        var released = _onStoneRealized;
        _onStoneRealized = null;
        released?.Invoke();
    }
}
