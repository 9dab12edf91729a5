/*
 * Keeps a button in step with the player's duel tokens. Each new count rewrites the labels and,
 * through CheckAnimation, leaves a pending turn of the lid that runs only when StartAnimation is
 * called; ForceOpen opens the lid without one. The opened state changes when a turn begins, not
 * when it ends, so later checks compare with where the lid is heading. Apart from that, holding
 * the button down starts a short wait that raises OnPress and may fade in the hint, and a release
 * or click fades it out.
 */
using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Player;
using HoardQuest.Game.Slot;
using HoardQuest.Game.TutorialPages.Duel;
using HoardQuest.Game.Tutorials;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Duel;

/// <summary>The button to the duel. It is shut while the player has no token, and otherwise shows how many there are.</summary>
public sealed class DuelButtonController : DuelDoor, IDisposable
{
    /// <summary>
    /// Format and Hold share this limit, so the hint with the full number comes up just when the
    /// button shows a shortened one.
    /// </summary>
    private const int MostCounted = 99;
    private const float HoldTime = 0.2f;

    private static readonly ButtonStyle Style =
        new ButtonStyle(Pictures.SlotBet, Pictures.SlotBetPressed, Pictures.SlotBet) { Sinks = 7 }.Heard();

    private static readonly Color Shut = new(0x8A, 0x7E, 0xB0);

    private readonly Picture _token = new(Pictures.SymbolDuel) { Place = (28, 10, 110, 110) };
    private readonly Label _count = new("") { Font = Fonts.Counter, FontSize = 60, Place = (132, 36, 72, 76) };
    private readonly Label _hintText = new("") { Font = Fonts.Counter, Place = (20, 14, 180, 60) };
    private readonly Node _hint;
    private readonly Button _button;
    private readonly AlwaysNotifying<bool> _opened = new(false);
    /// <summary>
    /// Holds the subscription to the token count, which Dispose ends. The one to the opened state
    /// belongs to the node's lifetime instead.
    /// </summary>
    private readonly CompositeDisposable _disposables = [];
    [Inject] private readonly IPlayerModel _playerModel = null!;
    [Inject] private readonly ITutorialManager _tutorialManager = null!;
    private DuelEntrance _entrance = null!;
    /// <summary>
    /// The turn waiting for StartAnimation, or null when the lid already agrees with the tokens.
    /// </summary>
    private Action? _animation;
    private Motion? _press;
    private Motion? _sequence;
    private Motion? _lid;

    public DuelButtonController()
    {
        Place = (816, 1416, 240, 190);
        Children =
        [
            _button = new Button(
                Style,
                _token,
                _count,
                new Label(Texts.NavDuelCaption) { Font = Fonts.MainButton, FontSize = 42, Place = (30, 118, 180, 54) })
            {
                Anchor = Anchor.Stretch,
                Pressed = OnTokenClick,
            },
            _hint = new Picture(Pictures.UiTooltip)
            {
                Place = (10, -126, 220, 126), Unit = 0.7f, Alpha = 0, Enabled = false, Children = [_hintText],
            },
        ];
        _button.PointerDown += OnMouseDown;
        _button.PointerUp += OnMouseUp;
    }

    public event Action<DuelButtonController>? OnClick;

    /// <summary>Raised when the button has been held down for a moment.</summary>
    public event Action<DuelButtonController>? OnPress;

    public bool Opened => _opened.Value;

    /// <summary>Writes the number of tokens in at most two digits: "99+" stands for all above 99.</summary>
    public static string Format(long tokens) => tokens > MostCounted ? $"{MostCounted}+" : tokens.ToString(CultureInfo.InvariantCulture);

    public void SetActive(bool isActive) => _button.Enabled = isActive;

    /// <summary>Opens it at once, without a motion.</summary>
    public void ForceOpen()
    {
        _opened.Value = true;
        // A turn still under way would overwrite the lid at its next step.
        _lid?.Kill();
        ShowLid(1);
    }

