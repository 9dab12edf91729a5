using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Accounts;

/// <summary>Waits for what the player does in his browser. If nothing has opened there, he can ask for it again, or go back.</summary>
public sealed class BrowserWaitWindow : WaitWindow<BrowserWaitWindow>
{
    public BrowserWaitWindow(Action askAgain)
    {
        // The title may be up still.
        Order = LoaderScreenManager.UsualOrder + 1;
        Content.Children =
        [
            new Spinner(Pictures.OverlaySpinner) { Width = 180, Height = 180 },
            Message(Texts.AccountBrowserText),
            new ButtonRow
            {
                Children =
                [
                    new Button(Buttons.Red.Large(), Texts.AccountBrowserCancel) { Pressed = () => Close() },
                    new Button(Buttons.Blue.Large(), Texts.AccountBrowserAgain) { Pressed = askAgain },
                ],
            },
        ];
    }
}
