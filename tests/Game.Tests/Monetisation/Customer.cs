using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Monetisation.Store;

namespace HoardQuest.Game.Tests.Monetisation;

/// <summary>What a player does in the shop.</summary>
internal static class Customer
{
    /// <summary>Goes to a shelf of the shop.</summary>
    public static void Open(this PlayedGame game, TypeProduct group)
    {
        game.Until(() => game.Container.Resolve<IIAPModel>().IsInit, what: "the store is open");
        game.Container.Resolve<ShopEntrance>().Open(group);
        game.WaitFor<NewShopWindow>();
        game.Run(1);
    }

    /// <summary>Presses on the dearest chest of the open shop.</summary>
    public static void PressChest(this PlayedGame game) =>
        game.Click(game.See<NewShopWindow>()!.FindAll<ShopItemProductView>().Last().Button);

    /// <summary>Buys what a window offers.</summary>
    public static void PayFor(this PlayedGame game, Node window)
    {
        game.Click(window.FindAll<Button>().Last());
        game.AnswerTill(true);
    }

    /// <summary>Pays at the till, or doesn't. Before the first purchase the question for the age is answered, too.</summary>
    public static void AnswerTill(this PlayedGame game, bool buys)
    {
        game.Until(() => game.See<Till>() is not null || game.See<ZAgePopup>() is not null, what: "the store answers");
        if (game.See<ZAgePopup>() is not null)
        {
            game.Press(Texts.AgeYes);
        }

        var till = game.WaitFor<Till>();
        game.Run(0.5);
        game.Click(till.FindAll<Button>().ElementAt(buys ? 1 : 0));
    }

    /// <summary>Buys a product and waits until the store has told the outcome.</summary>
    public static Result Buy(this PlayedGame game, string product)
    {
        var purchase = game.Container.Resolve<IIAPController>().Buy(product, "store", InAppType.Undefined);
        game.AnswerTill(true);
        var result = game.Await(purchase);
        game.Until(() => game.See<Till>() is null, what: "the till has closed");
        return result;
    }
}
