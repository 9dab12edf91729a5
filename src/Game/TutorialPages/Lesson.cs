using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Game.TutorialPages;

/// <summary>
/// A page of the tutorial, told as one story. An error ends only the page, and the game goes on. When the page begins again, it does so at
/// the step that the player had reached.
/// </summary>
/// <param name="id">The id under which the player's progress is stored.</param>
/// <param name="steps">How many steps the page has. The last one is completed when the story ends.</param>
public abstract class Lesson(string id, int steps = 1) : ITutorialPage
{
    [Inject] private readonly ITutorialManager _tutorials = null!;
    private LessonView? _view;

    public event Action<int>? CompleteTutorialPageEvent;

    public event Action<bool>? TerminateTutorialPageEvent;

    public string Id => id;

    public int PageFinalCompleteValue => steps;

    /// <summary>Whether the player has come to what the page explains. The page then begins as soon as nothing else goes on.</summary>
    public abstract bool IsDue { get; }

    /// <summary>Whether the page explains what is going on, and so doesn't wait for a quiet moment.</summary>
    public virtual bool Interrupts => false;

    /// <summary>
    /// Whether the page darkens the screen as soon as it begins. After a window, the screen then stays dark until it does.
    /// </summary>
    public virtual bool BeginsDark => false;

    /// <summary>The page that this one leads to. Until that is over, the last step is told again after a restart.</summary>
    public virtual string? LeadsTo => null;

    /// <summary>
    /// Whether the page has stopped for lack of something, such as energy. It begins again as soon as the player has that.
    /// </summary>
    public bool IsPutOff { get; private set; }

    /// <summary>Whether the page counts as finished if it breaks off now. With one step left there is little more to learn.</summary>
    protected virtual bool KnowsEnough => PageCurrentCompleteValue > 0 && PageCurrentCompleteValue == steps - 1;

    [Inject] protected Container Container { get; private set; } = null!;

    [Inject] protected Log Log { get; private set; } = null!;

    /// <summary>How many steps the player has completed.</summary>
    protected int PageCurrentCompleteValue { get; private set; }

    public virtual bool InstantiatePage(Node pageContainer, int pageCurrentCompleteValue, Action<Node?>? callback = null)
    {
        PageCurrentCompleteValue = pageCurrentCompleteValue;
        var view = _view = pageContainer.Add(new LessonView(), Container);
        view.Activate();
        callback?.Invoke(view);
        Tell(view).Forget();
        return true;
    }

    /// <summary>Ends the page, because what it explains is gone.</summary>
    public void BreakOff() => End();

    protected abstract Task Teach(LessonView view);

    protected bool IsOver(string page) => _tutorials.IsPageFinished(page);

    /// <summary>Whether the player has completed a step of a page, which isn't over if the game was killed right after that.</summary>
    protected bool HasBegun(string page) => _tutorials.IsPageCompleteUntil(page, 1);

    /// <summary>Notes that the player has completed one more step. The last one is noted when the story ends.</summary>
    protected void Advance()
    {
        if (PageCurrentCompleteValue < steps - 1)
        {
            CompleteTutorialPageEvent?.Invoke(++PageCurrentCompleteValue);
        }
    }

    /// <summary>Stops here, and leaves the player free to get what is missing.</summary>
    protected void PutOff(string reason)
    {
        IsPutOff = true;
        throw new OperationCanceledException(reason);
    }

    private async Task Tell(LessonView view)
    {
        IsPutOff = false;
        try
        {
            // The tutorial manager finishes starting the page only after InstantiatePage has returned.
            await Task.Yield();
            try
            {
                await Teach(view);
            }
            finally
            {
                await view.Wait(view.Cleared);
            }

            CompleteTutorialPageEvent?.Invoke(PageCurrentCompleteValue = steps);
        }
        catch (Exception reason) when (reason is OperationCanceledException || view.IsCalledOff)
        {
            // Clean-up code of a lesson that was called off may fail because the duel or the map is gone. That is no fault.
            Log.Info($"[Tutorial]: The page '{id}' was called off at step {PageCurrentCompleteValue}. {reason.Message}");
            End();
        }
        catch (Exception problem)
        {
            Log.Error(problem, $"[Tutorial]: The page '{id}' broke off.");
            End();
        }
    }

    private void End() => TerminateTutorialPageEvent?.Invoke(KnowsEnough || _view is { IsAside: true });
}
