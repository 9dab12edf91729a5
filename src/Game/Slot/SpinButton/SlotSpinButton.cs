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
            OnPointerDown();
        }
        else if (touch.Phase != TouchPhase.Moved)
        {
            // A quick press may be over before the next fixed update.
            if (_isPointerDown && touch.Phase == TouchPhase.Released)
            {
                FeelButton();
            }

            OnPointerUp();
        }
    }

    protected override void FixedUpdate()
    {
        if (!_isPointerDown)
        {
            return;
        }

        _time += StepTime;
        if (_time > LongPress && !_isPointerDownLong)
        {
            _isPointerDownLong = true;
            PointerDownMore2Seconds?.Invoke();
        }

        FeelButton();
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
