using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Accounts;

/// <summary>Shown while the player answers something in the browser. The player can open the page again, or cancel.</summary>
public sealed class BrowserWaitWindow : WaitWindow<BrowserWaitWindow>
{
    /// <param name="text">What the player is to do there.</param>
    /// <param name="isAsked">Whether a browser has opened.</param>
    /// <param name="askAgain">Opens the page once more.</param>
    public BrowserWaitWindow(TextKey text, bool isAsked, Action askAgain)
    {
        // The login screen may still be up.
        Order = LoaderScreenManager.UsualOrder + 1;
        Content.Children =
        [
            isAsked
                ? new FramedView(Pictures.ViewDusk, new ImageSpinnerController { Size = new Vector2(180), X = 190 })
                {
                    Children = [new Picture(Pictures.GuideHappy) { Size = new Vector2(380), Position = new Vector2(-180, 47) }],
                }
                : FramedView.OfGuide(Pictures.GuideWorry),
            Message(isAsked ? text : Texts.AccountBrowserMissingText),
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
