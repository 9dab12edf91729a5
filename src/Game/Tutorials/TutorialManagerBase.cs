/*
 * Keeps the records of the player's progress and runs at most one page at a time. Restore fills
 * the records and makes the manager ready; until then, starting or querying a page throws.
 * SetCurrentPage subscribes to the page's two events, and these drive the rest: a completed step
 * or an early end updates the records, has the subclass persist them, and may end the page.
 * Subclasses supply the showing and the storing, and can extend FinishPage to clean up.
 */
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Protocol.TutorialPages;

namespace HoardQuest.Game.Tutorials;

/// <summary>The rules by which pages of the tutorial begin, go on and end, wherever they are shown and stored.</summary>
public abstract class TutorialManagerBase(Log log) : ITutorialManager
{
    /// <summary>
    /// A page without a record counts as having no steps completed.
    /// </summary>
    private readonly List<CompletedTutorialPagesDataRecord> _records = [];

    public event GameServiceReadyHandler? ReadyEvent;

    public event TutorialIsActiveHandler? TutorialIsActiveChangeEvent;

    public bool IsReady { get; private set; }

    public bool TutorialIsActive { get; private set; }

    public string? CurrentPageId => CurrentPage?.Id;

    protected ITutorialPage? CurrentPage { get; private set; }

    /// <summary>How far the player has come, as of now.</summary>
    protected CompletedTutorialPagesData CompletedData => new() { CompletedPages = [.. _records] };

    public abstract void Initialize(params object[] args);

    public virtual bool SetCurrentPage(ITutorialPage page)
    {
        ThrowIfNotReady();
        // Pages are compared by Id, so another object with the running page's Id is not started,
        // yet the answer is true.
        if (CurrentPageId == page.Id)
        {
            return true;
        }

        if (IsPageFinished(page.Id))
        {
            return false;
        }

        if (CurrentPage is { } unfinished)
        {
            log.Error($"Current tutorial page {unfinished.Id} wasn't closed before the next page.");
            // The old page must be ended first: the handlers credit whatever they receive to
            // CurrentPage, so a page still subscribed would write its steps to the new one.
            OnTerminatePageEvent(markAsFinished: false);
        }

        // CurrentPage and both handlers are set before the page is shown, because a page may
        // complete or end while it is being instantiated, and the handlers read CurrentPage.
        CurrentPage = page;
        page.CompleteTutorialPageEvent += OnCompletePage;
        page.TerminateTutorialPageEvent += OnTerminatePageEvent;
        SetActive(true);
        return InstantiateCurrentPage(Find(page.Id)?.CompletedValue ?? 0);
    }

    public bool IsPageFinished(string pageId)
    {
        ThrowIfNotReady();
        return Find(pageId) is { IsFinished: true };
    }

    /// <summary>
    /// With 2 steps recorded on an unfinished page, asking for 2 gives true and asking for 3 gives
    /// false.
    /// </summary>
    public bool IsPageCompleteUntil(string pageId, int pageCompleteValue) =>
        IsPageFinished(pageId) || (Find(pageId)?.CompletedValue ?? 0) >= pageCompleteValue;

    public void RestoreTutorialPage(string pageId, int pageCurrentCompleteValue, bool markAsFinished, Action<bool>? readyCallback = null)
    {
        // A value of 0 or less means no record at all, and markAsFinished is then ignored.
        var restored = pageCurrentCompleteValue > 0
            ? new CompletedTutorialPagesDataRecord(pageId, pageCurrentCompleteValue, markAsFinished)
            : null;
        // Records compare by value, and two nulls are equal, so a call that changes nothing
        // reports success without a save.
        if (Find(pageId) == restored)
        {
            readyCallback?.Invoke(true);
            return;
        }

        Store(pageId, restored);
        PersistCompleteTutorialPagesData(CompletedData, readyCallback);
    }

