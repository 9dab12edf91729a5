/*
 * Takes the player from the start panel into the queue for a duel. The find button is built
 * disabled, and Prepare enables it once settings were given or loaded. A click runs Join, which
 * checks the tokens, asks the server for a room, stores the answer in the shared DuelData and
 * opens the DuelFindingWindow. Since the window may close while the request runs, Join compares
 * its search number with DuelData.Searches before it leaves the queue.
 */
using System.Globalization;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.TutorialPages.Duel;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>Offers to spend a token and look for a rival.</summary>
public sealed class DuelWindow : ArenaWindow<DuelWindow>
{
    public const string ID = "start_duel_window";

    private readonly Label _tokens = new("") { Font = Fonts.Counter, FontSize = 48, Place = (482, 310, 110, 70) };
    private readonly Button _findButton;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly IWindowManager _windowManager = null!;
    [Inject] private readonly IPlayerModel _playerModel = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly ProjectBuildSettings _build = null!;
    [Inject] private readonly DuelData _data = null!;
    [Inject] private readonly DuelStateHolder _stateHolder = null!;
    [Inject] private readonly ITutorialManager _tutorialManager = null!;
    [Inject] private readonly IAnalyticsController _analyticsController = null!;
    [Inject] private readonly PictureStore _pictures = null!;
    [Inject] private readonly Log _log = null!;
    /// <summary>
    /// Null until given or loaded. Join reads the cost from it for a real duel, so
    /// OnStartRandomDuel(false) needs it to be set; a tutorial duel doesn't.
    /// </summary>
    private DuelSettings? _duelSettings;

    public DuelWindow(DuelSettings? settings)
        : base(810, 650, Texts.DuelStartTitle)
    {
        _duelSettings = settings;
        _findButton = new Button(Buttons.Green.Large(), Texts.DuelStartFind) { Place = (160, 436, 640, 150), Interactable = false };
        // The tutorial page is looked up at the click, because the injected manager is still null
        // in the constructor.
        _findButton.Clicked += () => OnStartRandomDuel(!_tutorialManager.IsPageFinished(DuelTutorialPage.TutorialPageKey));
        Panel.Children =
        [
            new Label(Texts.DuelStartText) { Font = Fonts.Body, FontSize = 36, Wraps = true, Place = (90, 180, 780, 110) },
            new Picture(Pictures.HudCounter) { Place = (392, 302, 218, 92), Unit = 0.95f },
            new Picture(Pictures.DuelToken1) { Place = (340, 288, 120, 120) },
            _tokens,
            _findButton,
        ];
    }

    public override string WindowId => ID;

    /// <summary>Starts the search for a rival. The tutorial points at this button.</summary>
    public Button FindButton => _findButton;

    /// <summary>Looks for a rival, or begins the tutorial duel.</summary>
    public void OnStartRandomDuel(bool isTutorial) => Join(isTutorial).Forget();

    protected override void Created()
    {
        // Shows the current amount at once and later changes too, until the window's lifetime
        // ends.
        _playerModel.DuelTokensAmount.Subscribe(tokens => _tokens.Text = tokens.ToString(CultureInfo.InvariantCulture)).AddTo(Lifetime);
        // The next window and the arena are full of large pictures.
        _pictures.Load("duel").Forget();
        Prepare().Forget();
    }

    /// <summary>
    /// Settings passed to the constructor win; the repository is asked only if they are null. If
    /// loading fails, the error is logged and the button stays disabled.
    /// </summary>
    private async Task Prepare()
    {
        try
        {
            _duelSettings ??= await _settings.GetSettingsAsync<DuelSettings>();
        }
        catch (Exception problem)
        {
            _log.Error(problem, "Can't load Duel settings.");
        }

        _findButton.Interactable = _duelSettings is not null;
    }

    private async Task Join(bool isTutorial)
    {
        _findButton.Interactable = false;
        // The tutorial skips this check, so it can start with 0 tokens.
        if (!isTutorial && _playerModel.DuelTokensAmount.CurrentValue < _duelSettings!.duelCost)
        {
            Close();
            return;
        }

        // Numbers this search. If the player closes the window during search 1 and starts search 2
        // from a new one, the answer to 1 finds the count at 2 and leaves the queue alone.
        int search = ++_data.Searches;
        _stateHolder.IsTutorial = isTutorial;
        Request<JoinToDuelQueueResponse> request = isTutorial
            ? new JoinToTutorialDuelQueueRequest()
            : new JoinToDuelQueueRequest(_build.ServerVersion);
        var room = await _restService.Get(request);
        // Covers a missing answer as well as a room without settings; both end in the sync below.
        if (room?.settings is { } settings)
        {
            if (!isTutorial)
            {
                AnalyticsHelper.LogSpentGoodEvent(
                    _analyticsController, settings.duelCost, ZAnalyticsGoodsType.DuelToken, ZAnalyticsMovementReasonType.Duel);
            }

            if (this.IsActiveOrActivated)
            {
                // This window closes with the rest, so the method returns without enabling the
                // button again. DuelData is filled before the next window is shown.
                _windowManager.CloseAll();
                (_data.Settings, _data.RoomId) = (settings, room.roomID);
                // A repeated tutorial duel passes null instead of the guaranteed reward.
                bool isRepeated = isTutorial && _stateHolder.HasDuelled(_restService);
                _windowManager.Show(new DuelFindingWindow(room.startTime, isRepeated ? null : room.guaranteedReward));
                return;
            }

            // The player has closed the window meanwhile. A newer search ends this one by itself, or leads to the same room.
            if (search == _data.Searches)
            {
                _restService.Get(new ExitDuelQueueRequest(room.roomID)).Forget();
            }
        }
        else
        {
            // The player may have used the last token on another computer.
            _sync.SyncAll();
        }

        _findButton.Interactable = true;
    }
}
