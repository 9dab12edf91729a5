using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Tutorials;

/// <summary>A page of the tutorial, which explains one thing. <see cref="ITutorialManager.SetCurrentPage"/> starts it.</summary>
public interface ITutorialPage
{
    /// <summary>Raised when the player has completed a step, with the number of steps completed so far.</summary>
    event Action<int>? CompleteTutorialPageEvent;

    /// <summary>Raised when the page ends early, with true if it counts as finished all the same.</summary>
    event Action<bool>? TerminateTutorialPageEvent;

    string Id { get; }

    /// <summary>How many steps the page has. It is finished once so many are completed.</summary>
    int PageFinalCompleteValue { get; }

    /// <summary>Shows the page's view and goes on from the step that the player has reached. False if the page can't be shown.</summary>
    /// <param name="pageContainer">The parent for the view. All its children are destroyed when the page ends.</param>
    /// <param name="pageCurrentCompleteValue">How many steps the player has completed.</param>
    /// <param name="callback">Called with the view, or with null if there is none.</param>
    bool InstantiatePage(Node pageContainer, int pageCurrentCompleteValue, Action<Node?>? callback = null);
}
