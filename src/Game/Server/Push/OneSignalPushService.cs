/*
 * Passes on the messages that the server puts into the signed-in player's document. Init waits for
 * the desktop's message service, settles this installation's id and only then begins to watch the
 * window's focus and the document. Each update of the document reaches Take, which publishes the
 * messages numbered above _lastNumber and, while the window has no focus, also shows them on the
 * desktop. Losing the focus tells the server that the player is away.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.App;
using R3;

namespace HoardQuest.Game.Server.Push;

public sealed class OneSignalPushService(
    IRESTService restService,
    IFirestoreProvider documents,
    IDesktopMessages desktop,
    IWindowEvents window,
    Preferences preferences,
    Log log) : IPushService, IDisposable
{
    private const string UserIdKey = "push_user_id";

    // Finding the desktop's service takes a moment, in which the game already loads other things.
    private readonly Task<bool> _isFound = desktop.Open();
    private readonly Subject<PushMessage> _receivedNotifications = new();
    private readonly Subject<PushMessage> _openedNotifications = new();
    private readonly CompositeDisposable _disposables = [];
    private string _appId = "";
    private bool _isInitialized;
    private long _lastNumber;

    public bool Ready { get; private set; }

    public string? UserId { get; private set; }

    public Observable<PushMessage> ReceivedNotifications => _receivedNotifications;

    public Observable<PushMessage> OpenedNotifications => _openedNotifications;

    public async Task Init(OneSignalSettings? settings)
    {
        // The flag is set before the first await, so a second call returns even while the first
        // still waits. Null settings don't use up the one start, but an empty app id does.
        if (_isInitialized || settings is null)
        {
            return;
        }

        (_isInitialized, _appId) = (true, settings.oneSignalAppId);
        if (_appId.Length == 0)
        {
            return;
        }

        log.Info("[OneSignalPushService]: IdsAvailable callback initiated.");
        Ready = await _isFound;
        if (!Ready)
        {
            log.Error("[OneSignalPushService]: Failed to initialize OneSignal.");
            return;
        }

        // The new GUID is only the fallback when no id is stored yet; saving it keeps the id the
        // same at the next start.
        UserId = preferences.GetString(UserIdKey, Guid.NewGuid().ToString("N"));
        preferences.SetString(UserIdKey, UserId);
        await preferences.Save();
        // UserId has to be set before this, since TellAbsence sends it without a check.
        window.FocusLost += TellAbsence;
        FollowMessages();
    }

    public void Dispose()
    {
        window.FocusLost -= TellAbsence;
        _disposables.Dispose();
    }

    private void TellAbsence() => restService.Get(new ApplicationDeactivatedRequest(UserId!), showError: false).Forget();

    private void FollowMessages()
    {
        var document = new SerialDisposable().AddTo(_disposables);
        // UserId also notifies when the same player's token is renewed. Unfiltered, that would
        // reset _lastNumber and listen anew.
        restService.UserId.DistinctUntilChanged()
            .Subscribe(user =>
            {
                // What the document holds already was for an earlier absence.
                _lastNumber = long.MaxValue;
                document.Disposable = string.IsNullOrEmpty(user)
                    ? null
                    : documents.DefaultInstance.Listen<PushMessages>(PushMessages.PathOf(user), Take);
            })
            .AddTo(_disposables);
    }

    private void Take(PushMessages? told)
    {
        var messages = told?.messages ?? [];
        // If _lastNumber is 5 and the document holds 4, 5, 6 and 7, the news is 6 and 7. It is
        // copied into an array because a lazy query would run again at the check below, against
        // the changed _lastNumber.
        PushMessage[] news = [.. messages.Where(message => message.number > _lastNumber)];
        foreach (var message in news)
        {
            _receivedNotifications.OnNext(message);
            if (!window.HasFocus)
            {
                Show(message).Forget();
            }
        }

        _lastNumber = messages is [.., var last] ? last.number : 0;
        if (news is [] && !window.HasFocus)
        {
            // The stream has opened again. If the server was restarted meanwhile, it no longer knows that the player is away.
            TellAbsence();
        }
    }

    private async Task Show(PushMessage message)
    {
        if (await desktop.Show(_appId, message.text))
        {
            window.BringToFront();
            _openedNotifications.OnNext(message);
        }
    }
}
