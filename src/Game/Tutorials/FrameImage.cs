using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.Tutorials;

/// <summary>Dims the screen all round the one thing that matters now.</summary>
public sealed class FrameImage : Dimmer
{
    private Node? _target;
    private Label? _caption;
    private float _margin;

    public FrameImage()
        : base(Pictures.OverlayHole) => (Anchor, Unit) = (Anchor.Stretch, 3);

    /// <summary>The clear rectangle, measured from the lower left corner. A negative width or height counts as 0.</summary>
    public Bounds FrameRect
    {
        get
        {
            var (area, hole) = (Rectangle, Hole ?? default);
            return new Bounds(hole.Left - area.Left, hole.Bottom - area.Bottom, hole.Right - area.Left, hole.Top - area.Bottom);
        }

        set
        {
            _target = null;
            var area = Rectangle;
            SetHole(new Bounds(value.Left + area.Left, value.Bottom + area.Bottom, value.Right + area.Left, value.Top + area.Bottom));
        }
    }

    /// <summary>Leaves a control clear, with the name below it and some room round both, and follows it when it moves.</summary>
    public void Frame(Node target, float margin = 36)
    {
        (_target, _margin) = (target, margin);
        _caption = (target.Parent is RoundButton whole ? whole : target).FindAll<Label>()
            .Where(static label => label.IsOn && label.Text.Length > 0).MinBy(label => this.BoundsOf(label).Bottom);
        IsHoleRound = (target.TakesTouch || target.FindAll<Node>().Any(static part => part.TakesTouch))
            && (_caption is null || this.BoundsOf(target).Contains(this.BoundsOf(_caption).Center));
        FollowTarget();
    }

    /// <summary>Dims everything.</summary>
    public void Close()
    {
        _target = null;
        Hole = null;
    }

    protected override void LateUpdate() => FollowTarget();

    private void FollowTarget()
    {
        if (_target is { Exists: true } target)
        {
            var seen = this.BoundsOf(target);
            float foot = _caption is { Exists: true } caption ? this.BoundsOf(caption).Bottom : seen.Bottom;
            SetHole((seen with { Bottom = Math.Min(seen.Bottom, foot) }).Grow(_margin));
        }
    }

    private void SetHole(in Bounds hole) =>
        Hole = hole with { Right = Math.Max(hole.Left, hole.Right), Top = Math.Max(hole.Bottom, hole.Top) };
}
