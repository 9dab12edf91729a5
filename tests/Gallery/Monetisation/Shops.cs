using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Monetisation.Store;

namespace HoardQuest.Gallery.Monetisation;

/// <summary>The shop as it opens when coins run out.</summary>
public class Shop(TypeProduct group) : ShopScene
{
    public Shop()
        : this(TypeProduct.Gold)
    {
    }

    protected override void Open() => Windows.Show(new NewShopWindow(group));
}

/// <summary>The same, when energy runs out.</summary>
public sealed class ShopEnergy() : Shop(TypeProduct.Energy);

/// <summary>The same, when the pets are hungry.</summary>
public sealed class ShopPets() : Shop(TypeProduct.Pet);

/// <summary>The shop's last shelf. One chest is too expensive.</summary>
public sealed class ShopChests() : Shop(TypeProduct.Chest);

/// <summary>The till asks before anything is bought, while the game waits for its answer.</summary>
public class ShopTill : ShopScene
{
    protected override void Open()
    {
        Windows.Show(new NewShopWindow(TypeProduct.Gold));
        Ask(new ProductInfo("gold_4", 60_000_000), "19.99");
    }

    protected void Ask(ProductInfo product, string price)
    {
        Container.Resolve<LoaderScreenManager>().Lock(ScreenType.WaitLoader);
        Container.Resolve<Stage>().Permanent.Add(new Till(product, price.Replace('.', Container.Resolve<ITextTable>().DecimalSign)));
    }
}

/// <summary>The same, for a pack with a long name.</summary>
public sealed class ShopTillPack : ShopTill
{
    protected override void Open() => Ask(new ProductInfo("gamer_sale_pack2"), "9.99");
}
