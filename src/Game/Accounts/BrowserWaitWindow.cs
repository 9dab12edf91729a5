using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Accounts;

/// <summary>Waits for what the player does in his browser. If nothing has opened there, he can ask for it again, or go back.</summary>
public sealed class BrowserWaitWindow : WaitWindow<BrowserWaitWindow>
{
    /// <param name="text">Where he is asked, or that nobody can ask him.</param>
    /// <param name="askAgain">Opens the page once more.</param>
    public BrowserWaitWindow(TextKey text, Action askAgain)
    {
        // The title may be up still.
        Order = LoaderScreenManager.UsualOrder + 1;
        Content.Children =
        [
            new FramedView(Pictures.ViewDusk, new Spinner(Pictures.OverlaySpinner) { Size = new Vector2(180), X = 190 })
            {
                Children = [new Picture(Pictures.GuideHappy) { Size = new Vector2(380), Position = new Vector2(-180, 47) }],
            },
            Message(text),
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
