namespace HoardQuest.Engine.Desktop;

/// <summary>Remembers the messages in place of showing them.</summary>
/// <param name="areShown">Whether the game is to believe that they are shown.</param>
public sealed class MemoryMessages(bool areShown) : IDesktopMessages
{
    private readonly List<string> _shown = [];
    private TaskCompletionSource<bool> _last = new();

    public IReadOnlyList<string> Shown => _shown;

    public Task<bool> Open() => Task.FromResult(areShown);

    public Task<bool> Show(string title, string text)
    {
        _shown.Add(text);
        _last = new TaskCompletionSource<bool>();
        return _last.Task;
    }

    /// <summary>Presses the message that was shown last.</summary>
    public void Press() => _last.SetResult(true);
}
