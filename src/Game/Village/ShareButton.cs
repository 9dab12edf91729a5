using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Startup;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village;

/// <summary>Opens the page where the player tells friends about the game. It is hidden until somebody may share.</summary>
public sealed class ShareButton : Button
{
    [Inject] private readonly IWebPages _webPages = null!;
    [Inject] private readonly ProjectBuildSettings _settings = null!;

    public ShareButton()
        : base(Buttons.Blue with { Unit = 0.9f }, Texts.CommonShare)
    {
        (Size, Enabled) = (new Vector2(310, 116), false);
        Clicked += Share;
    }

    private void Share() => _webPages.Open("https://www.facebook.com/sharer/sharer.php?u=" + Uri.EscapeDataString(_settings.WebPage));
}
