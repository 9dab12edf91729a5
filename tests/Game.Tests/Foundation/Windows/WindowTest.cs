/*
 * Gives window tests a headless game with a window manager on its stage; a test calls Open, acts
 * on the window, and reads Quit and Pages to see what was asked of the surroundings.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Windows;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Foundation.Windows;

/// <summary>A game for tests of windows, which records whether it was told to quit and which web pages it opened.</summary>
public abstract class WindowTest : IDisposable
{
    protected static readonly Vector2 BesideThePanel = new(540, 60);

    protected WindowTest()
    {
        // Quit and Pages are set already, because property initializers run before the body of the
        // constructor.
        Game = new HeadlessGame(new Surroundings { Quit = Quit, WebPages = Pages });
        Windows = new WindowManager(Game.Stage, Game.Systems.Log);
    }

    protected HeadlessGame Game { get; }

    protected WindowManager Windows { get; }

    protected QuitWish Quit { get; } = new();

    protected MemoryWebPages Pages { get; } = new();

    public void Dispose()
    {
        Game.Dispose();
        GC.SuppressFinalize(this);
    }

    protected T Open<T>(params object?[] args)
        where T : Node, IWindow, new()
    {
        // ShowWindow is given only the name of the type, so the type is registered first.
        Windows.RegisterWindow<T>();
        return (T)Windows.ShowWindow(typeof(T).Name, args)!;
    }
}
