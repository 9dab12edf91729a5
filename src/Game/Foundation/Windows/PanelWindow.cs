using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>
/// The look that the game's windows share: a dimmed screen and a panel. Most have a heading and a button to close them.
/// The heading tells the window's mood, the panel its kind; <c>assets/guide/guide.md</c> says which to take.
/// The things in <see cref="Content"/> stand one below the other and decide how high the panel is. A window that is given a height
/// places things on the panel itself.
/// </summary>
public abstract class PanelWindow<T> : WindowExt<T>
{
    protected const float PanelWidth = PaperSheet.SheetWidth;

    /// <summary>The room for texts and buttons between the panel's sides.</summary>
    protected const float ContentWidth = PaperSheet.ContentWidth;

    private const float HighestTop = 250;
    private const float MiddleOfScreen = 946;

    /// <summary>How long a panel that leaves still keeps presses from what it covers.</summary>
    private const float LidTime = 0.16f;

    /// <summary>How far the heading and the button to close it reach beyond the panel.</summary>
    private const float Overhang = 90;

    private Motion? _dimming;
    private Motion? _motion;
    private Blocker? _lid;

    protected PanelWindow(TextKey? title = null, bool canClose = true, PictureId? heading = null, PictureId? panel = null)
        : this(float.NaN, title, canClose, heading, panel)
    {
    }

    protected PanelWindow(float height, TextKey? title = null, bool canClose = true, PictureId? heading = null, PictureId? panel = null)
    {
        Panel = new PaperSheet(panel ?? Pictures.WindowPanel, Content, hasHeading: title is not null)
        {
            Height = height,
            Y = Stage.Height / 2 - (height / 2 > MiddleOfScreen - HighestTop ? HighestTop + height / 2 : MiddleOfScreen),
            TakesTouch = true,
        };
        Children = [Dim, Backdrop, Panel];
        if (title is { } key)
        {
            Panel.Children =
            [
                new Picture(heading ?? Pictures.WindowHead) { Anchor = Anchor.Top, Width = 700, Height = 186, Y = -13 },
                Title = new Label(key) { Font = Fonts.Title, Anchor = Anchor.Top, Width = 420, Height = 100, Y = -6 },
            ];
        }

        if (canClose)
        {
            Panel.Add(CloseButton = new Button(Buttons.Close)
            {
                Anchor = Anchor.TopRight, Width = 124, Height = 124, Position = new Vector2(-30, -24), Pressed = OnCloseClick,
            });
        }
    }

    /// <summary>What dims the screen.</summary>
    protected ColorRect Dim { get; } = new(Inks.Dim) { Anchor = Anchor.Stretch, Alpha = 0 };

    /// <summary>What lies on the dimmed screen behind the panel. It comes and goes with the panel.</summary>
    protected Node Backdrop { get; } = new() { Anchor = Anchor.Stretch };

    /// <summary>The sheet that everything lies on.</summary>
    protected Node Panel { get; }

    /// <summary>What stands in the middle of the panel, from top to bottom.</summary>
    protected Column Content { get; } = new() { Spacing = 44 };

    protected Label? Title { get; }

    protected Button? CloseButton { get; }

    /// <summary>How the panel comes in: from which size, in how many seconds, and with which ease.</summary>
    protected virtual (float Scale, float Seconds, Ease Ease) Entrance => (0, 0.5f, Ease.QuadOut);

    /// <summary>How many seconds the screen behind the panel takes to darken.</summary>
    protected virtual float DimTime => 0.2f;

    /// <summary>How many seconds the panel takes to fade in meanwhile. Most are there from the start.</summary>
    protected virtual float FadeTime => 0;

    /// <summary>How the panel leaves: to which size, and in how many seconds. With 0 seconds it is gone at once.</summary>
    protected virtual (float Scale, float Seconds) Exit => (0, 0.5f);

    protected virtual Ease ExitEase => Ease.QuadOut;

    /// <summary>
    /// Whether the window counts as open while it is still coming in, and so can be closed at any moment. Most that are gone at once do.
    /// </summary>
    protected virtual bool IsOpenAtOnce => Exit.Seconds == 0;

