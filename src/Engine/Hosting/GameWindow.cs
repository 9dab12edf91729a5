using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.Json;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Sound;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Hosting;

/// <summary>The game in a window of the desktop.</summary>
public sealed class GameWindow : Game, IFrameRate, IQuit
{
    // Shown when the game can't start: its own texts have not been read by then.
    private static readonly (string English, string Russian) NoGraphics = (
        """
        The game needs a desktop and a graphics driver with OpenGL 3.
        Please install or update the driver of your graphics card;
        on Linux the package libgl1 may be missing.
        """,
        """
        Игре нужны рабочий стол и драйвер видеокарты с OpenGL 3.
        Установи или обнови драйвер видеокарты;
        в Linux может не хватать пакета libgl1.
        """);

    private const double FramesWithoutFocus = 30;
    private const double FramesWhileMinimised = 10;

    private readonly GraphicsDeviceManager _graphics;
    private readonly Action<GameSystems> _start;
    private readonly string _dataFolder;
    private readonly Task<ArtFolder> _art;
    private GameSystems _systems = null!;
    private Canvas _canvas = null!;
    private WideWindow _picture = null!;
    private FramePacer _pacer = null!;
    private MouseClicks _clicks = null!;
    private Keystrokes _keystrokes = null!;
    private WindowEvents _windowEvents = null!;
    private IDesktopMessages _messages = null!;
    private int _picturesPerFrame = 1;
    private bool _isOpen;
    private bool _isSized;
    private bool _isShown;

    /// <param name="title">What stands above the window.</param>
    /// <param name="dataFolder">Where the game keeps what it must remember.</param>
    /// <param name="start">Fills the stage, once there is a window to draw in.</param>
    /// <param name="firstAtlases">The atlases with the pictures that the game shows first.</param>
    public GameWindow(string title, string dataFolder, Action<GameSystems> start, params string[] firstAtlases)
    {
        NativeHeap.Share();
        XErrors.Survive();

        // Otherwise KDE switches off the effects of the whole desktop while the game is open.
        Sdl.SetHint("SDL_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR", "0");

        // Desktops tell by this name who keeps the screen on. SDL already does, under a name of its own.
        Sdl.SetHint("SDL_APP_NAME", title);
        Sdl.EnableScreenSaver();
        (_dataFolder, _start) = (dataFolder, start);
        _graphics = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            HardwareModeSwitch = false,
            SynchronizeWithVerticalRetrace = true,
        };
        FitToScreen();

        // Opening a window takes its time, which other threads can use.
        float pixelsPerUnit = _graphics.PreferredBackBufferHeight / Stage.Height;
        _art = Task.Run(() => ArtFolder.Read(ContentFolder, pixelsPerUnit, firstAtlases));
        Window.Title = title;
        Window.AllowUserResizing = true;
        IsMouseVisible = true;

