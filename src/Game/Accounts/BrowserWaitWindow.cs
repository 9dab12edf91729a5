using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Accounts;

/// <summary>Waits for what the player does in his browser. If nothing has opened there, he can ask for it again, or go back.</summary>
public sealed class BrowserWaitWindow : WaitWindow<BrowserWaitWindow>
{
    /// <param name="isAsked">Whether a browser has opened.</param>
    /// <param name="askAgain">Opens the page once more.</param>
    public BrowserWaitWindow(bool isAsked, Action askAgain)
    {
        // The title may be up still.
        Order = LoaderScreenManager.UsualOrder + 1;
        Content.Children =
        [
            isAsked
                ? new FramedView(Pictures.ViewDusk, new Spinner(Pictures.OverlaySpinner) { Size = new Vector2(180), X = 190 })
                {
                    Children = [new Picture(Pictures.GuideHappy) { Size = new Vector2(380), Position = new Vector2(-180, 47) }],
                }
                : FramedView.OfGuide(Pictures.GuideWorry),
            Message(isAsked ? Texts.AccountBrowserText : Texts.AccountBrowserMissingText),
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
