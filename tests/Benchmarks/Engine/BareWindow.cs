using System.Diagnostics;
using Microsoft.Xna.Framework;

namespace HoardQuest.Benchmarks.Engine;

/// <summary>The least that a window can do: it clears the screen once and tells how long that took since the process began.</summary>
internal sealed class BareWindow : Microsoft.Xna.Framework.Game
{
    public BareWindow() => _ = new GraphicsDeviceManager(this);

    protected override void Draw(GameTime gameTime)
    {
        GraphicsDevice.Clear(Color.CornflowerBlue);

        // The game measures its own start up to the same point, before the picture goes to the screen.
        using var process = Process.GetCurrentProcess();
        Console.WriteLine($"{(DateTime.Now - process.StartTime).TotalMilliseconds:0}");
        Exit();
    }
}
