using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Says how a visit has ended, and leads home. It slides in from below.</summary>
public abstract class VisitEndPanel : Node
{
    private const float PanelWidth = 960;
    private const float PanelHeight = 380;
    private const float ShownY = 216;
    private const float HiddenY = -240;
    private const float SlideTime = 0.3f;

    private Motion? _slide;

    protected VisitEndPanel()
    {
        Anchor = Anchor.Bottom;
        Size = new Vector2(PanelWidth, PanelHeight);
        Y = HiddenY;
        TakesTouch = true;
        Enabled = false;
        Children = [new Picture(Pictures.HudCounter) { Anchor = Anchor.Stretch, Unit = 1.3f }, Text, Buttons];
        Buttons.Add(CloseButton);
    }

    public Label Text { get; } = new("") { Font = Fonts.SmallButton, FontSize = 48, Wraps = true, Place = (45, 46, PanelWidth - 90, 160) };

    public Button CloseButton { get; } = new(Foundation.Look.Buttons.Green.Large(), Texts.CommonNext) { Size = new Vector2(380, 132) };

    /// <summary>The buttons, side by side.</summary>
    protected Row Buttons { get; } = new() { Spacing = 36, Anchor = Anchor.Bottom, Y = 100 };

    public void Show()
    {
        Enabled = true;
        Slide(ShownY, Ease.BackOut);
    }

    public void Hide() => Slide(HiddenY, Ease.QuadIn)?.OnComplete(() => Enabled = false);

    private Tween? Slide(float y, Ease ease)
    {
        _slide?.Kill();
        if (Y.Equals(y))
        {
            Enabled = y > HiddenY;
            return null;
        }

        var slide = Motions.To(Y, y, SlideTime, value => Y = value).SetEase(ease).OwnedBy(this);
        _slide = slide;
        return slide;
    }
}
