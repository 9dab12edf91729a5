using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Windows;
using R3;

namespace HoardQuest.Game.Tutorials;

public enum HorizontalPointerAlign
{
    Center = 0,
    Left = 1,
    Right = 2,
}

public enum VerticalPointerAlign
{
    Middle = 0,
    Top = 1,
    Bottom = 2,
}

/// <summary>The base of what pages of the tutorial show: it lies above all screens, points at things on them, and may speak.</summary>
public abstract class TutorialPageControllerBase : Node, IActivatable
{
    private const int SortingOrder = 3100;
    private const float PointerFadeTime = 0.5f;
    private const float OthersMuffled = 0.75f;

    private readonly Dictionary<PointerController, Motion> _pointers = [];
    private readonly AlwaysNotifying<bool> _soundIsPlaying = new(false);
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly Log _log = null!;
    private int _clipId;

    protected TutorialPageControllerBase() => (Anchor, Order) = (Anchor.Stretch, SortingOrder);

    public event ActivatableStateChangedHandler? ActivatableStateChangedEvent;

    public ActivatableState ActivatableState { get; private set; }

    /// <summary>A text for the page, which a derived class can show.</summary>
    public TextKey? TutorialText { get; init; }

    /// <summary>The sound that the page plays by default.</summary>
    public Sounds? Sound { get; init; }

    public ReadOnlyReactiveProperty<bool> SoundIsPlaying => _soundIsPlaying;

    protected IAudioManager AudioManager => _audioManager;

    public void Activate(bool immediately = false)
    {
        if (ActivatableState == ActivatableState.Inactive)
        {
            SetState(ActivatableState.ToActive);
        }

        InitPage(() => SetState(ActivatableState.Active));
    }

    public void Deactivate(bool immediately = false)
    {
        SetState(ActivatableState.ToInactive);
        ClosePage(() => SetState(ActivatableState.Inactive));
    }

    /// <summary>Points at a control of any screen.</summary>
    public PointerController Point(
        Node target,
        PointerController pointer,
        HorizontalPointerAlign horizontal = HorizontalPointerAlign.Center,
        VerticalPointerAlign vertical = VerticalPointerAlign.Middle) => Point(this.BoundsOf(target), pointer, horizontal, vertical);

    /// <summary>Points at an edge, a corner or the middle of a rectangle, seen from this page's pivot.</summary>
    public PointerController Point(
        in Bounds area,
        PointerController pointer,
        HorizontalPointerAlign horizontal = HorizontalPointerAlign.Center,
        VerticalPointerAlign vertical = VerticalPointerAlign.Middle)
    {
        pointer.X = horizontal switch
        {
            HorizontalPointerAlign.Left => area.Left,
            HorizontalPointerAlign.Right => area.Right,
            _ => area.Center.X,
        };
        pointer.Y = vertical switch
        {
            VerticalPointerAlign.Top => area.Top,
            VerticalPointerAlign.Bottom => area.Bottom,
            _ => area.Center.Y,
        };
        pointer.Alpha = 0;
        _pointers[Add(pointer)] = Fade(pointer, 1);
        return pointer;
    }

    /// <summary>Takes back a pointer that this page has shown.</summary>
    public void Unpoint(PointerController pointer)
    {
        if (!_pointers.Remove(pointer, out var fade))
        {
            return;
        }

        fade.Kill();
        Fade(pointer, 0).OnComplete(pointer.Destroy);
    }

    public bool SoundIsAvailable(Sounds? sound = null) => (sound ?? Sound) is not null && !_audioManager.MuteSound;

    /// <summary>Plays a sound, one at a time, while all others grow quieter.</summary>
    public void PlaySound(Sounds? sound = null)
    {
        if (_clipId > 0)
        {
            _log.Warning("Sound already playing for Tutorial page.");
            return;
        }

        if (!SoundIsAvailable(sound))
        {
            return;
        }

        _clipId = _audioManager.PlaySound((sound ?? Sound)!.Value.Id(), OthersMuffled);
        if (_clipId > 0)
        {
            _audioManager.StopSoundEvent += OnSoundStopped;
            _soundIsPlaying.Value = true;
        }
    }

    public void PauseSound()
    {
        if (_clipId <= 0)
        {
            return;
        }

        int clip = _clipId;
        OnSoundStopped(clip);
        _audioManager.StopSound(clip);
    }

    /// <summary>Shows the page and calls back when it is fully there.</summary>
    protected abstract void InitPage(Action callback);

    /// <summary>Hides the page and calls back when it is gone.</summary>
    protected abstract void ClosePage(Action callback);

    protected virtual Tween Fade(PointerController pointer, float alpha) => pointer.FadeTo(alpha, PointerFadeTime).OwnedBy(pointer);

    protected override void Destroyed()
    {
        PauseSound();
        _soundIsPlaying.Dispose();
    }

    private void SetState(ActivatableState state)
    {
        if (ActivatableState == state)
        {
            return;
        }

        ActivatableState = state;
        ActivatableStateChangedEvent?.Invoke(this, state);
    }

    private void OnSoundStopped(int id)
    {
        if (id != _clipId)
        {
            return;
        }

        _audioManager.StopSoundEvent -= OnSoundStopped;
        _clipId = 0;
        _soundIsPlaying.Value = false;
    }
}
