using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Server.Windows;

/// <summary>The server wants a newer game. The window stays, and its button leads to the page that has it, if there is one.</summary>
public sealed class NotActualVersionWindow : BlockingWindow<NotActualVersionWindow>
{
    public const string ID = nameof(NotActualVersionWindow);

    [Inject] private readonly IWebPages _webPages = null!;
    [Inject] private readonly ServerSettings _settings = null!;
    [Inject] private readonly Log _log = null!;

    public NotActualVersionWindow()
        : base(32000, Pictures.OverlayUpdate, Texts.ErrorVersionTitle, Texts.ErrorVersionText)
    {
    }

    protected override void Created()
    {
        base.Created();
        if (_settings.StorePage.Length > 0)
        {
            AddButton(Texts.ErrorVersionUpdate, OpenStore);
        }
    }

    private void OpenStore()
    {
        _log.Info("Quiting...");
        _webPages.Open(_settings.StorePage);
    }
}