    /// <summary>Takes over what was stored. From the first time on, pages can be shown.</summary>
    protected void Restore(IEnumerable<CompletedTutorialPagesDataRecord> records)
    {
        _records.Clear();
        _records.AddRange(records);
        if (IsReady)
        {
            return;
        }

        // Set before the event so that its handlers can already start pages. Later restores
        // replace the records without raising it again.
        IsReady = true;
        ReadyEvent?.Invoke(this);
    }

    protected abstract bool InstantiateCurrentPage(int pageCurrentCompleteValue);

    /// <summary>Stores what the player has reached and says whether that worked.</summary>
    protected abstract void PersistCompleteTutorialPagesData(CompletedTutorialPagesData data, Action<bool>? readyCallback);

    /// <summary>Ends the page that is open, and notes nothing of it.</summary>
    protected void DropCurrentPage()
    {
        if (CurrentPage is { } page)
        {
            EndCurrentPage(page);
        }
    }

    protected virtual void FinishPage(ITutorialPage page)
    {
        page.CompleteTutorialPageEvent -= OnCompletePage;
        page.TerminateTutorialPageEvent -= OnTerminatePageEvent;
    }

    private void OnCompletePage(int value)
    {
        var page = CurrentPage!;
        // On a page of 3 steps, a value of 2 is stored as unfinished, while 3 marks it finished
        // and ends it below.
        var reached = new CompletedTutorialPagesDataRecord(page.Id, value, value >= page.PageFinalCompleteValue);
        if (Find(page.Id) != reached)
        {
            Store(page.Id, reached);
            Persist();
        }

        if (reached.IsFinished)
        {
            EndCurrentPage(page);
        }
    }

    private void OnTerminatePageEvent(bool markAsFinished)
    {
        var page = CurrentPage!;
        var record = Find(page.Id);
        // A page that ends early without a record gets one even if it isn't finished. An existing
        // record changes only when the page is to count as finished, and it keeps its completed
        // value; a finished page never becomes unfinished here.
        if (record is null || markAsFinished)
        {
            record ??= new CompletedTutorialPagesDataRecord(page.Id);
            Store(page.Id, record with { IsFinished = record.IsFinished || markAsFinished });
            Persist();
        }

        EndCurrentPage(page);
    }

    private void EndCurrentPage(ITutorialPage page)
    {
        // FinishPage comes first, while CurrentPage is still set. CurrentPage is cleared before
        // listeners hear of the end, so one that starts the next page from the event doesn't run
        // into the unfinished-page branch.
        FinishPage(page);
        CurrentPage = null;
        SetActive(false);
    }

    private void SetActive(bool isActive)
    {
        if (TutorialIsActive == isActive)
        {
            return;
        }

        TutorialIsActive = isActive;
        TutorialIsActiveChangeEvent?.Invoke(this, isActive);
    }

    /// <summary>
    /// Used where no caller waits for the result, so a failed save is only logged and the records
    /// in memory stay as they are.
    /// </summary>
    private void Persist() =>
        PersistCompleteTutorialPagesData(CompletedData, isStored =>
        {
            if (!isStored)
            {
                log.Error("Failed to persist TutorialManager data.");
            }
        });

    // Asked for each lesson several times a second, hence without a closure.
    private CompletedTutorialPagesDataRecord? Find(string pageId)
    {
        foreach (var record in _records)
        {
            if (record.PageId == pageId)
            {
                return record;
            }
        }

        return null;
    }

    private void Store(string pageId, CompletedTutorialPagesDataRecord? record)
    {
        // A replaced record keeps its place in the list, a new one goes to the end, and null just
        // removes the old one.
        int place = _records.FindIndex(other => other.PageId == pageId);
        if (place >= 0)
        {
            _records.RemoveAt(place);
        }

        if (record is not null)
        {
            _records.Insert(place >= 0 ? place : _records.Count, record);
        }
    }

    private void ThrowIfNotReady()
    {
        if (!IsReady)
        {
            throw new InvalidOperationException("TutorialManager must be initialized.");
        }
    }
}
