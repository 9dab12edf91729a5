using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;

namespace HoardQuest.Game.Tutorials;

/// <summary>
/// A page that can explain a control of any screen: it dims the rest of the screen, and the pathfinder says something about the control.
/// Both are invisible until the page fades them in.
/// </summary>
public abstract class TutorialPageView : TutorialPageControllerBase
{
    private readonly Dictionary<Node, Sequence> _lastFades = [];

    protected TutorialPageView() => Children = [Blend, Foreground, MessageView];

    /// <summary>Seconds in which words, dimming and pointers appear.</summary>
    public float FadeInDuration { get; set; } = 0.75f;

    /// <summary>Seconds in which they go.</summary>
    public float FadeOutDuration { get; set; } = 0.3f;

    /// <summary>Dims the screen but for what it frames.</summary>
    public FrameImage Blend { get; } = new() { Alpha = 0 };

    /// <summary>What a page shows besides its words, above the dimmed screen.</summary>
    public Node Foreground { get; } = new() { Anchor = Anchor.Stretch };

    public MessageViewController MessageView { get; } = new() { Alpha = 0 };

    /// <summary>Lets the pathfinder say something, beside the control that it is about.</summary>
    /// <param name="message">What she says.</param>
    /// <param name="about">What must stay in view.</param>
    /// <param name="ok">Called when the player presses the bubble's button; null for a bubble without one.</param>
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

    protected override Tween Fade(PointerController pointer, float alpha) =>
        pointer.FadeTo(alpha, alpha > 0 ? FadeInDuration : FadeOutDuration).SetEase(Ease.Linear).OwnedBy(pointer);

    // A quick player can finish a step while its text still fades in. The newest fade wins.
    protected Sequence Fade(float alpha, float seconds, params ReadOnlySpan<Node> aids)
    {
        var fades = Motions.Sequence().OwnedBy(this);
        foreach (var aid in aids)
        {
            _lastFades[aid] = fades;
            fades.Join(
                Motions.To(() => aid.Alpha, alpha, seconds, value => aid.Alpha = _lastFades[aid] == fades ? value : aid.Alpha)
                    .SetEase(Ease.Linear));
        }

        return fades;
    }
}
