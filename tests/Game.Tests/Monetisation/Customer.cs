using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Monetisation.Store;

namespace HoardQuest.Game.Tests.Monetisation;

/// <summary>What a player does in the shop.</summary>
internal static class Customer
{
    /// <summary>Goes to a shelf of the shop.</summary>
    public static void Open(this PlayedGame game, TypeProduct group)
    {
        game.Until(() => game.Container.Resolve<ShopEntrance>().Open(group), what: "the shop is open");
        game.WaitFor<NewShopWindow>();
        game.Run(1);
    }

    /// <summary>Pays at the till, or doesn't.</summary>
    public static void AnswerTill(this PlayedGame game, bool buys)
    {
        var till = game.WaitFor<Till>();
        game.Run(0.5);
        game.Click(till.FindAll<Button>().ElementAt(buys ? 1 : 0));
    }

    /// <summary>Buys a product and waits until it has arrived.</summary>
    public static Result Buy(this PlayedGame game, string product)
    {
        var purchase = game.Container.Resolve<IIAPController>().Buy(product, "store", InAppType.Undefined);
        game.AnswerTill(true);
        var result = game.Await(purchase);
        game.AwaitGoods();
        return result;
    }

    /// <summary>Waits until the window with the bought goods has come and gone.</summary>
    public static void AwaitGoods(this PlayedGame game)
    {
        game.WaitFor<PackReceivedWindow>();
        game.Until(() => game.See<PackReceivedWindow>() is null, what: "the goods have arrived");
    }
}
