/*
 * Covers the screen with clouds and clears it again, moving through ToActive to Active and through
 * ToInactive to Inactive. Activate and Deactivate start the movement and return, and the view's
 * callback sets the final state; Show and Hide call them and wait for that state. Clicks are
 * blocked from the start of closing until the clouds are open again.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using R3;

namespace HoardQuest.Game.Foundation.Clouds;

/// <inheritdoc cref="ICloudsOverlayController"/>
public class CloudsOverlayController : Node, ICloudsOverlayController
{
    // Above windows and tutorials, below what says that something has failed.
    private const int SortingOrder = 5000;

    private readonly CloudsOverlayView _view = new();
    private readonly ReactiveProperty<ActivatableState> _state = new();
    [Inject(Optional = true)] private readonly DynamicFrames? _frames;

    public CloudsOverlayController()
    {
        Anchor = Anchor.Stretch;
        Order = SortingOrder;
        Children = [_view];
    }

    public event ActivatableStateChangedHandler? ActivatableStateChangedEvent;

    public ActivatableState ActivatableState
    {
        get => _state.Value;
        private set
        {
            if (_state.Value == value)
            {
                return;
            }

            // Changed before the event, so that handlers that read the property find the new
            // state.
            _state.Value = value;
            ActivatableStateChangedEvent?.Invoke(this, value);
        }
    }

    public async Task Show(bool immediately = false)
    {
        if (!this.IsActive)
        {
            Activate(immediately);
            // Activate may return early because the clouds are closing already; this still waits
            // until they are closed.
            await _state.Until(static state => state == ActivatableState.Active);
        }
    }

    public async Task Hide(bool immediately = false)
    {
        if (!this.IsInactive)
        {
            Deactivate(immediately);
            await _state.Until(static state => state == ActivatableState.Inactive);
        }
    }

    public void Activate(bool immediately = false)
    {
        MoveSmoothly();
        if (this.IsActiveOrActivated)
        {
            return;
        }

        _view.ClickBlocker.Enabled = true;
        if (immediately)
        {
            _view.HoldClosed();
            ActivatableState = ActivatableState.Active;
            return;
        }

        // Set before the view starts: if its callback came at once, ToActive would otherwise
        // overwrite Active and Show would wait on.
        ActivatableState = ActivatableState.ToActive;
        _view.Close(() => ActivatableState = ActivatableState.Active);
    }

    public void Deactivate(bool immediately = false)
    {
        MoveSmoothly();
        if (this.IsInactiveOrDeactivated)
        {
            return;
        }

        if (immediately)
        {
            _view.HoldOpen();
            FreeScreen();
            return;
        }

        ActivatableState = ActivatableState.ToInactive;
        _view.Open(FreeScreen);
    }

    private void FreeScreen()
    {
        // The blocker goes first, so that whoever waits for Inactive finds a screen that takes
        // clicks.
        _view.ClickBlocker.Enabled = false;
        ActivatableState = ActivatableState.Inactive;
    }

    /// <summary>
    /// Does nothing where no DynamicFrames was injected.
    /// </summary>
    private void MoveSmoothly() => _frames?.TargetFrameRate = DynamicFrames.Moving;
}

/// <inheritdoc cref="IFocusCloudsOverlayController"/>
public sealed class FocusCloudsOverlayController : CloudsOverlayController, IFocusCloudsOverlayController;
