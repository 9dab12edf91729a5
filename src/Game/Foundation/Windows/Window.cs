using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>The base of all windows: it keeps the state and tells of it. <typeparamref name="T"/> is the window itself.</summary>
public abstract class Window<T> : Node, IWindow
{
    [Inject] private readonly Log _log = null!;
    private bool _isClosed;
    private ActivatableState _activatableState;

    protected Window()
    {
        Anchor = Anchor.Stretch;
        TakesTouch = true;
    }

    public event ActivatableStateChangedHandler? ActivatableStateChangedEvent;

    public event WindowResultHandler? CloseWindowEvent;

    public event WindowResultHandler? DestroyWindowEvent;

    public virtual string WindowId => typeof(T).Name;

    public Node Canvas => this;

    public virtual ActivatableState ActivatableState
    {
        get => _activatableState;
        protected set
        {
            if (_activatableState == value)
            {
                return;
            }

            _activatableState = value;
            ActivatableStateChangedEvent?.Invoke(this, value);
        }
    }

    protected virtual IWindowResult Result => new CommonWindowResult(this);

    public abstract void Activate(bool immediately = false);

    public abstract void Deactivate(bool immediately = false);

    public virtual void SetArgs(object?[] args)
    {
    }

    public virtual bool Close(bool immediately = false)
    {
        if (_isClosed || this.IsInactiveOrDeactivated)
        {
            return false;
        }

        if (this.IsActive)
        {
            _isClosed = true;
            CloseWindowEvent?.Invoke(Result);
            Deactivate(immediately);
            return true;
        }

        _log.Warning($"Trying to close window {typeof(T).Name} before it was activated.");
        ActivatableStateChangedEvent += CloseOnceActive;
        return true;

        void CloseOnceActive(IActivatable window, ActivatableState state)
        {
            if (state != ActivatableState.Active)
            {
                return;
            }

            ActivatableStateChangedEvent -= CloseOnceActive;
            Close(immediately);
        }
    }

    protected override void Destroyed()
    {
        ActivatableStateChangedEvent = null;
        CloseWindowEvent = null;
        var listeners = DestroyWindowEvent;
        DestroyWindowEvent = null;
        listeners?.Invoke(Result);
    }
}

/// <summary>A window that also tells which state it had before. Nearly all windows are of this kind.</summary>
public abstract class WindowExt<T> : Window<T>, IWindowDynamicFrames
{
    public event ActivatableStateChangedHandler? ActivatableStateChangedWithPreviousStateEvent;

    public override ActivatableState ActivatableState
    {
        get => base.ActivatableState;
        protected set
        {
            var previous = base.ActivatableState;
            if (previous == value)
            {
                return;
            }

            base.ActivatableState = value;
            ActivatableStateChangedWithPreviousStateEvent?.Invoke(this, previous);
        }
    }
}
