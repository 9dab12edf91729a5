using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.App;

/// <summary>The way into the game: a button to begin, then a bar that fills while everything loads.</summary>
public sealed class LoginScreen : Node
{
    private const float LeaveTime = 0.5f;

    private readonly LoginBackdrop _backdrop = new();
    private readonly Button _start;
    private readonly Bar _bar;
    private readonly Label _hint;

    public LoginScreen()
    {
        Anchor = Anchor.Stretch;
        Order = 1;
        TakesTouch = true;
        Children =
        [
            _backdrop,
            _start = new Button(Buttons.Green.Large(), Texts.LoginStart) { Place = (230, 1464, 620, 150), Pressed = Begin },
            _bar = new Bar(Pictures.BarFrame, Pictures.BarFillEnergy, new Picture(Pictures.BarMarker)) { Place = (170, 1788, 740, 72), Visible = false },
            _hint = new Label(Texts.LoaderHint3) { Font = Fonts.Hint, Place = (90, 1866, 900, 44), Visible = false },
        ];
    }

    /// <summary>The player wants to play.</summary>
    public event Action? StartRequested;

    public void ShowLogo() => _backdrop.ShowLogo();

    public void ShowProgress(float share) => _bar.Glide(share, 0.3f);

    /// <summary>Offers the button again, after a start that failed.</summary>
    public void Offer() => (_start.Enabled, _bar.Visible, _hint.Visible) = (true, false, false);

    /// <summary>Fades away over the game that has begun.</summary>
    public void Leave() =>
        Motions.To(1, 0, LeaveTime, alpha => Alpha = alpha).SetEase(Ease.QuadInOut).OwnedBy(this).OnComplete(Destroy);

    private void Begin()
    {
        (_start.Enabled, _bar.Visible, _hint.Visible) = (false, true, true);
        _bar.Value = 0;
        StartRequested?.Invoke();
    }
}
