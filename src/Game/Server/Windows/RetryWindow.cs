using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Server.Windows;

/// <summary>Tells of a failure that a second try may mend.</summary>
public interface IRetryWindow : IWindow
{
    /// <summary>True if the player wants the second try, false if the window was removed without an answer.</summary>
    Task<bool> Answer { get; }

    /// <summary>
    /// Answers that the player wants the second try. Code that awaits the answer goes on at once, even if the window is still opening.
    /// </summary>
    void TryAgain();
}

/// <inheritdoc cref="IRetryWindow"/>
public abstract class RetryWindow<T> : BlockingWindow<T>, IRetryWindow
{
    private readonly TaskCompletionSource<bool> _answer = new();

    protected RetryWindow(int order, PictureId art, TextKey title, TextKey text, TextKey caption)
        : base(order, art, title, text) => AddButton(caption, TryAgain);

    public Task<bool> Answer => _answer.Task;

    public void TryAgain()
    {
        // A double click is one press.
        if (_answer.TrySetResult(true))
        {
            Close();
        }
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        _answer.TrySetResult(false);
    }
}
