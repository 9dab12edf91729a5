/*
 * Sets a still picture of the slot machine as the backdrop and opens windows over it. Build
 * installs the texts, lays the pictures, creates the window manager and only then calls the
 * abstract Open, so a subclass can use Windows from there on but not earlier.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Gallery.Foundation;

/// <summary>A window over something like the slot machine.</summary>
public abstract class WindowScene : Exhibit
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected WindowManager Windows { get; private set; } = null!;

    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);
        systems.Stage.Permanent.Children =
        [
            new Picture(Pictures.SlotBackground) { Anchor = Anchor.Stretch },
            new Picture(Pictures.SlotFrame) { Place = (0, 330, 1080, 960) },
            new Picture(Pictures.HudPlate) { Place = (0, 0, 1080, 150) },
        ];
        Windows = systems.Container.Create<WindowManager>();
        Open(systems);
    }

    protected abstract void Open(GameSystems systems);

    /// <summary>Opens one of the windows that the game opens by their id.</summary>
    protected T Open<T>(params object?[] args)
        where T : Node, IWindow, new()
    {
        // ShowWindow finds the window by its type's name, so the type has to be registered first.
        Windows.RegisterWindow<T>();
        return (T)Windows.ShowWindow(typeof(T).Name, args)!;
    }
}
