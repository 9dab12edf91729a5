using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>What the player has, along the top of the shop, and the way out.</summary>
public sealed class ShopPlate : Node
{
    /// <param name="second">What is counted beside the coins.</param>
    /// <param name="close">Called when the player wants to leave.</param>
    /// <param name="onItsWay">How much of a thing the player already has, but hasn't seen arrive yet.</param>
    public ShopPlate(ResourceType second, Action close, Func<ResourceType, long>? onItsWay = null)
    {
        Place = (0, 0, Stage.Width, 150);
        TakesTouch = true;
        Coins = new GoodsCounter(ResourceType.Coins, 434, onItsWay?.Invoke(ResourceType.Coins) ?? 0) { Anchor = Anchor.TopLeft };
        Second = new GoodsCounter(second, 334, onItsWay?.Invoke(second) ?? 0) { Anchor = Anchor.TopLeft };
        (Coins.Place, Second.Place) = ((20, 19, 434, 92), (482, 19, 334, 92));
        SecondType = second;
        Children =
        [
            new Picture(Pictures.HudPlate) { Anchor = Anchor.Stretch },
            Coins,
            Second,
            new Button(Buttons.Close) { Place = (930, 13, 124, 124), Pressed = close },
        ];
    }

    public GoodsCounter Coins { get; }

    public GoodsCounter Second { get; }

    public ResourceType SecondType { get; }

    /// <summary>Lets the numbers wait for what flies to them.</summary>
    public bool IsWaiting
    {
        set => (Coins.IsWaiting, Second.IsWaiting) = (value, value);
    }

    /// <summary>The counter of these goods, if they have one here.</summary>
    public GoodsCounter? CounterOf(ResourceType type) => type == ResourceType.Coins ? Coins : type == SecondType ? Second : null;
}
