using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Server.Windows;

/// <summary>
/// The server wants another version of the game, mostly a newer one.
/// The window stays, and its button leads to the page that has it, if there is one.
/// </summary>
public sealed class NotActualVersionWindow : BlockingWindow<NotActualVersionWindow>, ILastingWindow
{
    public const string ID = nameof(NotActualVersionWindow);

    [Inject] private readonly IWebPages _webPages = null!;
    [Inject] private readonly ProjectBuildSettings _build = null!;
    [Inject] private readonly Log _log = null!;
    [Inject(Optional = true)] private readonly IServerDataManager? _serverData;

    public NotActualVersionWindow()
        : base(32000, Pictures.OverlayUpdate, Texts.ErrorVersionTitle, Texts.ErrorVersionText)
    {
    }

    /// <summary>A spin may still lead the player away, and all windows close for that. This one doesn't.</summary>
    public override bool Close(bool immediately = false) => false;

    protected override void Created()
    {
        base.Created();
        if (_serverData?.LastData.CurrentValue?.clientVersion < _build.ClientVersion)
        {
            // The new game is out already, and the server has yet to be replaced.
            Say(Texts.ErrorEarlyText);
        }

        if (_build.StorePage.Length > 0)
        {
            AddButton(Texts.ErrorVersionUpdate, OpenStore);
        }
    }

    private void OpenStore()
    {
        _log.Info("Quiting...");
        _webPages.Open(_build.StorePage);
    }
}
