using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Overlay;

namespace HoardQuest.Gallery.Foundation;

/// <summary>Dims the screen while a single answer is awaited.</summary>
public sealed class OverlayWait : WindowScene
{
    protected override void Open(GameSystems systems) => systems.Stage.Permanent.Add(new WaitLoaderController()).Activate();
}

/// <summary>Covers a change of scenes that takes long.</summary>
public sealed class OverlayScene : WindowScene
{
    public override double At => 2;

    protected override void Open(GameSystems systems) => systems.Stage.Permanent.Add(new SceneLoaderController()).Activate();
}

/// <summary>Every line that there is to read while the game loads, each with the room that it has there.</summary>
public sealed class OverlayHints : Exhibit
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);
        systems.Container.Bind<Random>().FromInstance(new Random(1));
        systems.Stage.Permanent.Add(new ColorRect(Inks.Dim) { Anchor = Anchor.Stretch });
        for (int number = 1; number <= 8; number++)
        {
            LoaderHintScreen hint = new() { Place = (80, 200 * number, 920, 172) };
            systems.Stage.Permanent.Add(hint);
            hint.Say(new TextKey($"loader.hint.{number}"));
        }
    }
}
