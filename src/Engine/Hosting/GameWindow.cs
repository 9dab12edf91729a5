using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Hosting;

/// <summary>The game in a window of the desktop.</summary>
public sealed class GameWindow : Game
{
    private readonly GraphicsDeviceManager _graphics;
    private readonly Func<GraphicsDevice, GameSystems> _start;
    private GameSystems? _systems;
    private Canvas? _canvas;
    private FramePacer? _pacer;

    public GameWindow(string title, Func<GraphicsDevice, GameSystems> start)
    {
        _start = start;
        _graphics = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            HardwareModeSwitch = false,
            SynchronizeWithVerticalRetrace = true,
        };
        Window.Title = title;
        Window.AllowUserResizing = true;
        IsMouseVisible = true;
        IsFixedTimeStep = false;
        InactiveSleepTime = TimeSpan.Zero;
    }

    protected override void Initialize()
    {
        var screen = GraphicsAdapter.DefaultAdapter.CurrentDisplayMode;
        int height = Math.Min((int)Stage.Height, screen.Height * 9 / 10);
        _graphics.PreferredBackBufferHeight = height;
        _graphics.PreferredBackBufferWidth = (int)(height * Stage.Width / Stage.Height);
        _graphics.ApplyChanges();
        _systems = _start(GraphicsDevice);
        _canvas = new Canvas(GraphicsDevice, _systems.Pictures);
        _pacer = new FramePacer(_systems.Loop.MainThread);
        base.Initialize();
    }

    protected override void Update(GameTime gameTime) => _systems!.Loop.Step(_pacer!.Begin());

    protected override void Draw(GameTime gameTime)
    {
        _canvas!.Draw(_systems!.Stage);
        _pacer!.Computed();
    }

    protected override void EndDraw()
    {
        base.EndDraw();
        _pacer!.WaitForNext();
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
        {
            _canvas?.Dispose();
            _systems?.Dispose();
        }

        base.Dispose(disposing);
    }
}
