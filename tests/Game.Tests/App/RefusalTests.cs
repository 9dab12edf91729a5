/*
 * Opens one of three windows with a gift, presses its button and watches whether anything flies to
 * the counters. The server either pays, refuses the call or has already given the gift elsewhere,
 * and only the first may show a flight. Gifts holds for each gift how to offer it and how to book
 * it past the game, and Prepare makes all of them due. Whatever the answer, the coins and energy
 * shown must equal those booked at the end.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Slot.Windows;
using HoardQuest.Protocol.PetsCollections;
using ServerPlayer = HoardQuest.Backend.Players.Player;

namespace HoardQuest.Game.Tests.App;

/// <summary>What the server hasn't paid isn't shown as if the player had got it.</summary>
public sealed class RefusalTests
{
    private const int Album = 2;

    /// <summary>
    /// Offer shows the window and returns the button to press. TakeElsewhere marks the same gift as
    /// taken in the server's state, so that the game's offer is out of date when the button is
    /// pressed.
    /// </summary>
    private static readonly Dictionary<string, (Func<PlayedGame, Button> Offer, Action<ServerPlayer> TakeElsewhere)> Gifts = new()
    {
        ["album"] = (
            static game => game.Container.Resolve<IWindowManager>().Show(new CollectionWindow([AlbumOf(game)], 0)).CollectButton,
            static player => player.State.Cards.Collections[Album] = true),
        ["party for an album"] = (
            static game => game.Container.Resolve<IWindowManager>().Show(new CollectionCompletedWindow(AlbumOf(game))).CollectButton,
            static player => player.State.Cards.Collections[Album] = true),
        ["gift for an empty store"] = (
            static game => game.Container.Resolve<IWindowManager>().Show(new ZeroEnergyRewardWindow()).CollectButton,
            static player => player.State.Gifts.ZeroEnergyTaken = true),
    };

    /// <summary>
    /// Three gifts with three answers each make nine cases.
    /// </summary>
    public static TheoryData<string, string> Cases =>
    [
        .. from gift in Gifts.Keys
           from answer in (string[])["paid", "refused", "taken elsewhere"]
           select new TheoryDataRow<string, string>(gift, answer),
    ];

    [Theory]
    [MemberData(nameof(Cases))]
    public void Only_what_is_paid_flies_to_the_counters(string gift, string answer) => PlayedGame.Play(
        newcomer: Prepare,
        play: game =>
        {
            var button = Gifts[gift].Offer(game);
            game.Run(4);
            // The trouble starts only after the window has opened, so it meets the collecting and
            // not the offer.
            if (answer == "refused")
            {
                game.Decline("guest/");
            }
            else if (answer == "taken elsewhere")
            {
                game.Change(Gifts[gift].TakeElsewhere);
            }

            game.Click(button);
            bool hasFlown = false;
            // Looks at each frame and keeps a single hit, because a flight is over long before the
            // last frame and would be missed there.
            for (int frame = 0; frame < 600; frame++)
            {
                game.Step();
                hasFlown |= game.Stage.Find<PlayerPanel>()!.IsReceiving;
            }

            // Calls must get through again before the server's state is read and compared.
            game.MendNetwork();
            var booked = game.ReadPlayer();
            Assert.Equal(answer == "paid", hasFlown);
            var player = game.Container.Resolve<IPlayerModel>();
            Assert.Equal((booked.coins, booked.energy), (player.MoneyAmount.CurrentValue, player.EnergyAmount.CurrentValue));
        });

    private static CombinedCollectionModel AlbumOf(PlayedGame game) =>
        game.Container.Resolve<ICombinedCollectionsModel>().Collections[Album];

    private static void Prepare(ServerPlayer player)
    {
        player.State.Village = VillageState.Empty(level: 3);
        // One of each card completes the album.
        foreach (var card in player.Settings<CollectionsSettings>().cards.Values.Where(static card => card.collectionId == Album))
        {
            player.State.Cards.Counts[(int)card.id] = 1;
        }

        // False stands for a reward not taken yet; TakeElsewhere turns it to true.
        player.State.Cards.Collections = new() { [Album] = false };
        // Together with ZeroEnergyTaken, which isn't set here, this makes the gift for an empty
        // store due.
        player.State.Gifts.HasRunOutOfEnergy = true;
    }
}
