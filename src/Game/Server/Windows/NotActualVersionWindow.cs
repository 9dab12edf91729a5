using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;

namespace HoardQuest.Game.Server.Windows;

/// <summary>The server wants a newer game. The window stays, and its button leads to the page that has it, if there is one.</summary>
public sealed class NotActualVersionWindow : BlockingWindow<NotActualVersionWindow>
{
    public const string ID = nameof(NotActualVersionWindow);

    [Inject] private readonly IWebPages _webPages = null!;
    [Inject] private readonly ProjectBuildSettings _build = null!;
    [Inject] private readonly Log _log = null!;

    public NotActualVersionWindow()
        : base(32000, Pictures.OverlayUpdate, Texts.ErrorVersionTitle, Texts.ErrorVersionText)
    {
    }

    protected override void Created()
    {
        base.Created();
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
