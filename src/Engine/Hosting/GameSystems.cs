/*
 * Builds the engine's services for one game, ties them to the window's events and binds them in a
 * container for injection. The constructor goes by dependency: the loop comes first, then the log,
 * then what reports to it, and the bindings last. After that the loop drives the per-frame work
 * through ReadInput, and Dispose takes things down, the stage first and the log last.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Sound;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Typing;

namespace HoardQuest.Engine.Hosting;

/// <summary>The parts of the engine that one running game has, with a window or without one. All are bound in its container.</summary>
public sealed class GameSystems : IFrameTask, IDisposable
{
    private readonly ISpeakers _speakers;
    private readonly IWindowEvents _windowEvents;
    private readonly IScreen _screen;

    public GameSystems(Surroundings around)
    {
        (ContentFolder, DataFolder, Languages) = (around.ContentFolder, around.DataFolder, around.Languages);
        Loop = new GameLoop(around.Now);
        // Without a data folder the log runs on the loop's own real time instead of the system
        // clock.
        Log = new Log(around.DataFolder is null ? Loop.RealTime : TimeProvider.System, around.DataFolder);
        Loop.Failed += problem => Log.Error(problem, "[GameLoop]: Unexpected error.");
        Preferences = around.DataFolder is null ? new Preferences() : new Preferences(around.DataFolder, Loop, Log);
        // GameWindow has read the art on another thread by now; without that it is read here.
        Pictures = new PictureStore(around.Art ?? ArtFolder.Read(around.ContentFolder), around.Device, Log.Warning);
        Fonts = new FontStore(around.ContentFolder, around.Device);
        // The speakers come from a function because they need the log, which exists only from here
        // on.
        _speakers = around.Speakers?.Invoke(Log) ?? Speakers.Silent(Path.Combine(around.ContentFolder, "sounds"), Log.Warning);
        (_windowEvents, _screen) = (around.WindowEvents, around.Screen);
        _windowEvents.Minimised += () =>
        {
            // GameWindow keeps stepping the loop while minimised, so the pause has to be set here
            // and lifted on return.
            Loop.IsPaused = true;
            _speakers.Pause();
        };
        _windowEvents.Restored += () =>
        {
            Loop.IsPaused = false;
            _speakers.Resume();
        };
        // The stage gets the container while it is still empty. Bind fills the same one at the
        // end, before GameWindow lets the game put anything on the stage.
        Stage = new Stage(Container);
        _windowEvents.FocusLost += Stage.Touches.LetGo;
        Loop.Add(this);
        Loop.Add(Stage);
        Bind(around);
    }

    /// <inheritdoc cref="Surroundings.ContentFolder"/>
    public string ContentFolder { get; }

    /// <summary>Where the game keeps what it must remember; if null, all is forgotten when the game ends.</summary>
    public string? DataFolder { get; }

    /// <summary>Codes of the languages that the player reads, the preferred one first.</summary>
    public IReadOnlyList<string> Languages { get; }

    public GameLoop Loop { get; }

    public Container Container { get; } = new();

    public Stage Stage { get; }

    public Log Log { get; }

    public Preferences Preferences { get; }

    public PictureStore Pictures { get; }

    public FontStore Fonts { get; }

    public void Dispose()
    {
        // Preferences were given the loop and the log, and the pictures warn through the log, so
        // both outlast them.
        Stage.Close();
        Container.Dispose();
        Preferences.Dispose();
        Pictures.Dispose();
        Fonts.Dispose();
        Loop.Dispose();
        Log.Dispose();
    }

    void IFrameTask.ReadInput()
    {
        _windowEvents.Update();

        // A game that is left open behind other windows must not keep the computer from locking itself.
        _screen.StaysOn = _windowEvents.HasFocus;
        // Sound and pictures go by real time, not by the game's own.
        _speakers.Update(Loop.RealDelta);
        Pictures.Update(Loop.RealTime.Seconds);
    }

    private void Bind(Surroundings around)
    {
        Container.Bind<GameLoop>().FromInstance(Loop);
        Container.Bind<Stage>().FromInstance(Stage);
        // Touches and keyboard belong to the stage; binding them lets code ask for them without
        // going through it.
        Container.Bind<Touches>().FromInstance(Stage.Touches);
        Container.Bind<Keyboard>().FromInstance(Stage.Keyboard);
        Container.Bind<Log>().FromInstance(Log);
        Container.Bind<Preferences>().FromInstance(Preferences);
        Container.Bind<PictureStore>().FromInstance(Pictures);
        Container.Bind<FontStore>().FromInstance(Fonts);
        Container.Bind<ISpeakers>().FromInstance(_speakers);
        Container.Bind<IWindowEvents>().FromInstance(_windowEvents);
        Container.Bind<IClipboard>().FromInstance(around.Clipboard);
        Container.Bind<IWebPages>().FromInstance(around.WebPages);
        Container.Bind<IDesktopMessages>().FromInstance(around.Messages);
        Container.Bind<IFrameRate>().FromInstance(around.FrameRate);
        Container.Bind<IQuit>().FromInstance(around.Quit);
    }
}
