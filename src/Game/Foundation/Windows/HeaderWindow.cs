using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>What an event or an offer is recognised by.</summary>
/// <param name="Header">The picture at the head of its windows.</param>
/// <param name="Light">The colour of the rays behind them.</param>
/// <param name="Deep">The colour of the glow round the rays.</param>
public sealed record HeaderTheme(PictureId Header, Color Light, Color Deep);

/// <summary>
/// The look of events and offers: a picture at the head of the panel, and light of its own colour behind. Things are placed on the panel,
/// whose upper edge lies at 700.
/// </summary>
public abstract class HeaderWindow<T> : PanelWindow<T>
{
    private const float GlowAlpha = 0.65f;
    private const float RaysAlpha = 0.4f;

    protected HeaderWindow(
        HeaderTheme theme,
        TextKey title,
        float height,
        PictureId? panel = null,
        PictureId? heading = null,
        bool canClose = true,
        bool isWide = false)
        : base(height, canClose: false, panel: panel ?? Pictures.WindowLetter)
    {
        Panel.Place = (60, 700, PanelWidth, height);
        Backdrop.Children =
        [
            new Picture(Pictures.OfferRays) { Place = (-660, -660, 2400, 2400), Color = theme.Deep, Alpha = GlowAlpha },
            new Picture(Pictures.OfferRays) { Place = (-260, -260, 1600, 1600), Color = theme.Light, Alpha = RaysAlpha, Light = 1 },
        ];
        Panel.Children =
        [
            new Picture(theme.Header) { Place = (-30, -370, 1020, 531) },
            new Picture(heading ?? Pictures.WindowSign)
            {
                Place = isWide ? (0, -470, PanelWidth, 186) : (70, -470, 820, 186), Unit = 1.094f,
            },
            new Label(title) { Font = Fonts.Title, FontSize = 68, Place = isWide ? (180, -442, 600, 100) : (240, -442, 480, 100) },
        ];
        if (canClose)
        {
            Panel.Add(new Button(Buttons.Close)
            {
                Place = isWide ? (880, -508, 124, 124) : (868, -408, 124, 124), Pressed = OnCloseClick,
            });
        }
    }
}
