/*
 * Draws a chest as a button with a caption and opens the shop at its chests when it is clicked,
 * all wired up in the constructor.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Monetisation.Shop;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Stands on the shelf after the last album, and leads to the chests in the shop.</summary>
public sealed class ChestShopView : Node
{
    public ChestShopView(ShopEntrance shop)
    {
        Button chest = new(new ButtonStyle(Pictures.ResourceGoldenChest, Pictures.ResourceGoldenChest, Pictures.ResourceGoldenChest).Heard()) { Place = (12, 92, 240, 240) };
        chest.Clicked += () =>
        {
            // Refuse answers the click when Open returns false, so that a press which leads
            // nowhere isn't left without a reply.
            if (!shop.Open(TypeProduct.Chest))
            {
                chest.Refuse();
            }
        };
        Children = [chest, CollectionView.Plate(Pictures.CollectionsLabel, Fonts.Caption with { Color = Inks.Paper }, new Label(Texts.ShopChestsLabel))];
    }
}
