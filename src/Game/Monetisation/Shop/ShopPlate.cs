using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>What the player has, along the top of the shop, and the way out.</summary>
public sealed class ShopPlate : Node
{
    /// <param name="close">Called when the player wants to leave.</param>
    public ShopPlate(Action close)
    {
        Place = (0, 0, Stage.Width, 150);
        TakesTouch = true;
        Children =
        [
            new Picture(Pictures.HudPlate) { Anchor = Anchor.Stretch },
            new GoodsCounter(ResourceType.Coins, 434) { Place = (20, 19, 434, 92) },
            new GoodsCounter(ResourceType.Energy, 334) { Place = (482, 19, 334, 92) },
            new Button(Buttons.Close) { Place = (930, 13, 124, 124), Pressed = close },
        ];
    }
}
