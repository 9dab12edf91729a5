using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Foundation.Clouds;

/// <summary>Opens and closes the clouds. It is active while they are closed.</summary>
public class CloudsOverlayController : Node, ICloudsOverlayController, IActivatable
{
    // Above windows and tutorials, below what says that something has failed.
    private const int SortingOrder = 5000;
    private const int CheckMilliseconds = 100;

    private readonly CloudsOverlayView _view = new();
    [Inject(Optional = true)] private readonly DynamicFrames? _frames;
    private ActivatableState _state;

    public CloudsOverlayController()
    {
        Anchor = Anchor.Stretch;
        Order = SortingOrder;
        Children = [_view];
    }

    public event ActivatableStateChangedHandler? ActivatableStateChangedEvent;

    public ActivatableState ActivatableState
    {
        get => _state;
        private set
        {
            if (_state == value)
            {
                return;
            }

            _state = value;
            ActivatableStateChangedEvent?.Invoke(this, value);
        }
    }

    public async Task Show(bool immediately = false)
    {
        if (!this.IsActive)
        {
            Activate(immediately);
            await AsyncHelper.WaitUntilAsync(() => this.IsActive, CheckMilliseconds);
        }
    }

    public async Task Hide(bool immediately = false)
    {
        if (!this.IsInactive)
        {
            Deactivate(immediately);
            await AsyncHelper.WaitUntilAsync(() => this.IsInactive, CheckMilliseconds);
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
        _view.ClickBlocker.Enabled = false;
        ActivatableState = ActivatableState.Inactive;
    }

    private void MoveSmoothly()
    {
        if (_frames is not null)
        {
            _frames.TargetFrameRate = DynamicFrames.Moving;
        }
    }
}

/// <inheritdoc cref="IFocusCloudsOverlayController"/>
public sealed class FocusCloudsOverlayController : CloudsOverlayController, IFocusCloudsOverlayController;
