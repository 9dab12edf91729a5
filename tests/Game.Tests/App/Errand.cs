/*
 * Lists the ways in which a player buys or is given something, each as a script that can be played
 * in a running game. MakeCustomer equips the player when the game is created, Prepare then brings
 * about the special situation that some errands need, and Do acts as the player would. Calls names
 * the requests made on the way, so that ErrandTests can disturb them one at a time. The scripts
 * wait for windows and transitions before they press anything, because a game moves on only while
 * it is run.
 */
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Players;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.Icons;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Tests.LiveEvents;
using HoardQuest.Game.Tests.Monetisation;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Village;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.App;

/// <summary>Something that the player buys or is given.</summary>
/// <param name="Name">What it is.</param>
/// <param name="Calls">The server calls that the errand makes, by a part of their address.</param>
/// <param name="Do">What the player does for it.</param>
/// <param name="Prepare">What happens before.</param>
internal sealed record Errand(string Name, string[] Calls, Action<PlayedGame> Do, Action<PlayedGame>? Prepare = null)
{
    private const string Race = "PowerTournamentGameEvent";

    /// <summary>
    /// A name may occur once: Named stops at the first match, and ErrandTests keeps what an errand
    /// brings under its name. MakeCustomer hands out 100,000,000 coins, so the errands for a player
    /// who lacks coins take them all away first.
    /// </summary>
    public static IReadOnlyList<Errand> All { get; } =
    [
        new("coins", ["iap/purchase"], BuyCoins),
        new("pack", ["iap/purchase", "GetReward", "cards/give"], BuyPack),
        new("chest", ["guest/gain", "GetReward", "cards/give"], BuyChest),
        new("missing coins", ["iap/coins/actual", "iap/purchase"], BuyMissingCoins, static game =>
            game.Change(static player => player.TakeCoins(player.Coins))),
        new("break", ["energyRewardForAds"], TakeBreak),
        new("coins for a break", ["coinRewardForAds"], EarnCoins, static game => game.Change(static player => player.TakeCoins(player.Coins))),
        new("building", ["buildingUpgradeRewardForAds"], RaiseBuilding, static game => game.Change(static player =>
            player.State.Village = player.State.Village.With(HouseBonus.Home, new BuildingState(1)))),
        new("calendar", ["marathon/receiveRewards"], CollectPresents),
        new("siege", ["sales/purchase"], TakeGift, static game => game.Change(static player => player.State.Gifts.SiegesWithoutCity = 1)),
        new("event", ["GetReward"], TakePrize, static game => Earn(game, "TropicalTime", "TropicalGameEvent", 25)),
        new("tournament", ["GetReward"], TakePrize, static game => Earn(game, "PowerTournamentTime", Race, 50)),
    ];

    /// <summary>
    /// An unknown name throws, as First finds nothing.
    /// </summary>
    public static Errand Named(string name) => All.First(errand => errand.Name == name);

    /// <summary>Gives a player all that these errands need.</summary>
    public static void MakeCustomer(ServerPlayer player)
    {
        player.AddCoins(100_000_000);
        player.State.Village = VillageState.Empty(level: 6);
        player.State.Cards.Collections[1] = false;
    }

    private static void BuyCoins(PlayedGame game)
    {
        // The purchase isn't awaited, because it is the next line that gives the till its answer.
        _ = game.Container.Resolve<IIAPController>().Buy("gold_1", "store", InAppType.Coins);
        game.AnswerTill(true);
    }

    private static void BuyPack(PlayedGame game)
    {
        // Needs the slot machine on the screen with at least one icon, and takes the last of them.
        game.Click(game.See<SlotGameView>()!.FindAll<LiveIcon>().Last());
        var window = game.WaitFor<SaleWindow>();
        game.Run(1);
        game.PayFor(window);
    }

    private static void BuyChest(PlayedGame game)
    {
        game.Open(TypeProduct.Chest);
        game.PressChest();
    }

    private static void BuyMissingCoins(PlayedGame game)
    {
        // Opens the window directly instead of trying to build without coins.
        game.Container.Resolve<IWindowManager>().Show(new VillageNotEnoughCoinsSaleWindow(HouseBonus.Statue));
        var window = game.WaitFor<VillageNotEnoughCoinsSaleWindow>();
        // The window can be there before its offer is. Without a price tag there is nothing to pay
        // for yet.
        game.Until(() => window.Find<PriceTag>() is not null, what: "the coins are offered");
        game.Run(0.5);
        game.PayFor(window);
    }

    private static void TakeBreak(PlayedGame game)
    {
        // Not awaited, since the break has to be sat through below. One second more than its
        // length makes sure that it is over.
        _ = game.Container.Resolve<IADSController>().ShowAdsForEnergy();
        game.WaitFor<BreakScreen>();
        game.Run(BreakScreen.Seconds + 1);
    }

    private static void EarnCoins(PlayedGame game)
    {
        game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
        // The button belongs to the village, so the move there has to end before it is looked up.
        game.Until(() => !game.Screens.IsInTransition);
        game.Click(game.Stage.Find<VillageBuildingUIView>()!.AdsForMoneyButton);
        game.WaitFor<BreakScreen>();
        game.Run(BreakScreen.Seconds + 1);
    }

    private static void RaiseBuilding(PlayedGame game)
    {
        // Asks for the building that Prepare has put into the village.
        _ = game.Container.Resolve<IADSController>().ShowAdsForBuildingUpgrade(HouseBonus.Home);
        game.WaitFor<BreakScreen>();
        game.Run(BreakScreen.Seconds + 1);
    }

    private static void CollectPresents(PlayedGame game)
    {
        // Here the task can be awaited, and the button is pressed after it.
        game.Await(game.Container.Resolve<IMarathonService>().ShowWindow());
        game.Press(Texts.CommonCollect);
    }

    private static void TakeGift(PlayedGame game)
    {
        game.Container.Resolve<IWindowManagerExt>().Show(
            new CampaignCityNotFoundWindow(game.Container.Resolve<CampaignModel>().NoCitiesToAttackSale), game.Container);
        game.Press<CampaignCityNotFoundWindow>();
    }

    /// <summary>
    /// Passes time until the event is due and then waits until the game itself lists it as running.
    /// Only then are chips booked on the server: the given number for this event and 0 for any
    /// other, such as 25 for the tropical one.
    /// </summary>
    private static void Earn(PlayedGame game, string time, string id, long chips)
    {
        game.PassUntil(time);
        game.Until(
            () => game.Container.Resolve<IGameEventsManager>().ActiveGameEvents.Any(running => running.Id == id),
            what: "the event runs");
        game.Run(1);
        game.Change(player => new GameEventBook(player).AddChips(running => running.Id == id ? chips : 0));
    }

    private static void TakePrize(PlayedGame game)
    {
        // Nothing is pressed to open this window. It comes by itself once Earn has booked enough
        // chips, so the errand just waits for it.
        var window = game.SeeAtLast<GameEventRewardWindow>();
        game.Run(1);
        game.Click(window);
    }
}
