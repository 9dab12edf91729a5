using HoardQuest.Game.Foundation.Startup;

namespace HoardQuest.Game.Tutorials;

public delegate void TutorialIsActiveHandler(ITutorialManager manager, bool tutorialIsActive);

/// <summary>Runs one page of the tutorial at a time and remembers how far the player has come on each.</summary>
public interface ITutorialManager : IGameService
{
    /// <summary>A page has begun or ended.</summary>
    event TutorialIsActiveHandler? TutorialIsActiveChangeEvent;

    bool TutorialIsActive { get; }

    string? CurrentPageId { get; }

    /// <summary>Starts a page where the player left it; false if it is finished or can't be shown.</summary>
    bool SetCurrentPage(ITutorialPage page);

    bool IsPageFinished(string pageId);

    /// <summary>Whether the player has come to this step of the page, or is done with the page.</summary>
    bool IsPageCompleteUntil(string pageId, int pageCompleteValue);

    /// <summary>Sets how far the player has come on a page; 0 lets the page begin anew. A running page goes on as before.</summary>
    void RestoreTutorialPage(string pageId, int pageCurrentCompleteValue, bool markAsFinished, Action<bool>? readyCallback = null);
}
