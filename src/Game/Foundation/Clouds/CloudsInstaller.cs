using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Foundation.Clouds;

/// <summary>The clouds outlive every scene: a visit may end in another one than it began in.</summary>
public static class CloudsInstaller
{
    public static void Install(Container container)
    {
        container.Bind<ICloudsOverlayController>()
            .FromFactory(static from => from.Resolve<Stage>().Permanent.Add(new CloudsOverlayController()));
        container.Bind<IFocusCloudsOverlayController>()
            .FromFactory(static from => from.Resolve<Stage>().Permanent.Add(new FocusCloudsOverlayController()));
    }
}
