using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.App;

/// <summary>What the player sees on the way into the game: buttons to sign in with, then a bar that fills while everything loads.</summary>
public sealed class LoginScreen : Node
{
    private const float FadeTime = 0.5f;
    private const float SpinnerLeavingTime = 0.7f;
    private const float FillTime = 1;
    private const float Shrunk = 0.15f;

    private readonly ImageSpinnerController _spinner = new() { Place = (450, 1450, 180, 180), Alpha = 0, Scale = Shrunk };
    private readonly Node _buttons = new() { Anchor = Anchor.Stretch, Enabled = false };
    private readonly FillFollower _bar = new() { Place = (170, 1466, 740, 88), Alpha = 0 };
    private readonly Node _hint = new() { Anchor = Anchor.Stretch, Alpha = 0 };
    private readonly Picture _sheet = new(Pictures.LoginHint) { Place = (80, 1600, 920, 172), Enabled = false };
    private readonly Label _firstDownload =
        new(Texts.LoginFirstStartHint) { Font = LoaderHintScreen.Words, Wraps = true, Place = (120, 1612, 840, 148), Enabled = false };
    private Motion? _change;
    private Motion? _spinnerComing;
    private Motion? _filling;

    public LoginScreen()
    {
        Anchor = Anchor.Stretch;
        _buttons.Children = [Guest, Facebook, Apple];
        _hint.Children = [_sheet, _firstDownload, Hints];
        Children = [new LoginBackdrop(), _buttons, _spinner, _bar, _hint];
        Hints.Begun += () => _sheet.Enabled = true;
    }

    public Button Guest { get; } = new(Buttons.Green.Large(), Texts.LoginStart) { Place = (230, 1492, 620, 150) };

    public Button Facebook { get; } = new(Buttons.Blue.Small(), Texts.LoginSignIn) { Place = (290, 1658, 500, 122) };

    public Button Apple { get; } = new(Buttons.Blue.Small(), Texts.LoginSignIn) { Place = (290, 1658, 500, 122), Enabled = false };

    public LoaderHintScreen Hints { get; } = new() { Place = (80, 1600, 920, 172) };

    /// <summary>Explains the first start, in place of the hints.</summary>
    public bool ShowsFirstDownload
    {
        get => _firstDownload.Enabled;
        set => _firstDownload.Enabled = _sheet.Enabled = value;
    }

    /// <summary>Offers these providers besides playing as a guest. Their buttons show names only if there are two.</summary>
    public void OfferWays(bool facebook, bool apple)
    {
        (Facebook.Enabled, Apple.Enabled) = (facebook, apple);
        if (facebook && apple)
        {
            (Facebook.Place, Apple.Place) = ((190, 1658, 340, 122), (550, 1658, 340, 122));
            Facebook.Caption!.SetKey(Texts.LoginFacebook);
            Apple.Caption!.SetKey(Texts.LoginApple);
        }
    }

    /// <summary>Shows that a sign-in elsewhere is awaited.</summary>
    public void TurnSpinnerOn() => _spinnerComing = Motions.Sequence()
        .Append(_spinner.ScaleTo(1, FadeTime).SetEase(Ease.BackIn))
        .Join(_spinner.FadeTo(1, FadeTime / 2).SetDelay(FadeTime / 2).SetEase(Ease.QuadIn))
        .OwnedBy(this);

    /// <summary>Lets the player choose how to sign in, once the spinner and what there was to read have left.</summary>
    public void TurnSpinnerOff() => Change(Clear()
        .Call(() => (_buttons.Enabled, _buttons.Touchable, _buttons.Alpha) = (true, true, 1))
        .Append(Grow(Guest))
        .Join(Grow(Facebook))
        .Join(Grow(Apple)));

    /// <summary>The buttons give way to the bar; a second click on them counts no more.</summary>
    public void ShowBar()
    {
        _buttons.Touchable = false;
        Change(Motions.Sequence()
            .Append(_buttons.FadeTo(0, FadeTime))
            .Call(() => _buttons.Enabled = false)
            .Append(_bar.FadeTo(1, FadeTime))
            .Join(_hint.FadeTo(1, FadeTime)));
        if (!ShowsFirstDownload)
        {
            Hints.HintsIsEnabled();
        }
    }

    /// <summary>Called when the game is loaded. The buttons stay away, since the screen is about to leave.</summary>
    public void Rest()
    {
        _buttons.Enabled = false;
        Change(Clear());
    }

    public void Fill(float progress)
    {
        _filling?.Kill();
        _filling = Motions.To(_bar.Fill, Math.Clamp(progress, 0, 1), FillTime, fill => _bar.Fill = fill).SetEase(Ease.Linear).OwnedBy(this);
    }

    public void Empty()
    {
        _filling?.Kill();
        _bar.Fill = 0;
    }

    private Sequence Clear()
    {
        _spinnerComing?.Kill();
        _bar.Alpha = 0;
        Empty();
        return Motions.Sequence()
            .Append(_spinner.ScaleTo(Shrunk, SpinnerLeavingTime).SetEase(Ease.BackIn))
            .Join(_spinner.FadeTo(0, SpinnerLeavingTime / 2).SetDelay(SpinnerLeavingTime / 2).SetEase(Ease.QuadIn))
            .Join(_hint.FadeTo(0, FadeTime));
    }

    private Sequence Grow(Button button) => Motions.Sequence()
        .Append(button.ScaleTo(1, FadeTime, from: Shrunk).SetEase(Ease.BackOut))
        .Join(button.FadeTo(1, FadeTime / 2, from: 0));

    private void Change(Sequence sequence)
    {
        _change?.Kill();
        _change = sequence;
        sequence.OwnedBy(this);
    }
}
