using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tutorials;

/// <summary>
/// A page with everything that explains a control of any screen, from the dimmed rest of the screen to the pathfinder's words.
/// All aids begin unseen; the page arranges them and lets them appear together:
/// <code>
/// Blend.Frame(spin);
/// Copy(spin, spin.Click);
/// Say(Texts.TutorialSpinText, about: spin);
/// PointTap(spin);
/// Show(Blend, MessageView).OnComplete(callback);
/// </code>
/// </summary>
public abstract class TutorialPageView : TutorialPageControllerBase
{
    protected const float FadeInDuration = 0.75f;
    protected const float FadeOutDuration = 0.3f;

    private readonly Dictionary<Node, Sequence> _lastFades = [];

    protected TutorialPageView() => Children = [Blend, CloneContainer, MessageView];

    /// <summary>Dims the screen but for what it frames.</summary>
    public FrameImage Blend { get; } = new() { Alpha = 0 };

    /// <summary>Holds the copies of controls, above the dimmed screen.</summary>
    public Node CloneContainer { get; } = new() { Anchor = Anchor.Stretch };

    public MessageViewController MessageView { get; } = new() { Alpha = 0 };

    /// <summary>Puts a living copy in the place of a control until the copy is destroyed. The control itself isn't pressed.</summary>
    public ControlCopy Copy(Node control, Action? clicked = null) => CloneContainer.Add(new ControlCopy(control, clicked));

    /// <summary>Shows where to tap: a hand on the control's lower right, where it hides no caption.</summary>
    public PointerController PointTap(Node control)
    {
        var area = this.BoundsOf(control);
        var tip = area.Center + new Vector2(area.Width * 0.34f, area.Height * -0.24f);
        return Point(new Bounds(tip.X, tip.Y, tip.X, tip.Y), new FingerPointer());
    }

    /// <summary>Lets the pathfinder say something, beside the control that it is about.</summary>
    /// <param name="message">A text whose first line is its heading.</param>
    /// <param name="about">What must stay in view.</param>
    /// <param name="ok">What the bubble's button does; without it there is none.</param>
    public void Say(TextKey message, Node? about = null, Action? ok = null)
    {
        MessageView.Message = message;
        MessageView.EnableOkButton = ok is not null;
        MessageView.OnOk = ok;
        if (about is not null)
        {
            MessageView.StandClearOf(about);
        }
    }

    public Sequence Show(params ReadOnlySpan<Node> aids) => Fade(1, FadeInDuration, aids);

    public Sequence Hide(params ReadOnlySpan<Node> aids) => Fade(0, FadeOutDuration, aids);

    // Who is quick has done what he is to do while he is still being told. Then only the last word counts.
    private Sequence Fade(float alpha, float seconds, ReadOnlySpan<Node> aids)
    {
        var fades = Motions.Sequence().OwnedBy(this);
        foreach (var aid in aids)
        {
            _lastFades[aid] = fades;
            fades.Join(Motions.To(() => aid.Alpha, alpha, seconds, value => aid.Alpha = _lastFades[aid] == fades ? value : aid.Alpha).SetEase(Ease.Linear));
        }

        return fades;
    }
}
