using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Tutorials;

/// <summary>Binds what runs the pages of the tutorial.</summary>
public static class TutorialsInstaller
{
    public static void Install(Container container)
    {
        container.Bind<TutorialSettings>().FromInstance(new TutorialSettings());
        container.Bind<TutorialBlocker>().ToSelf();
        container.Bind<ITutorialManager>().To<TutorialManager>();
    }
}
