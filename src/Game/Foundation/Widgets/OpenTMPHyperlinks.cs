/*
 * Passes the address of a clicked link to the web page service, which decides whether it opens.
 * Clicks on the label are also logged with their window and local positions.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>A text whose links open in the player's browser. Only web pages do.</summary>
public class OpenTMPHyperlinks : Label
{
    [Inject] private readonly IWebPages _webPages = null!;
    [Inject] private readonly Log _log = null!;

    public OpenTMPHyperlinks(TextKey key, params object?[] parameters)
        : base(key, parameters) => LinkClicked += Open;

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick)
        {
            _log.Info($"Click at POS: {touch.Position}  World POS: {FromWindow(touch.Position)}");
        }

        // Runs for clicks and other touches alike, so the logging above withholds nothing from the
        // label.
        base.Touched(touch);
    }

    private void Open(string address)
    {
        // A refused address ends here: it is only logged, and the player sees no message.
        if (!_webPages.Open(address))
        {
            _log.Warning($"[{nameof(OpenTMPHyperlinks)}]: This is no web page to open: {address}");
        }
    }
}
