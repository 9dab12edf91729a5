/*
 * Builds a header panel with a text, a row for goods and one green button. The constructor lays
 * all this out with the row still empty. Created fills the row later from the injected service,
 * which isn't there yet while the constructor runs. A subclass supplies the texts and the heading
 * and decides in Press what the button does.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Rewards;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.GreatVillage;

/// <summary>What the windows of the promise and of the present share: a picture of a great village, and all that it brings.</summary>
public abstract class GreatVillageWindow<T> : HeaderWindow<T>
{
    private const float PanelHeight = 850;
    private const float GoodsWidth = 196;
    private const float GoodsHeight = 270;

    private static readonly HeaderTheme Theme =
        new(Pictures.EventGreatVillageHeader, new Color(0xC4, 0xF5, 0x66), new Color(0x1F, 0x7F, 0x4C));

    private readonly Row _goods = new() { Spacing = 14, Y = -50 };
    [Inject] private readonly GreatVillageGameEventService _greatVillage = null!;

    protected GreatVillageWindow(TextKey title, TextKey text, TextKey button, Engine.Drawing.PictureId heading, bool canClose)
        : base(Theme, title, PanelHeight, heading: heading, canClose: canClose)
    {
        // Press is only handed over here, not called, so a subclass's override first runs on a
        // click, after its own constructor is done.
        Panel.Children =
        [
            new Label(text) { Font = Fonts.Body, FontSize = 38, Wraps = true, Place = (70, 196, 820, 120) },
            _goods,
            Button = new Button(Buttons.Green.Large(), button) { Place = (260, 656, 440, 140), Pressed = Press },
        ];
    }

    protected Button Button { get; }

    protected override (float Scale, float Seconds) Exit => default;

    protected override void Created()
    {
        base.Created();
        // Goods with an amount of 0 are left out, so they take no room in the row.
        foreach (var item in _greatVillage.GetRewardResources().ToGoods().Where(static item => item.Amount != 0))
        {
            _goods.Add(new RewardItemView(item, GoodsWidth, GoodsHeight, GoodsPictures.Of(item)));
        }
    }

    protected abstract void Press();
}
