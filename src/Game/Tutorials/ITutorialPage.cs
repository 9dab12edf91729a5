using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Tutorials;

/// <summary>A lesson of the tutorial. The screen that it explains makes it and hands it to the <see cref="ITutorialManager"/>.</summary>
public interface ITutorialPage
{
    /// <summary>The player has come to this step.</summary>
    event Action<int>? CompleteTutorialPageEvent;

    /// <summary>The page ends early; true if the player is done with it all the same.</summary>
    event Action<bool>? TerminateTutorialPageEvent;

    string Id { get; }

    /// <summary>The last step.</summary>
    int PageFinalCompleteValue { get; }

    /// <summary>Shows the page's view, from the step that the player had reached.</summary>
    /// <param name="pageContainer">Where the view belongs. What is in there goes when the page ends.</param>
    /// <param name="pageCurrentCompleteValue">The step reached so far.</param>
    /// <param name="callback">Takes the view, or null if there is none.</param>
    bool InstantiatePage(Node pageContainer, int pageCurrentCompleteValue, Action<Node?>? callback = null);
}
