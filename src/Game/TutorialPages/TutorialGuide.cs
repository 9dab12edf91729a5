using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;

namespace HoardQuest.Game.TutorialPages;

/// <summary>Finds the moment for each page of the tutorial: the first one that is due begins as soon as nothing else goes on.</summary>
public sealed class TutorialGuide : Node
{
    private const float LookEvery = 0.25f;
    private const int LookAgain = 50;

    /// <summary>Seconds after a window in which a page that is due begins, unless something else goes on.</summary>
    private const float BeginsWithin = 0.7f;

    private static readonly TimeSpan RestAfterLesson = TimeSpan.FromSeconds(3);

    // The pages that have begun for this player since the game was started, each with the one that it leads to.
    private readonly Dictionary<string, string?> _begun = [];
    [Inject] private readonly Stage _stage = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly TutorialBlocker _blocker = null!;
    [Inject] private readonly LoaderScreenManager _loaderScreen = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;
    private SceneControllerBase? _scene;
    private VillageModel? _village;
    private VillageModel? _home;
    private List<Lesson>? _lessons;
    private Lesson? _current;
    private IDisposable? _turn;
    private float _time;
    private bool _isAfterWindow;

    protected override void Created()
    {
        _tutorials.TutorialIsActiveChangeEvent += KeepOthersWaiting;
        _windows.WindowClosedEvent += _ => _isAfterWindow = true;
    }

    protected override void Update()
    {
        _time += GameLoop.Current.RealDelta;
        if (_time < LookEvery && !_isAfterWindow)
        {
            return;
        }

        _time = 0;
        if (_current is { IsPutOff: true } putOff)
        {
            ForgetWayTo(putOff.Id);
        }

        var scene = _stage.Scene as SceneControllerBase;
        VillageModel? village = null;
        scene?.Container.TryResolve(out village);
        if (scene != _scene || village != _village)
        {
            Enter(scene, village);
        }

        ForgetWhatWasLeft();
        bool isAfterWindow = _isAfterWindow;
        _isAfterWindow = false;
        if (_tutorials is not { IsReady: true, TutorialIsActive: false } || _loaderScreen.IsLocked)
        {
            return;
        }

        if (!_blocker.IsActive && FindDue(_turns.IsFree(Turn.Lesson)) is { } lesson)
        {
            Begin(lesson);
        }
        else if (isAfterWindow && FindDue(isFree: true) is { BeginsDark: true })
        {
            StayDark().Forget();
        }
    }

    // The screen would light up between the window and the page that follows it. The page lifts this itself.
    private async Task StayDark()
    {
        var time = GameLoop.Current.RealTime;
        double end = time.Seconds + BeginsWithin;
        using (_stage.Foreground.Add(new Dusk()))
        {
            await AsyncHelper.WaitUntilAsync(() => _windows.GetWindows().Length > 0 || time.Seconds > end, LookAgain);
        }
    }

    // Another village model means that another player has signed in, for whom no page has begun yet.
    private void Enter(SceneControllerBase? scene, VillageModel? village)
    {
        if (_current?.Id == _tutorials.CurrentPageId)
        {
            _current?.BreakOff();
        }

        if (village is not null && village != _home)
        {
            _home = village;
            _begun.Clear();
        }

        (_scene, _village, _current, _lessons) = (scene, village, null, null);
    }

    // A page that broke off would otherwise begin again at once. It does so when the player comes back to what it explains.
    private void ForgetWhatWasLeft()
    {
        foreach (string page in _begun.Keys)
        {
            if (page != _tutorials.CurrentPageId && !_tutorials.IsPageFinished(page) && !IsDue(page))
            {
                _begun.Remove(page);
            }
        }
    }

    private bool IsDue(string page) => _lessons?.Find(lesson => lesson.Id == page) is { IsDue: true };

    private void ForgetWayTo(string page)
    {
        foreach (var (begun, next) in _begun)
        {
            if (begun == page || next == page)
            {
                _begun.Remove(begun);
            }
        }
    }

    private Lesson? FindDue(bool isFree)
    {
        if (_scene is not { Ready.CurrentValue: true } scene || _village is null)
        {
            return null;
        }

        _lessons ??= AllLessons.CreateFor(scene);
        foreach (var lesson in _lessons)
        {
            if (IsOpen(lesson) && lesson.IsDue && (lesson.Interrupts || isFree))
            {
                return lesson;
            }
        }

        return null;
    }

    private bool IsOpen(Lesson lesson) =>
        !_begun.ContainsKey(lesson.Id)
        && (!_tutorials.IsPageFinished(lesson.Id)
            || (lesson.LeadsTo is { } next && !_tutorials.IsPageFinished(next) && !_begun.ContainsKey(next)));

    private void KeepOthersWaiting(ITutorialManager tutorials, bool isActive)
    {
        _turn?.Dispose();
        _turn = isActive ? _turns.Hold() : null;
        if (!isActive)
        {
            _turns.Rest(RestAfterLesson, Turn.Calendar);
        }
    }

    private void Begin(Lesson lesson)
    {
        _begun[lesson.Id] = lesson.LeadsTo;
        _current = lesson;
        if (_tutorials.IsPageFinished(lesson.Id))
        {
            // One step earlier, since a page that breaks off with only its last step left counts as finished.
            _tutorials.RestoreTutorialPage(lesson.Id, lesson.PageFinalCompleteValue - 2, markAsFinished: false);
        }

        _tutorials.SetCurrentPage(lesson);
    }
}
