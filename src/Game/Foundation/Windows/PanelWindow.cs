using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>
/// The look that the game's windows share: a dimmed screen and a panel of paper, with a title on a ribbon and a button to close it
/// where there is one. Content is placed on the panel as the art guide measures it, 960 units wide.
/// </summary>
public abstract class PanelWindow<T> : WindowExt<T>
{
    protected const float PanelWidth = 960;

    private const float MiddleOfScreen = 946;
    private const float DimTime = 0.2f;
    private const float CloseTime = 0.16f;

    private readonly ColorRect _dim = new(Inks.Dim) { Anchor = Anchor.Stretch, Alpha = 0 };
    private Motion? _motion;

    protected PanelWindow(float height, TextKey? title = null, bool canClose = true)
    {
        Panel = new Picture(Pictures.WindowPanel) { Place = (60, Math.Max(250, MiddleOfScreen - height / 2), PanelWidth, height), TakesTouch = true };
        Children = [_dim, Panel];
        if (title is { } key)
            Panel.Children = [new Picture(Pictures.WindowRibbon) { Place = (130, -80, 700, 186) }, Title = new Label(key) { Font = Fonts.Title, Place = (270, -52, 420, 100) }];

        if (canClose)
            Panel.Add(CloseButton = new Button(Buttons.Close) { Place = (868, -38, 124, 124), Pressed = () => Close() });
    }

    /// <summary>The sheet that everything lies on.</summary>
    protected Node Panel { get; }

    protected Label? Title { get; }

    protected Button? CloseButton { get; }

    /// <summary>How the panel comes in: from which size, in how many seconds, and how.</summary>
    protected virtual (float Scale, float Seconds, Ease Ease) Entrance => (0.7f, 0.3f, Ease.BackOut);

    public override void Activate(bool immediately = false)
    {
        if (this.IsActiveOrActivated)
            return;

        _motion?.Kill();
        if (immediately)
        {
            (_dim.Alpha, Panel.Alpha, Panel.Scale) = (1, 1, 1);
            ActivatableState = ActivatableState.Active;
            return;
        }

        ActivatableState = ActivatableState.ToActive;
        var (from, seconds, ease) = Entrance;
        (Panel.Scale, Panel.Alpha) = (from, 1);
        _motion = Motions.Sequence()
            .Append(Motions.To(from, 1, seconds, scale => Panel.Scale = scale).SetEase(ease))
            .Join(Motions.To(_dim.Alpha, 1, DimTime, alpha => _dim.Alpha = alpha))
            .OwnedBy(this).SetRealTime().OnComplete(() => ActivatableState = ActivatableState.Active);
    }

    public override void Deactivate(bool immediately = false)
    {
        if (this.IsInactiveOrDeactivated)
            return;

        _motion?.Kill();
        if (immediately)
        {
            (_dim.Alpha, Panel.Alpha) = (0, 0);
            ActivatableState = ActivatableState.Inactive;
            return;
        }

        ActivatableState = ActivatableState.ToInactive;
        _motion = Motions.To(1, 0, CloseTime, share =>
        {
            Panel.Scale = MathHelper.Lerp(0.85f, 1, share);
            (Panel.Alpha, _dim.Alpha) = (share, share);
        }).OwnedBy(this).SetRealTime().OnComplete(() => ActivatableState = ActivatableState.Inactive);
    }

    /// <summary>The player has touched the dimmed screen beside the panel.</summary>
    protected virtual void OnBlendClick() => Close();

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick)
            OnBlendClick();
    }

    /// <summary>A sentence or two in the middle of the panel.</summary>
    protected static Label Message(TextKey key, Place place, params object?[] parameters) =>
        new(key, parameters) { Font = Fonts.Body, Wraps = true, Place = place };
}
