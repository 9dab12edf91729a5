using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Server.Windows;

/// <summary>Tells the player that the server is out of reach, and that the game has to be closed.</summary>
public sealed class RequestTimeoutWindow : BlockingWindow<RequestTimeoutWindow>
{
    public const string ID = nameof(RequestTimeoutWindow);

    [Inject] private readonly IQuit _quit = null!;

    public RequestTimeoutWindow()
        : base(32002, Pictures.OverlayAsleep, Texts.ErrorTimeoutTitle, Texts.ErrorTimeoutText) =>
        AddButton(Texts.ErrorTimeoutQuit, () => _quit.Quit());
}