    /// <summary>Prepares to open or shut, as the player's tokens demand; <see cref="StartAnimation"/> does it.</summary>
    public void CheckAnimation()
    {
        bool hasTokens = _playerModel.DuelTokensAmount.CurrentValue > 0;
        // A newer count replaces the pending turn: going from 0 to 2 tokens while shut prepares an
        // opening, and falling back to 0 before it starts leaves nothing to do.
        _animation = hasTokens == Opened ? null : () => Turn(hasTokens);
    }

    public override void StartAnimation()
    {
        var animation = _animation;
        // Cleared before the call, so a second start does nothing until another check prepares a
        // turn.
        _animation = null;
        animation?.Invoke();
    }

    public override void TakeToken(Node over, Action arrived) => over.Add(new DuelTokenFlight(this, arrived));

    public override Task<bool> Invite() => _entrance.Invite();

    public void OnTokenClick()
    {
        OnClick?.Invoke(this);
        HintOff();
    }

    /// <summary>Says how many tokens there are, in full.</summary>
    public void ShowHint()
    {
        // Showing and hiding share one motion; otherwise two fades would pull at the same alpha.
        _sequence?.Kill();
        _hint.Enabled = true;
        _sequence = _hint.FadeTo(1, 0.3f).OwnedBy(this);
    }

    public void HintOff()
    {
        _sequence?.Kill();
        // The hint is disabled only once it has faded, or it would vanish at once.
        _sequence = _hint.FadeTo(0, 0.5f).OwnedBy(this).OnComplete(() => _hint.Enabled = false);
    }

    /// <summary>Stops following the player's tokens and removes all listeners; the button itself stays on the screen.</summary>
    public void Dispose()
    {
        _sequence?.Kill();
        _press?.Kill();
        _disposables.Clear();
        (OnClick, OnPress) = (null, null);
    }

    protected override void Created()
    {
        _opened.Subscribe(isOpen => _count.Enabled = isOpen).AddTo(Lifetime);
        // Subscribing delivers the current count straight away, so the labels are filled here.
        _playerModel.DuelTokensAmount.Subscribe(Count).AddTo(_disposables);
        ShowLid(0);
        // While the tutorial page is still to come, the button stays shut even with tokens,
        // leaving the opening to StartAnimation. A tutorial manager that isn't ready counts as no
        // lesson.
        bool willBeTaught = _tutorialManager.IsReady && !_tutorialManager.IsPageFinished(SpinUntilDuelTutorialPage.TutorialPageKey);
        if (!willBeTaught && _playerModel.DuelTokensAmount.CurrentValue > 0)
        {
            ForceOpen();
        }

        _entrance = Container!.Create<DuelEntrance>(this);
        Container.Create<DuelHomecoming>(this);
    }

    protected override void Destroyed() => Dispose();

    private void Count(long tokens)
    {
        _count.Text = Format(tokens);
        _hintText.Text = tokens.ToString(CultureInfo.InvariantCulture);
        CheckAnimation();
    }

    private void OnMouseDown()
    {
        _press?.Kill();
        // Letting go within the hold time kills this wait, so a short tap never raises OnPress.
        _press = Motions.Wait(HoldTime, Hold).OwnedBy(this);
    }

    // A click hides the hint too, but a finger that has left the button doesn't click.
    private void OnMouseUp()
    {
        _press?.Kill();
        HintOff();
    }

    private void Hold()
    {
        OnPress?.Invoke(this);
        // With 150 tokens the button reads "99+" and the hint "150"; with 99 or fewer the hint
        // would add nothing.
        if (_playerModel.DuelTokensAmount.CurrentValue > MostCounted)
        {
            ShowHint();
        }
    }

    private void Turn(bool isOpen)
    {
        _opened.Value = isOpen;
        _lid?.Kill();
        _lid = Motions.To(isOpen ? 0 : 1, isOpen ? 1 : 0, 0.5f, ShowLid).SetEase(isOpen ? Ease.BackOut : Ease.QuadOut).OwnedBy(this);
    }

    /// <summary>
    /// Takes 0 for shut and 1 for open. The opening ease overshoots: at 1.1 the token grows to 1.02
    /// of its size, while the clamp keeps its tint at white.
    /// </summary>
    private void ShowLid(float open)
    {
        _token.Scale = 0.8f + (0.2f * open);
        _token.Color = Color.Lerp(Shut, Color.White, Math.Clamp(open, 0, 1));
    }
}
