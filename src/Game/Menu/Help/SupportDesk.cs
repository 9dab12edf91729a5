using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.Menu.Help;

/// <summary>Where players write to the makers: a page that the build names. A "{uid}" in its address becomes the player's id.</summary>
public sealed class SupportDesk(ProjectBuildSettings build, IRESTService restService, IWebPages webPages, Log log)
{
    private const string Writer = "{uid}";

    public bool IsThere => build.SupportPage.Length > 0;

    public void Open()
    {
        string page = build.SupportPage
            .Replace(Writer, Uri.EscapeDataString(restService.UserId.CurrentValue ?? ""), StringComparison.Ordinal);
        if (!webPages.Open(page))
        {
            log.Warning("[SupportDesk]: No browser opened the support page.");
        }
    }
}
