/*
 * Draws the spin button's face and moves it, while a child node takes the touches and reports them
 * as events. Whoever handles those events calls back here to sink, nudge or relabel the button.
 * The touch node in turn reads IsButtonDown to decide whether a press counts. Two motions run
 * independently: one for the depth of the button, one that waits before the next round of glints.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Slot.SpinButton;

/// <summary>The spin button as the player sees it: up or down, and turquoise while it stays down by itself.</summary>
public sealed class SpinButtonViewController : Node
{
    private const float Sinks = 15;
    private const float Nudge = 7;
    private const float PressedScale = 0.97f;

    private readonly Node _spinButton;
    private readonly Picture _picture;
    private readonly Node _face;
    private readonly Label _autoSpinHoldLabel;
    private readonly SpinButtonSpineController _glints;
    [Inject(Optional = true)] private readonly Random? _random;
    private Motion? _sequence;
    private Motion? _idle;
    private bool _autoSpinEnabled;
    private bool _isAutoSpinKnown;
    /// <summary>
    /// How far the button is down now, from 0 to Sinks; kept so that a new movement can start from
    /// here.
    /// </summary>
    private float _depth;

    public SpinButtonViewController()
    {
        _face = new Node
        {
            Anchor = Anchor.Stretch,
            Children =
            [
                ImageSpinText = Caption(Texts.SlotSpin),
                ImageStopText = Caption(Texts.SlotStop),
                _autoSpinHoldLabel = new Label(Texts.SlotAutoLabel) { Font = Fonts.Hint, Place = (80, 184, 340, 44), Enabled = false },
            ],
        };
        ImageStopText.Enabled = false;
        _spinButton = new Node
        {
            Anchor = Anchor.Stretch, Children = [_picture = new Picture(Pictures.SlotSpin) { Anchor = Anchor.Stretch }, _face],
        };
        Children = [_spinButton, _glints = new SpinButtonSpineController(), SpinButton];
        // Without this link the touch node would never raise ButtonDown.
        SpinButton.Controller = this;
    }

    public SlotSpinButton SpinButton { get; } = new() { Anchor = Anchor.Stretch };

    public Label ImageSpinText { get; }

    public Label ImageStopText { get; }

    /// <summary>Seconds of one movement.</summary>
    public float TimeAnimationMove { get; init; } = 0.06f;

    public bool IsButtonDown { get; private set; }

    public void SetUpDown(bool isDown)
    {
        // Set at once, not when the movement ends, since both ShowState below and the touch node
        // read it.
        IsButtonDown = isDown;
        _sequence?.Kill();
        _sequence = Move(isDown ? Sinks : 0).SetEase(isDown ? Ease.QuadOut : Ease.QuadIn).OwnedBy(this);
        ShowState();
        if (!isDown)
        {
            StartSpineAnimation();
        }
        else if (!_autoSpinEnabled)
        {
            // The light pauses under a finger but goes on during automatic spinning, when the
            // button stays down.
            _idle?.Kill();
        }
    }

    /// <summary>Gives a little under a finger that can't start anything now.</summary>
    public void SetUpDownWhenSpinning()
    {
        // IsButtonDown stays as it is, so a nudge alone doesn't lead to ButtonDown.
        _sequence?.Kill();
        _sequence = Motions.Sequence()
            .Append(Move(Nudge).SetEase(Ease.QuadOut))
            .Append(Move(0).SetEase(Ease.QuadIn))
            .OwnedBy(this);
    }

    public void SetUpAutoSpin(bool enabled)
    {
        _autoSpinEnabled = enabled;
        ImageSpinText.Enabled = !enabled;
        ImageStopText.Enabled = enabled;
        _autoSpinHoldLabel.Enabled = _isAutoSpinKnown && !enabled;
        ShowState();
        // Needed when switching on: a preceding SetUpDown(true) may have ended the wait for the
        // light.
        StartSpineAnimation();
    }

    /// <summary>Shows how to let the machine spin by itself, or hides this hint while it won't.</summary>
    public void ShowAutoSpinLabel(bool isThere = true)
    {
        // Remembered so that SetUpAutoSpin can bring the hint back when automatic spinning ends.
        _isAutoSpinKnown = isThere;
        _autoSpinHoldLabel.Enabled = isThere && !_autoSpinEnabled;
    }

    protected override void Created() => StartSpineAnimation();

    private static Label Caption(TextKey text) => new(text) { Font = Fonts.Spin, Place = (50, 60, 400, 130) };

    private void StartSpineAnimation()
    {
        _idle?.Kill();
        // Waits two to four seconds, or three without a random source, then plays and sets up the
        // next wait.
        _idle = Motions.Wait(2 + (2 * (_random?.NextSingle() ?? 0.5f)), () =>
        {
            _glints.OnePlay();
            StartSpineAnimation();
        }).OwnedBy(this);
    }

    /// <summary>
    /// Starting from the current depth lets a movement that cuts another short go on without a
    /// jump.
    /// </summary>
    private Tween Move(float depth) => Motions.To(() => _depth, depth, TimeAnimationMove, Sink);

    private void Sink(float depth)
    {
        _depth = depth;
        _face.Y = -depth;
        // Shrinks in step with the depth: 0.97 at 15, and 0.986 at a nudge of 7.
        _spinButton.Scale = 1 - ((1 - PressedScale) * depth / Sinks);
    }

    /// <summary>
    /// Automatic spinning outranks the pressed look.
    /// </summary>
    private void ShowState() =>
        _picture.Id = _autoSpinEnabled ? Pictures.SlotSpinAuto : IsButtonDown ? Pictures.SlotSpinPressed : Pictures.SlotSpin;
}
