using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Server.Windows;

/// <summary>The server is out of reach for good; all that is left is to close the game.</summary>
public sealed class RequestTimeoutWindow : BlockingWindow<RequestTimeoutWindow>
{
    public const string ID = nameof(RequestTimeoutWindow);

    [Inject] private readonly IQuit _quit = null!;

    public RequestTimeoutWindow()
        : base(32002, Pictures.OverlayAsleep, Texts.ErrorTimeoutTitle, Texts.ErrorTimeoutText) =>
        AddButton(Texts.ErrorTimeoutQuit, () => _quit.Quit());
}
