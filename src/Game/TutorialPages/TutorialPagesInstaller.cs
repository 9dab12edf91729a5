using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.TutorialPages;

/// <summary>Lets the game explain itself.</summary>
public static class TutorialPagesInstaller
{
    public static void Install(Container container) => container.Resolve<Stage>().Permanent.Add(new TutorialGuide());
}
