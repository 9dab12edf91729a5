/*
 * Runs the loading screen from the first frame to the player's sign-in. Started sets up the
 * buttons and sets off Start, which shows the logo, starts the services and then tries to sign the
 * player in without asking. If the last way in was as a guest, the buttons wait for a click
 * instead. Both routes end in Login, which raises OnPlayEvent on success. Activate, Deactivate and
 * the bar methods let the code that loads the game reuse the same screen as a progress display.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.App.Loading;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Windows;

namespace HoardQuest.Game.App;

/// <summary>Leads the player into the game: it signs them in, and stays with its bar until the game is loaded.</summary>
public sealed class GameLoaderController : LoaderNode, IHaveBarProgress
{
    /// <summary>Set once a game has been loaded on this computer.</summary>
    public const string FirstDownloadTextShowedKey = "FirstDownloadTextShowed";

    private const string CommonAtlas = "common";
    private const string LastVersionKey = "Game_LastVersion";
    private const float FadeDuration = 1;

    private readonly LoginScreen _screen = new();
    private readonly LogoController _logo = new();
    [Inject] private readonly ServicesStarter _services = null!;
    [Inject] private readonly ProjectBuildSettings _projectBuildSettings = null!;
    /// <summary>
    /// Lazy, so the controller is resolved at the first Report and not when this node is injected.
    /// </summary>
    [Inject] private readonly Lazy<IAnalyticsController> _analyticsController = null!;
    [Inject] private readonly FailureWindows _failures = null!;
    [Inject] private readonly ServerErrorWindowTaskController _retry = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly Preferences _preferences = null!;
    [Inject] private readonly IFrameRate _frameRate = null!;
    [Inject] private readonly TouchHelper _touch = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly PictureStore _pictures = null!;
    [Inject] private readonly Log _log = null!;
    /// <summary>
    /// Keeps what Lock returned, so that Destroyed gives back this very lock. Deactivate doesn't
    /// release it.
    /// </summary>
    private int _touchLock;

    public GameLoaderController() => Children = [_screen, _logo];

    /// <summary>Raised when the player has signed in.</summary>
    public event Action? OnPlayEvent;

    public override void Activate(bool immediately = false)
    {
        if (this.IsActive)
        {
            return;
        }

        // A fade left over from Deactivate would go on lowering Alpha and, at its end, mark the
        // loader inactive although it is in use again.
        Fade?.Kill();
        SetBarProgress(0);
        Alpha = 1;
        ActivatableState = ActivatableState.Active;
        // Offers this screen's hints to others through the container for as long as the loader is
        // up; Deactivate takes them back.
        Container!.Rebind(_screen.Hints);
    }

    public override void Deactivate(bool immediately = false)
    {
        if (this.IsInactiveOrDeactivated)
        {
            return;
        }

        ActivatableState = ActivatableState.ToInactive;
        // The state is ToInactive while the fade runs and Inactive only at its end. The hints stay
        // bound until then, since the screen can still be seen.
        FadeTo(this, 0, FadeDuration, () =>
        {
            Container!.Unbind<LoaderHintScreen>();
            ActivatableState = ActivatableState.Inactive;
        });
    }

    public void SetBarProgress(float progress) => _screen.Fill(progress);

    public void ResetBarProgress() => _screen.Empty();

    /// <summary>Called when the player's game is loaded.</summary>
    public void SetReadyState() => _screen.Rest();

    protected override void Started()
    {
        _frameRate.Target = DynamicFrames.Moving;
        _touchLock = _touch.Lock();
        _screen.Guest.Clicked += () => SignIn(LoginType.Guest).Forget();
        _screen.Facebook.Clicked += () => SignIn(LoginType.Facebook).Forget();
        _screen.Apple.Clicked += () => SignIn(LoginType.Apple).Forget();
        _screen.OfferWays(_projectBuildSettings.EnabledFacebook, _projectBuildSettings.EnabledApple);
        // Set by the word "loading" in the variable that GameInstaller reads.
        if (_projectBuildSettings.DebugLoadingStages)
        {
            Add(new DebugLoaderScreen());
        }

        // Started can't wait, so the rest goes on as a task of its own.
        Start().Forget();
    }

    protected override void Destroyed()
    {
        _touch.Unlock(_touchLock);
        // Lets go of the subscribers, so that a reference to this node doesn't keep them alive.
        OnPlayEvent = null;
    }

    private async Task Start()
    {
        // Has to come before the next line reads the preference, because a change of version
        // deletes it.
        CheckVersion();
        _screen.ShowsFirstDownload = _preferences.GetInt(FirstDownloadTextShowedKey) != 1;

        // The name would miss its entrance before the first picture is up, and the analytics and the buttons' pictures can wait.
        await _loop.Frames.Pass(2);
        // The logo and the button pictures are set off together. The logo is awaited first; the
        // pictures may go on loading while the services start, but must be there before sign-in is
        // offered.
        var logo = ShowLogo();
        var controls = _pictures.Load(CommonAtlas);
        Report("game_started");
        await logo;
        _log.Info("Logo showed");
        await _services.Start();
        await controls;
        // Resolved here and not injected above, as it is needed only once the services have
        // started.
        Container!.Resolve<IServerDataManager>().Initialize();
        await SignInAutomatically();
    }

    private Task ShowLogo()
    {
        // The option keeps the rest of Start from running inside the logo's event. The handler is
        // added before Launch, so an early event isn't missed. SetResult throws if called twice,
        // so the event may come only once.
        TaskCompletionSource seen = new(TaskCreationOptions.RunContinuationsAsynchronously);
        _logo.OnLogoLoadedEvent += seen.SetResult;
        _logo.Launch();
        _audio.PlaySound(Sounds.MainBubblePop);
        return seen.Task;
    }

    // After an update there is something to explain again.
    private void CheckVersion()
    {
        int version = (int)_projectBuildSettings.ClientVersion;
        int lastVersion = _preferences.GetInt(LastVersionKey);
        // A stored 0 counts as no earlier start, so a first run clears nothing. Going from 41 to
        // 42 deletes the mark, and so does going back from 42 to 41.
        if (lastVersion != 0 && lastVersion != version)
        {
            _log.Info("Clearing all cache.");
            _preferences.Delete(FirstDownloadTextShowedKey);
        }

        _preferences.SetInt(LastVersionKey, version);
        _preferences.Save();
    }

    private async Task SignInAutomatically()
    {
        // Comes before CurrentUser is read, so that a move still under way can't change the
        // account after the way in has been chosen.
        await _retry.Load(Container!.Resolve<UnfinishedMove>().Finish);
        var type = Container.Resolve<CloudAuth>().CurrentUser.WayIn();
        // A guest isn't signed in by himself: he gets the buttons, and so still has the choice of
        // another way.
        if (type == LoginType.Guest)
        {
            _screen.TurnSpinnerOff();
            return;
        }

        _screen.TurnSpinnerOn();
        _screen.ShowBar();
        await Login(type);
    }

    private async Task SignIn(LoginType type)
    {
        Report($"started_log_in_{NameOf(type)}");
        _screen.ShowBar();
        if (type == LoginType.Facebook)
        {
            _screen.TurnSpinnerOn();
            _audio.PlaySound(Sounds.MainBubblePop);
        }

        // The way in can differ from the one clicked: "started_log_in_via_facebook" may be
        // followed by "logged_in_as_guest". Nothing is reported if Login gives null, and the
        // automatic route reports neither step.
        if (await Login(type) is { } wayIn)
        {
            Report($"logged_in_{NameOf(wayIn)}");
        }
    }

    private static string NameOf(LoginType type) => type switch
    {
        LoginType.Guest => "as_guest",
        LoginType.Facebook => "via_facebook",
        _ => "via_apple",
    };

    // Tells how the player got in, which may be as a guest after all. One who isn't let in gets the buttons back. After an error, a window
    // offers to try again.
    private async Task<LoginType?> Login(LoginType type)
    {
        while (true)
        {
            try
            {
                var result = await Ask(type);
                if (result.Successful)
                {
                    // The handlers are called before the return, so they have run by the time
                    // SignIn reports the success.
                    OnPlayEvent?.Invoke();
                    return type;
                }

                if (!result.PrefersGuest)
                {
                    break;
                }

                // Goes round again as a guest. The change lasts, so if that attempt throws and the
                // player retries, it is again as a guest.
                type = LoginType.Guest;
            }
            catch (Exception problem)
            {
                _log.Error(problem, $"[GameLoaderController]: Nobody could be signed in with {type}.");
                if (!await _failures.OfferRetry(ServerErrorWindow.ID, ServerErrorWindow.ReasonOf(problem)))
                {
                    break;
                }
            }
        }

        // Reached when the player is turned away or declines to retry. A retry goes round the loop
        // and leaves the spinner as it is.
        _screen.TurnSpinnerOff();
        return null;
    }

    private async Task<LoginResult> Ask(LoginType type)
    {
        // Awaited inside Login's try, so an exception from the connection check leads to the same
        // retry window as one from the sign-in itself.
        await Container!.Resolve<IInternetController>().RequireInternetAvailable(false);
        return await Container.Resolve<IAccountManager>().Login(type);
    }

    private void Report(string step) => _analyticsController.Value.LogAppEvent(AnalyticsAppEvent.Technical, ("step_name", step));
}