    public override void Activate(bool immediately = false)
    {
        if (this.IsActiveOrActivated)
        {
            return;
        }

        StopMotions();
        _lid?.Destroy();
        (TakesTouch, Touchable) = (true, true);
        if (immediately)
        {
            Dusk.EndBeside(this);
            ShowPanel(true);
            (Dim.Alpha, Backdrop.Alpha, Panel.Alpha, Panel.Scale) = (1, 1, 1, 1);
            ActivatableState = ActivatableState.Active;
            return;
        }

        // The screen answers at once, also while the panel waits for its pictures.
        _dimming = Dim.FadeTo(1, DimTime).OwnedBy(this).SetRealTime();
        ShowPanel(false);
        AppearWhole(Enter);
        ActivatableState = IsOpenAtOnce ? ActivatableState.Active : ActivatableState.ToActive;
    }

    /// <summary>Closes the window. One that still grows is fully there first, and one that isn't in sight yet never is.</summary>
    public override bool Close(bool immediately = false)
    {
        bool closes = base.Close(immediately);
        if (closes && ActivatableState == ActivatableState.ToActive)
        {
            // Until it has gone, it takes no more presses.
            _lid?.Destroy();
            _lid = Add(new Blocker());
            ActivatableState = Panel.Visible ? ActivatableState.ToActive : ActivatableState.Active;
        }

        return closes;
    }

    public override void Deactivate(bool immediately = false)
    {
        if (this.IsInactiveOrDeactivated)
        {
            return;
        }

        // What lies beside the panel is in sight again and can be pressed. A second click on a button must not count.
        StopMotions();
        TakesTouch = false;
        _lid?.Destroy();
        _lid = Panel.Add(new Blocker { TouchMargin = Overhang });
        var (to, seconds) = Exit;
        if (immediately || seconds == 0)
        {
            if (!immediately)
            {
                Dusk.Follow(this, DimTime, Dim.Alpha);
            }

            (Dim.Alpha, Backdrop.Alpha, Panel.Alpha) = (0, 0, 0);
            ActivatableState = ActivatableState.Inactive;
            return;
        }

        // The screen brightens slowly at first, so that it stays dark if another window follows. A panel that shrinks to nothing soon
        // leaves it free.
        float brightens = to == 0 ? Math.Min(DimTime, seconds) : seconds;
        _motion = Motions.Sequence()
            .Append(Panel.ScaleTo(to, seconds).SetEase(ExitEase))
            .Join(Panel.FadeTo(0, seconds).SetEase(Ease.Linear))
            .Join(Dim.FadeTo(0, brightens).SetEase(Ease.QuadIn))
            .Join(Backdrop.FadeTo(0, brightens))
            .InsertCall(LidTime, () => Touchable = false)
            .OwnedBy(this).SetRealTime().OnComplete(() => ActivatableState = ActivatableState.Inactive);
        ActivatableState = ActivatableState.ToInactive;
    }

    /// <summary>Called when the player has clicked the button to close the window.</summary>
    protected virtual void OnCloseClick() => Close();

    /// <summary>Called when the player has clicked the dimmed screen beside the panel.</summary>
    protected virtual void OnBlendClick() => Close();

    protected override void Touched(in TouchEvent touch)
    {
        // A panel that grows may have come under the finger since the press.
        if (touch.IsClick && this.IsActiveOrActivated && !Panel.Rectangle.Contains(Panel.FromWindow(touch.Position)))
        {
            OnBlendClick();
        }
    }

    /// <summary>Lets the panel come in. A window that needs an answer first does this later.</summary>
    protected virtual void Enter()
    {
        var (from, seconds, ease) = Entrance;
        ShowPanel(true);
        _motion = Motions.Sequence()
            .Append(Panel.ScaleTo(1, seconds, from: from).SetEase(ease))
            .Join(Panel.FadeTo(1, FadeTime, from: 0).SetEase(Ease.Linear))
            .Join(Backdrop.FadeTo(1, DimTime, from: 0))
            .OwnedBy(this).SetRealTime().OnComplete(() => ActivatableState = ActivatableState.Active);
    }

    /// <summary>A sentence or two in the middle of the panel.</summary>
    protected static Label Message(TextKey key, params object?[] parameters) =>
        new(key, parameters) { Font = Fonts.Body, FontSize = 40, Wraps = true, Width = ContentWidth };

    private void ShowPanel(bool isShown) => Panel.Visible = Backdrop.Visible = isShown;

    private void StopMotions()
    {
        _dimming?.Kill();
        _motion?.Kill();
    }
}
