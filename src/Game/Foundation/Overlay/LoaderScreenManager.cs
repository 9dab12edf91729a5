using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using R3;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>
/// The one overlay that covers everything while something loads. The last <see cref="Lock"/> decides what it shows, and a single
/// <see cref="Unlock"/> ends it, no matter how many locks came before.
/// </summary>
public sealed class LoaderScreenManager : IDisposable
{
    /// <summary>Above the whole game, but below windows that the player may need meanwhile, such as those of a failure.</summary>
    public const int UsualOrder = 10000;

    private readonly Node _overlay = new() { Anchor = Anchor.Stretch, Order = UsualOrder, Tag = "LoaderScreen" };
    private readonly Dictionary<ScreenType, Func<LoaderNode>> _screenTemplates = [];
    private readonly ReactiveProperty<bool> _isLocked = new(false);
    private readonly Stage _stage;
    private readonly Log _log;
    private LoaderNode? _lockLoader;
    private LoaderNode? _unlockLoader;
    private Action? _completeCallback;

    public LoaderScreenManager(Stage stage, Log log)
    {
        (_stage, _log) = (stage, log);
        stage.Permanent.Add(_overlay);
    }

    /// <summary>The same as <see cref="IsLocked"/>, to subscribe to.</summary>
    public ReadOnlyReactiveProperty<bool> Locked => _isLocked;

    public bool IsLocked
    {
        get => _isLocked.Value;
        private set => _isLocked.Value = value;
    }

    /// <summary>What is shown now.</summary>
    public ILoader? Current => _overlay.Children.OfType<ILoader>().LastOrDefault();

    public void SetScreenTemplate(ScreenType type, Func<LoaderNode> template)
    {
        if (!_screenTemplates.TryAdd(type, template))
        {
            _log.Warning($"Prefab for lock type {type} already set.");
            _screenTemplates[type] = template;
        }
    }

    /// <summary>Shows a loader over the whole screen, and calls back when it has come in.</summary>
    public void Lock(ScreenType type, Action? completeCallback = null)
    {
        _lockLoader?.ActivatableStateChangedEvent -= OnLockLoaderChanged;
        InvokeCallback();
        _overlay.DestroyChildren();
        if (!_screenTemplates.TryGetValue(type, out var template))
        {
            _log.Warning($"There is no screen prefab for the {type} lock type.");
            IsLocked = false;
            completeCallback?.Invoke();
            return;
        }

        // A finger that is down already was meant for what was there before.
        _stage.Touches.Cancel();

        // A loader that replaces another one appears at once. IsLocked is set before the callback, which may unlock again.
        bool wasLocked = IsLocked;
        IsLocked = true;
        _completeCallback = completeCallback;
        _lockLoader = _overlay.Add(template());
        _lockLoader.ActivatableStateChangedEvent += OnLockLoaderChanged;
        _lockLoader.Activate(wasLocked);
    }

    /// <summary>Takes the loader away, and calls back when it is gone.</summary>
    public void Unlock(Action? completeCallback = null)
    {
        _unlockLoader?.ActivatableStateChangedEvent -= OnUnlockLoaderChanged;
        _lockLoader?.ActivatableStateChangedEvent -= OnLockLoaderChanged;
        InvokeCallback();
        _unlockLoader = _overlay.Children.OfType<LoaderNode>().LastOrDefault();
        if (_unlockLoader is not { } loader || loader.IsInactive)
        {
            IsLocked = false;
            completeCallback?.Invoke();
            return;
        }

        _completeCallback = completeCallback;
        loader.ActivatableStateChangedEvent += OnUnlockLoaderChanged;
        loader.Deactivate();
    }

    /// <summary>
    /// Keeps the player waiting for an answer, until the result is disposed. Another loader that is up goes first, and one that has taken
    /// this one's place stays.
    /// </summary>
    public async Task<IDisposable> Hold()
    {
        // Of several who wait, only one can go on.
        while (IsLocked)
        {
            await Locked.Until(static isLocked => !isLocked);
        }

        Lock(ScreenType.WaitLoader);
        var own = _lockLoader;
        return Disposable.Create(() =>
        {
            if (own is { Exists: true })
            {
                Unlock();
            }
        });
    }

    public void SetBarProgress(float progress) => (Current as IHaveBarProgress)?.SetBarProgress(progress);

    public void ResetBarProgress() => (Current as IHaveBarProgress)?.ResetBarProgress();

    /// <summary>Writes the loading stage to the log, to tell where a start hangs, and shows it if the loader has a place for it.</summary>
    public void SetCurrentLoadingStage(string? stageId)
    {
        _log.Info($"[LoaderScreenManager]: {stageId}");
        if (_overlay.Find<IDebugLoaderScreen>() is { } screen)
        {
            screen.CurrentStageText.Text = stageId ?? "";
        }
    }

    public void Dispose() => _overlay.Destroy();

    private void OnLockLoaderChanged(IActivatable loader, ActivatableState state)
    {
        if (state != ActivatableState.Active)
        {
            return;
        }

        loader.ActivatableStateChangedEvent -= OnLockLoaderChanged;
        InvokeCallback();
    }

    private void OnUnlockLoaderChanged(IActivatable loader, ActivatableState state)
    {
        if (state != ActivatableState.Inactive)
        {
            return;
        }

        loader.ActivatableStateChangedEvent -= OnUnlockLoaderChanged;
        ((Node)loader).Destroy();
        IsLocked = false;
        InvokeCallback();
    }

    private void InvokeCallback()
    {
        var callback = _completeCallback;
        _completeCallback = null;
        callback?.Invoke();
    }
}
