using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using R3;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>The base of all windows: it keeps the state and tells of it. <typeparamref name="T"/> is the window itself.</summary>
public abstract class Window<T> : Node, IWindow
{
    /// <summary>How many seconds the window waits for its pictures at most. Only a slow or busy computer needs them.</summary>
    private const float Patience = 1;

    [Inject] private readonly Log _log = null!;
    [Inject] private readonly PictureStore _pictures = null!;
    private Motion? _wait;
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
            if (this.IsInactiveOrDeactivated)
            {
                _wait?.Kill();
            }

            ActivatableStateChangedEvent?.Invoke(this, value);
        }
    }

    public bool IsAwaited => _wait is { IsOver: false };

    protected virtual IWindowResult Result => new CommonWindowResult(this);

    public abstract void Activate(bool immediately = false);

    public abstract void Deactivate(bool immediately = false);

    public virtual void SetArgs(object?[] args)
    {
    }

    public virtual bool Close(bool immediately = false)
    {
        // The code that opened the window may call this after the window has gone with its scene.
        if (!Exists || _isClosed || this.IsInactiveOrDeactivated)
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

    /// <summary>
    /// Lets the window appear when all that it shows can be drawn, so that nothing pops in later, or when its <see cref="Patience"/> has
    /// run out. A window that is closed before doesn't appear.
    /// </summary>
    protected void AppearWhole(Action appear)
    {
        _wait?.Kill();
        var pictures = _pictures.Load(FindSprites());
        if (pictures.IsCompleted)
        {
            appear();
            return;
        }

        _wait = Motions.Wait(Patience, appear).OwnedBy(this).SetRealTime();
        Add(new FirstLook(this));
        EndWaitAfter(pictures, _wait).Forget();
    }

    /// <summary>
    /// Lets all but the sky appear when it can be drawn whole. The sky is seen from the start, so that the screen darkens at once.
    /// </summary>
    protected void AppearWhole(Node sky, Action appear)
    {
        Show(false);
        AppearWhole(() =>
        {
            Show(true);
            appear();
        });

        void Show(bool isShown)
        {
            foreach (var thing in Children.Where(thing => thing != sky))
            {
                thing.Visible = isShown;
            }
        }
    }

    /// <summary>Keeps all presses from the window and from what lies behind it, until the result is disposed.</summary>
    protected IDisposable Hold() => Disposable.Create(Add(new Blocker()).Destroy);

    protected override void Destroyed()
    {
        ActivatableStateChangedEvent = null;
        CloseWindowEvent = null;
        var listeners = DestroyWindowEvent;
        DestroyWindowEvent = null;
        listeners?.Invoke(Result);
    }

    private static async Task EndWaitAfter(Task pictures, Motion wait)
    {
        using var errand = GameLoop.Current.Errand();
        await pictures;
        wait.Complete();
    }

    private IEnumerable<Sprite> FindSprites() =>
    [
        .. FindAll<Picture>().Where(static picture => picture.IsOn).Select(picture => _pictures.Get(picture.Id)),
        .. FindAll<Figure>().Where(static figure => figure.IsOn)
            .SelectMany(static figure => figure.Player.Figure.Parts).Select(static part => part.Sprite),
    ];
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
