using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Screens;

namespace HoardQuest.Game.Slot.SpinButton;

/// <summary>Raises events for each press of the spin button: touched, gone down, held, released.</summary>
public sealed class SlotSpinButton : Node
{
    private const float StepTime = 1f / GameLoop.FixedStepsPerSecond;
    private const float LongPress = 1;

    /// <summary>A finger that has kept still for so long doesn't begin a swipe.</summary>
    private const float SwipeBegins = 0.2f;

    /// <summary>How far the pointer may slip in a press that isn't a swipe.</summary>
    private const float Slip = 0.1f * Touches.Inch;

    [Inject] private readonly Stage _stage = null!;
    private bool _isUndecided;
    private bool _isPointerDown;
    private bool _isButtonDown;
    private bool _isPointerDownLong;
    private float _time;

    public SlotSpinButton() => (TakesTouch, Tag) = (true, ChunksSettings.SpinButtonTag);

    public event Action? PointerDown;

    public event Action? PointerUp;

    /// <summary>The button has gone down under the finger; once for each press.</summary>
    public event Action? ButtonDown;

    /// <summary>The press has lasted for a second; once for each press.</summary>
    public event Action? PointerDownMore2Seconds;

    /// <summary>Shows how the button is pressed.</summary>
    public SpinButtonViewController? Controller { get; set; }

    private bool IsOnItsWay => _stage.Scene is { Camera.Goal: not null };

    public void OnPointerDown()
    {
        if (!_isPointerDown)
        {
            PointerDown?.Invoke();
        }

        _isPointerDown = true;
    }

    public void OnPointerUp()
    {
        PointerUp?.Invoke();
        _time = 0;
        _isPointerDown = _isButtonDown = _isPointerDownLong = false;
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.Phase == TouchPhase.Pressed)
        {
            // While the screens still glide, a press on the button may be the start of another swipe. The button goes down all the same.
            _isUndecided = IsOnItsWay;
            if (_isUndecided)
            {
                Controller?.SetUpDown(true);
            }
            else
            {
                OnPointerDown();
            }
        }
        else if (touch.Phase == TouchPhase.Moved)
        {
            _isUndecided &= touch.Travel.Length() <= Slip;
        }
        else
        {
            Leave(touch.Phase == TouchPhase.Released);
        }
    }

    protected override void FixedUpdate()
    {
        if (!_isPointerDown && !_isUndecided)
        {
            return;
        }

        _time += StepTime;
        if (_isUndecided)
        {
            if (IsOnItsWay && _time < SwipeBegins)
            {
                return;
            }

            Decide();
        }

        if (_time > LongPress && !_isPointerDownLong)
        {
            _isPointerDownLong = true;
            PointerDownMore2Seconds?.Invoke();
        }

        FeelButton();
    }

    // The press is no swipe. The button comes up again, and the machine decides whether it goes down.
    private void Decide()
    {
        _isUndecided = false;
        Controller?.SetUpDown(false);
        OnPointerDown();
    }

    private void Leave(bool isReleased)
    {
        if (_isUndecided && isReleased)
        {
            Decide();
        }

        // A quick press may be over before the next fixed update.
        if (_isPointerDown && isReleased)
        {
            FeelButton();
        }

        _isUndecided = false;
        OnPointerUp();
    }

    private void FeelButton()
    {
        if (!_isButtonDown && Controller is { IsButtonDown: true })
        {
            _isButtonDown = true;
            ButtonDown?.Invoke();
        }
    }
}
