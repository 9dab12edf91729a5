using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.TutorialPages;
using R3;

namespace HoardQuest.Game.Tutorials;

/// <summary>The game's tutorial: shown above all screens, stored on the server, held back while the player is busy elsewhere.</summary>
public sealed class TutorialManager : TutorialManagerBase, IDisposable
{
    private readonly GameLoop _loop;
    private readonly TutorialBlocker _tutorialBlocker;
    private readonly IRESTService _restService;
    private readonly IAnalyticsController _analyticsController;
    private readonly Node _pageContentContainer = new() { Anchor = Anchor.Stretch, Tag = nameof(TutorialManager) };
    private readonly IDisposable _playerSubscription;
    private IDisposable? _blockerSubscription;
    private (int Rank, ITutorialPage Page)? _heldBack;
    private Action<bool>? _persistCallback;
    private bool _isSaving;
    private bool _isSaveDue;
    private string? _learner;

    public TutorialManager(
        Stage stage,
        GameLoop loop,
        TutorialBlocker tutorialBlocker,
        IRESTService restService,
        IAnalyticsController analyticsController,
        Log log)
        : base(log)
    {
        (_loop, _tutorialBlocker, _restService, _analyticsController) = (loop, tutorialBlocker, restService, analyticsController);
        stage.Permanent.Add(_pageContentContainer);

        // What the former player has just learned would be noted for the one who signs in.
        _playerSubscription = restService.UserId.Pairwise().Where(change => !restService.IsHere(change.Previous))
            .Subscribe(_ => DropCurrentPage());
    }

    /// <summary>
    /// The pages by precedence. Of those that are to begin while the tutorial is blocked, only the one nearest to the top is kept, and
    /// begins when the block ends. The game's own lessons wait by themselves, in the order of <c>AllLessons</c>.
    /// </summary>
    public static IReadOnlyList<string?> TutorialKeysDescending { get; } =
    [
        null,
        "riot",
        "spin_until_riot",
        "campaign2",
        "spin_until_campaign2",
        "campaign1",
        "spin_until_campaign1",
        "campaign",
        "spin_until_campaign",
        "spin_until_autospin",
        "facebook_connect_rewards",
        "bet_x",
        "raid",
        "spin_until_raid",
        "attack",
        "spin_until_attack1",
        "swipe_to_slots_tutor_page",
        "build_tutor_page",
        "spin_until_duel",
        "duel_start",
        "unlock_collections",
    ];

    /// <summary>Takes lists of what the player has reached so far.</summary>
    public override void Initialize(params object[] args)
    {
        _heldBack = null;
        _blockerSubscription?.Dispose();
        _blockerSubscription = _tutorialBlocker.ReactiveActivatableState.ObserveOn(_loop.MainThread).Subscribe(OnBlockerChanged);
        foreach (object records in args)
        {
            Restore((IEnumerable<CompletedTutorialPagesDataRecord>)records);
        }
    }

    /// <summary>
    /// Starts a page. While the tutorial is blocked, the page is kept until the block ends, unless one with precedence is kept already.
    /// </summary>
    public override bool SetCurrentPage(ITutorialPage page)
    {
        if (!_tutorialBlocker.IsActive || IsPageFinished(page.Id))
        {
            return base.SetCurrentPage(page);
        }

        int rank = RankOf(page.Id);
        if (_heldBack is not { } other || rank >= other.Rank)
        {
            _heldBack = (rank, page);
        }

        return true;
    }

    public void Dispose()
    {
        _playerSubscription.Dispose();
        _blockerSubscription?.Dispose();
    }

    protected override bool InstantiateCurrentPage(int pageCurrentCompleteValue)
    {
        var page = CurrentPage!;
        if (!page.InstantiatePage(_pageContentContainer, pageCurrentCompleteValue))
        {
            return false;
        }

        // A page with nothing to say may be over already.
        if (CurrentPage == page)
        {
            _pageContentContainer.Add(new TutorialLocker());
        }

        return true;
    }

    protected override void FinishPage(ITutorialPage page)
    {
        base.FinishPage(page);
        _analyticsController.LogAppEvent(AnalyticsAppEvent.CompletedTutorial, ("page_id", page.Id));
        _pageContentContainer.DestroyChildren();
    }

    /// <summary>Sends one save at a time. What changes meanwhile goes out with the next, so the server ends up with the latest.</summary>
    protected override void PersistCompleteTutorialPagesData(CompletedTutorialPagesData data, Action<bool>? readyCallback)
    {
        (_isSaveDue, _learner) = (true, _restService.UserId.CurrentValue);
        _persistCallback += readyCallback;
        if (!_isSaving)
        {
            Save().Forget();
        }
    }

    private static int RankOf(string pageId)
    {
        // A page counts as the lowest entry that contains its name: "campaign" as "spin_until_campaign", which leads to it.
        // A page that isn't listed gives way to all others.
        for (int i = TutorialKeysDescending.Count - 1; i >= 0; i--)
        {
            if (TutorialKeysDescending[i]?.Contains(pageId, StringComparison.Ordinal) == true)
            {
                return TutorialKeysDescending.Count - i;
            }
        }

        return 0;
    }

    private void OnBlockerChanged(ActivatableState state)
    {
        if (state == ActivatableState.Active || _heldBack is not { } heldBack)
        {
            return;
        }

        _heldBack = null;
        SetCurrentPage(heldBack.Page);
    }

    private async Task Save()
    {
        _isSaving = true;
        try
        {
            // On a slow line, another player may have signed in before the response comes. These lessons aren't theirs.
            while (_isSaveDue && _restService.IsHere(_learner))
            {
                _isSaveDue = false;
                var request = new TutorialSetDataRequest(CompletedData);
                var answer = await _restService.Get(request);
                var waiting = _persistCallback;
                _persistCallback = null;
                waiting?.Invoke(answer is { success: true });
            }
        }
        finally
        {
            _isSaving = false;
        }
    }
}
