namespace HoardQuest.Game.Tutorials;

/// <summary>A part of a page that has several: it runs until it says, once, that it is complete.</summary>
public abstract class TutorialPageChapterBase : IDisposable
{
    private bool _isCompleted;

    public event Action<TutorialPageChapterBase, string>? ChapterCompleteEvent;

    public abstract string ChapterId { get; }

    public abstract void Dispose();

    protected void CompleteChapter()
    {
        if (_isCompleted)
        {
            return;
        }

        _isCompleted = true;
        ChapterCompleteEvent?.Invoke(this, ChapterId);
    }
}
