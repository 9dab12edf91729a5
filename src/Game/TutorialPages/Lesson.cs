using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Game.TutorialPages;

/// <summary>
/// A page of the tutorial, told as one story. Whatever goes wrong in it ends it, and the game goes on; the next time it begins at the step
/// that the player had reached.
/// </summary>
/// <param name="id">Under which the player's progress is stored.</param>
/// <param name="steps">How many there are; the last one is over with the story.</param>
public abstract class Lesson(string id, int steps = 1) : ITutorialPage
{
    [Inject] private readonly Log _log = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;

    public event Action<int>? CompleteTutorialPageEvent;

    public event Action<bool>? TerminateTutorialPageEvent;

    public string Id => id;

    public int PageFinalCompleteValue => steps;

    /// <summary>Whether the player has come to where this can be explained. He is asked for nothing else at that moment.</summary>
    public abstract bool IsDue { get; }

    /// <summary>It explains what is going on, and doesn't wait for a quiet moment.</summary>
    public virtual bool Interrupts => false;

    /// <summary>The page that this one leads to. Until that is over, the last step is told again after a restart.</summary>
    public virtual string? LeadsTo => null;

    /// <summary>It has stopped because something ran out, and is due again when there is more of that.</summary>
    public bool IsPutOff { get; private set; }

    /// <summary>He needn't see the rest of a page that breaks off here. With one step left there was little more to learn.</summary>
    protected virtual bool KnowsEnough => Step > 0 && Step == steps - 1;

    [Inject] protected Container Container { get; private set; } = null!;

    /// <summary>How many steps the player has behind him.</summary>
    protected int Step { get; private set; }

    public bool InstantiatePage(Node pageContainer, int pageCurrentCompleteValue, Action<Node?>? callback = null)
    {
        Step = pageCurrentCompleteValue;
        var view = pageContainer.Add(new LessonView(), Container);
        view.Activate();
        callback?.Invoke(view);
        Tell(view).Forget();
        return true;
    }

    /// <summary>What it was about is gone.</summary>
    public void BreakOff() => End();

    protected abstract Task Teach(LessonView view);

    protected bool IsOver(string page) => _tutorials.IsPageFinished(page);

    /// <summary>Notes that the player has one more step behind him. The last one is noted by itself.</summary>
    protected void Advance()
    {
        if (Step < steps - 1)
        {
            CompleteTutorialPageEvent?.Invoke(++Step);
        }
    }

    /// <summary>Stops here, and leaves the player free to get what he lacks.</summary>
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
            // The page is current only after this call.
            await view.Until(static () => true);
            await Task.Yield();
            try
            {
                await Teach(view);
            }
            finally
            {
                await view.Wait(view.Cleared);
            }

            CompleteTutorialPageEvent?.Invoke(Step = steps);
        }
        catch (Exception reason) when (reason is OperationCanceledException || view.IsCalledOff)
        {
            // What tidies up behind it may find the duel or the map gone, and that is no fault.
            _log.Info($"[Tutorial]: The page '{id}' was called off at step {Step}. {reason.Message}");
            End();
        }
        catch (Exception problem)
        {
            _log.Error(problem, $"[Tutorial]: The page '{id}' broke off.");
            End();
        }
    }

    private void End() => TerminateTutorialPageEvent?.Invoke(KnowsEnough);
}
