using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.TutorialPages;

/// <summary>Adds the guide that starts the pages of the tutorial.</summary>
public static class TutorialPagesInstaller
{
    public static void Install(Container container) => container.Resolve<Stage>().Permanent.Add(new TutorialGuide());
}
