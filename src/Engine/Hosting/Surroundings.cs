using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Sound;
using HoardQuest.Engine.Storage;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Hosting;

/// <summary>What a running game finds around it. Imaginary ones stand in for a window, clipboard or browser that isn't set.</summary>
public sealed record Surroundings
{
    /// <summary>The folder with the built pictures, sounds, texts and fonts.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The pictures, if somebody has read them already.</summary>
    public ArtFolder? Art { get; init; }

    /// <summary>Where the game keeps what it must remember; if null, all is forgotten when the game ends.</summary>
    public string? DataFolder { get; init; }

    /// <summary>Codes of the languages that the player reads, the preferred one first.</summary>
    public IReadOnlyList<string> Languages { get; init; } = [];

    public DateTimeOffset Now { get; init; } = new(2030, 1, 1, 12, 0, 0, TimeSpan.Zero);

    public GraphicsDevice? Device { get; init; }

    public Func<Log, ISpeakers>? Speakers { get; init; }

    public IWindowEvents WindowEvents { get; init; } = new ImaginaryWindow();

    public IScreen Screen { get; init; } = new ImaginaryScreen();

    public IClipboard Clipboard { get; init; } = new MemoryClipboard();

    public IWebPages WebPages { get; init; } = new MemoryWebPages();

    public IDesktopMessages Messages { get; init; } = new MemoryMessages(areShown: false);

    public IFrameRate FrameRate { get; init; } = new FrameRate();

    public IQuit Quit { get; init; } = new QuitWish();
}