        // MonoGame would slow down without the focus, and steps of its own would only get in the way of the loop's.
        InactiveSleepTime = TimeSpan.Zero;
        IsFixedTimeStep = false;
    }

    private static string ContentFolder => Path.Combine(AppContext.BaseDirectory, "content");

    int IFrameRate.Target
    {
        get => (int)_pacer.Rate;
        set => _pacer.Rate = value;
    }

    // Without a desktop SDL draws where nobody sees it, which is only right for somebody who has asked for that.
    private static bool HasDesktop =>
        Marshal.PtrToStringUTF8(Sdl.GetCurrentVideoDriver()) != "offscreen"
        || Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") == "offscreen";

    /// <summary>Shows the game until it is closed. If it can't start, tells the player why and returns false.</summary>
    public bool TryRun()
    {
        try
        {
            if (HasDesktop)
            {
                Run();
                return true;
            }
        }
        catch (NoSuitableGraphicsDeviceException) when (_systems is null)
        {
            // The exception's own message is meant for programmers.
        }
        catch (Exception problem)
            when (!_isOpen && problem is (IOException or InvalidDataException or JsonException
                or InvalidOperationException or AggregateException or TypeLoadException or MissingMemberException))
        {
            Notice.ShowDamage(Window.Title, problem);
            return false;
        }

        Notice.Show(Window.Title, NoGraphics.English, NoGraphics.Russian);
        return false;
    }

    void IQuit.Quit() => Exit();

    protected override void Initialize()
    {
        _clicks = new MouseClicks();
        _keystrokes = new Keystrokes();
        _windowEvents = new WindowEvents(Window.Handle);
        _messages = FindMessages();
        _systems = new GameSystems(new Surroundings
        {
            ContentFolder = ContentFolder,
            Art = _art.GetAwaiter().GetResult(),
            DataFolder = _dataFolder,
            Languages = PreferredLanguages.Read(),
            Now = TimeProvider.System.GetUtcNow(),
            Device = GraphicsDevice,
            Speakers = log => Speakers.Open(Path.Combine(ContentFolder, "sounds"), log.Warning),
            WindowEvents = _windowEvents,
            Screen = new Screen(),
            Clipboard = new Clipboard(),
            WebPages = new WebPages(),
            Messages = _messages,
            FrameRate = this,
            Quit = this,
        });
        _pacer = new FramePacer(_systems.Loop.MainThread, TimeProvider.System);
        _canvas = new Canvas(GraphicsDevice, _systems.Pictures);
        _picture = new WideWindow(GraphicsDevice);
        _start(_systems);
        base.Initialize();
    }

    protected override void Update(GameTime gameTime)
    {
        // MonoGame steps once before there is anything to see, and code that waits for the first picture would begin too early.
        if (!_isOpen)
        {
            _isOpen = true;
            return;
        }

        FollowScreen();
        ReadMouse();
        ReadKeyboard();
        _systems.Loop.Step(_pacer.Begin());
        if (_windowEvents.IsMinimised)
        {
            // Nothing is drawn, but the game still gets what its server sends, and is back at once.
            SuppressDraw();
            _pacer.Limit = FramesWhileMinimised;
            _pacer.WaitForNext();
        }
        else
        {
            _pacer.Limit = IsActive ? double.PositiveInfinity : FramesWithoutFocus;
        }
    }

    protected override void Draw(GameTime gameTime)
    {
        // The first frame that is shown is still cut to the size that MonoGame's window began with, so it is a black one.
        if (!_isSized)
        {
            _isSized = true;
            GraphicsDevice.Clear(Color.Black);
            GraphicsDevice.Present();
        }

        _picture.Draw(_canvas, _systems.Stage);
        _pacer.Computed();
        if (!_isShown && !_systems.Pictures.IsLoading)
        {
            NoteStart();
        }
    }

    protected override void EndDraw()
    {
        base.EndDraw();
        _pacer.WaitForNext();
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing && _systems is not null)
        {
            _systems.Dispose();
            _canvas.Dispose();
            _picture.Dispose();
            _clicks.Dispose();
            _keystrokes.Dispose();
            _windowEvents.Dispose();
            (_messages as IDisposable)?.Dispose();
        }

        // The process is about to end anyway. If it never did, it would keep the player out of their own game.
        if (OutputDevice.TryStop())
        {
            base.Dispose(disposing);
        }
    }

    private void NoteStart()
    {
        _isShown = true;
        using var process = Process.GetCurrentProcess();
        double passed = (TimeProvider.System.GetLocalNow().DateTime - process.StartTime).TotalMilliseconds;
        _systems.Log.Info($"[GameWindow]: The first picture is there after {passed:0} ms.");
    }

    private IDesktopMessages FindMessages() =>
        OperatingSystem.IsLinux() ? new LinuxMessages(Path.Combine(ContentFolder, "icon.png"))
        : OperatingSystem.IsWindows() ? new WindowsMessages(Window.Handle)
        : new MemoryMessages(areShown: false);

    // MonoGame opens the window on the first screen, on Linux on the one where the pointer is.
    private static int ScreenOfWindow()
    {
        _ = Sdl.GetGlobalMouseState(out int x, out int y);
        return OperatingSystem.IsLinux() ? Math.Max(0, Sdl.GetPointDisplayIndex(new Point(x, y))) : 0;
    }

    private void FitToScreen()
    {
        // A taskbar would cover the lower edge. Not every desktop knows how much it leaves free.
        bool isKnown = Sdl.GetDisplayUsableBounds(ScreenOfWindow(), out var free) == 0 && free.Height > 0;
        int room = isKnown ? free.Height : GraphicsAdapter.DefaultAdapter.CurrentDisplayMode.Height;
        int height = Math.Min((int)Stage.Height, room * 9 / 10);
        _graphics.PreferredBackBufferHeight = height;
        _graphics.PreferredBackBufferWidth = (int)(height * Stage.Width / Stage.Height);
    }

    // The window may be moved to another screen at any time.
    private void FollowScreen()
    {
        _pacer.ScreenRate = Sdl.GetCurrentDisplayMode(Sdl.GetWindowDisplayIndex(Window.Handle), out var mode) == 0 ? mode.RefreshRate : 0;
        if (_pacer.PicturesPerFrame != _picturesPerFrame)
        {
            _picturesPerFrame = _pacer.PicturesPerFrame;
            _ = Sdl.SetSwapInterval(_picturesPerFrame);
        }
    }

    private void ReadMouse()
    {
        while (_clicks.TryTake(out var click))
        {
            var place = ToUnits(click.X, click.Y);
            if (click.IsDown)
            {
                _systems.Stage.Touches.Press(place, click.Button);
            }
            else
            {
                _systems.Stage.Touches.Release(place, click.Button);
            }
        }

        var (x, y) = _clicks.Position;
        _systems.Stage.Touches.Move(ToUnits(x, y));
        _systems.Stage.Touches.Turn(_clicks.TakeWheel());
    }

    private void ReadKeyboard()
    {
        while (_keystrokes.TryTake(out var stroke))
        {
            _systems.Stage.Keyboard.Add(stroke);
        }
    }

    private Vector2 ToUnits(int x, int y) => Letterbox.ToUnits(new Vector2(x, y), Window.ClientBounds.Width, Window.ClientBounds.Height);
}
