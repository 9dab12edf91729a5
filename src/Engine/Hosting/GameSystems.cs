using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Engine.Hosting;

/// <summary>The parts of the engine that one running game has, with a window or without one.</summary>
public sealed class GameSystems : IDisposable
{
    public GameSystems(DateTimeOffset now, PictureStore pictures)
    {
        Loop = new GameLoop(now);
        Pictures = pictures;
        Stage = new Stage(Container);
        Loop.Add(Stage);
        Container.Bind<GameLoop>().FromInstance(Loop);
        Container.Bind<Stage>().FromInstance(Stage);
        Container.Bind<PictureStore>().FromInstance(pictures);
    }

    public GameLoop Loop { get; }

    public Container Container { get; } = new();

    public Stage Stage { get; }

    public PictureStore Pictures { get; }

    public void Dispose()
    {
        Stage.Permanent.Destroy();
        Container.Dispose();
        Loop.Dispose();
    }
}
