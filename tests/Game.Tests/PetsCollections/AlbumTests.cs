/*
 * Exercises the card albums through a whole running game: chests bring cards, a full album brings
 * a party window, the party pays, and some albums free a pet that has to be met in its own window.
 * Most tests enter through the local Play, which unlocks one album on the server and in the
 * client, or through PlayedGame.Play with a prepared player whose albums are filled beforehand.
 * The windows follow one another with time, so each test drives the clock with Run, Until, Await
 * or WaitFor before it looks at the next one. Find, CollectAlbum and MeetPet hold the steps that
 * several tests share.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tests.Monetisation;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.PetsCollections;

public sealed class AlbumTests
{
    /// <summary>
    /// Id of the album that Play unlocks and Album reads back. Cards 0 to 4 fill it, and its prize
    /// is the pet with the id "racoon".
    /// </summary>
    private const int LanternTrail = 1;

    [Fact]
    public void A_chest_from_a_raid_opens_by_itself_and_leaves_its_cards_in_the_albums() => Play(game =>
    {
        // The task is kept rather than awaited, because it completes only after the windows have
        // come and gone, and the test wants to see them on the way.
        var opening = game.Container.Resolve<IGlobalCollectionsController>().UnlockChest("chest_1", ChestUnlockGamePlacement.Raid);

        game.Until(() => Find<TempChestWindow>(game) is not null, what: "the chest is shown");
        game.Until(() => Find<ChestWindow>(game) is not null, what: "the chest opens");
        game.Until(() => opening.IsCompleted, what: "the chest's window closes");

        Assert.True(opening.IsCompletedSuccessfully);
        // This chest holds three cards, so an album that began empty must sum to 3, and the log
        // below must hold one line for each card.
        Assert.Equal(3, Album(game).Cards.Sum(static card => card.Count.CurrentValue));
        Assert.Null(Find<ChestWindow>(game));
        Assert.Equal(3, game.Game.Systems.Log.Recent.Count(static line => line.Text.StartsWith("Opened card: [", StringComparison.Ordinal)));
    });

    [Fact]
    public void The_party_names_its_rewards_and_counts_them_one_after_another() => PlayedGame.Play(
        newcomer: FillTwoAlbums,
        play: game =>
        {
            // Collections is keyed by album id, so this is the album with id 2 and not the third
            // in order.
            var album = game.Container.Resolve<ICombinedCollectionsModel>().Collections[2];
            var party = game.Container.Resolve<IWindowManager>().Show(new CollectionCompletedWindow(album));
            // The labels are fetched once, while their texts are still changing; the later reads
            // see the current text of the same three labels.
            var lines = party.FindAll<CollectionRewardController>().Select(static line => line.Find<Label>()!).ToArray();

            // The second line leaving its empty text is the moment that proves the order: by then
            // the first must show its final amount and the third must still be empty. Two seconds
            // later all three are final.
            game.Until(() => lines[1].Text != "", what: "the second reward is counted");
            Assert.Equal(("2.9M coins", ""), (lines[0].Text, lines[2].Text));
            game.Run(2);

            Assert.Equal(["2.9M coins", "60 energy", "Treats x3"], lines.Select(static line => line.Text));
        });

    [Fact]
    public void The_last_card_brings_the_party_and_the_party_pays_once() => Play(village: 4, play: game =>
    {
        var controller = game.Container.Resolve<IGlobalCollectionsController>();
        // These five cards fill the album before the chest is opened, so the party can begin
        // whichever cards the chest draws.
        game.Await(controller.GiveCards(0, 1, 2, 3, 4));
        var player = game.Container.Resolve<IPlayerModel>();
        // Taken before the album pays. The final comparison is exact, so a second payment from the
        // double click would show as energy + 80 instead of energy + 40.
        long energy = player.EnergyAmount.CurrentValue;

        _ = controller.UnlockChest("chest_1", ChestUnlockGamePlacement.Shop);
        // Waits for either window, so that the next line can tell them apart: a chest from the
        // shop goes straight to ChestWindow, while one from a raid shows TempChestWindow first.
        game.Until(() => Find<ChestWindow>(game) is not null || Find<TempChestWindow>(game) is not null, what: "the chest is here");
        Assert.Null(Find<TempChestWindow>(game));
        game.Until(() => Find<CollectionCompletedWindow>(game) is not null, what: "the party begins");
        game.Run(2);
        var party = Find<CollectionCompletedWindow>(game)!;
        party.CollectButton.Click();
        // The second click comes with no time between, before any answer to the first can have
        // been handled; it must not claim the album again.
        party.CollectButton.Click();
        game.Until(() => Find<PetWindow>(game) is { IsActive: true }, what: "the new pet is met");

        // Meanwhile another answer brings the balances, with what the album has paid.
        game.Await(game.Container.Resolve<IRESTService>().Get(new VillageInteractionsRequest()));
        // Lets the balances from that answer reach the model while the pet's room is still open.
        // They already contain the 40 energy, which must not be added a second time when the party
        // ends.
        game.Run(1);
        Find<PetWindow>(game)!.Close();
        game.Until(
            () => player.EnergyAmount.CurrentValue > energy && Find<CollectionCompletedWindow>(game) is null,
            what: "the album has paid");
        game.Run(1);

        Assert.Equal(energy + 40, player.EnergyAmount.CurrentValue);
        Assert.Equal(0, game.Container.Resolve<ICombinedCollectionsModel>().CollectedCollections.CurrentValue);
    });

    [Fact]
    public void Who_collects_full_albums_one_after_the_other_spins_no_reels_between_them() => PlayedGame.Play(
        newcomer: FillTwoAlbums,
        play: game =>
        {
            _ = game.Container.Resolve<IGlobalCollectionsController>().UnlockChest("chest_1", ChestUnlockGamePlacement.Shop);
            game.Until(() => Find<CollectionCompletedWindow>(game) is not null, what: "the first album is full");
            game.Run(1);
            var first = Find<CollectionCompletedWindow>(game)!;
            // The point is kept in window coordinates, because the second click has to land where
            // the button was, after the window that owned it has faded.
            var place = first.CollectButton.ToWindow(first.CollectButton.Rectangle.Center);
            game.Click(place);
            game.Until(() => first.Alpha == 0, what: "the first album is out of sight");

            // Hits the gap between the two parties, when the first is invisible and the second has
            // not come. A click that fell through to the game below could start a spin.
            game.Click(place);

            // The manager looks windows up by type name, so it may still return the first party;
            // comparing with it makes sure that the second one is meant.
            game.Until(
                () => Find<CollectionCompletedWindow>(game) is { Exists: true } next && next != first,
                what: "the second album is full");
            // A spin is sent as "guest/random", so a count of 0 shows that the click between the
            // albums started none.
            Assert.Equal(0, game.Network.Count("guest/random"));
        });

    [Fact]
    public void News_wait_until_all_full_albums_have_paid() => PlayedGame.Play(
        newcomer: FillTwoAlbums,
        play: game =>
        {
            _ = game.Container.Resolve<IGlobalCollectionsController>().UnlockChest("chest_1", ChestUnlockGamePlacement.Shop);
            // Asks for the turn while the albums are still to be celebrated. The task stays open
            // through both rounds of the loop and completes after the second album has been
            // collected.
            var news = game.Container.Resolve<Turns>().Take(Turn.News);
            for (int album = 0; album < 2; album++)
            {
                game.WaitFor<CollectionCompletedWindow>();
                game.Run(1);
                Assert.False(news.IsCompleted);
                CollectAlbum(game);
            }

            game.Await(news).Dispose();
        });

    [Fact]
    public void Full_albums_are_celebrated_after_the_last_chest_of_a_pack() => PlayedGame.Play(
        newcomer: FillTwoAlbums,
        play: game =>
        {
            // The pack holds two chests, and both albums are full already, so a party could begin
            // after the first chest if nothing held it back.
            game.Change(static player => RewardBook.Grant(player, "treasure_hunt_pack.goods"));
            for (int chest = 0; chest < 2; chest++)
            {
                var window = game.WaitFor<ChestWindow>();
                Assert.Null(Find<CollectionCompletedWindow>(game));
                // Without this wait the next round could find the same ChestWindow again and count
                // one chest twice.
                game.Until(() => !window.IsActive, what: "the player has seen the cards");
            }

            // One call for each full album. CollectAlbum returns after its party is gone, so the
            // second call cannot pick up the first window.
            CollectAlbum(game);
            CollectAlbum(game);
        });

    /// <summary>
    /// The chest that frees the pet comes once alone and once in a pack of two, so the room must
    /// let a bought chest through also when the earlier goods were a pack.
    /// </summary>
    [Theory]
    [InlineData("shop.chest_1")]
    [InlineData("treasure_hunt_pack.goods")]
    public void A_chest_that_is_bought_in_the_room_of_a_new_pet_opens_there(string earlier) => PlayedGame.Play(
        newcomer: PrepareForPet,
        play: game =>
        {
            game.Change(player => RewardBook.Grant(player, earlier));
            var room = MeetPet(game);
            // The player has no food, so this button leads to the shop instead of feeding the pet.
            game.Click(room.FeedButton);
            var shop = game.WaitFor<NewShopWindow>();
            game.Run(1);
            shop.FindAll<ShopItemProductView>().Last().Button.Click();
            game.WaitFor<ChestWindow>();
        });

    [Fact]
    public void A_chest_that_comes_while_the_player_goes_to_the_map_opens_there() => PlayedGame.Play(
        newcomer: static player => FillAlbums(player, level: 6),
        play: game =>
        {
            // Holds the chest's answer back for half a second, long enough for the player to leave
            // for the map before the chest arrives.
            game.DelayAnswers(TimeSpan.FromSeconds(0.5), to: "guest/GetReward");
            game.Change(static player => RewardBook.Grant(player, "BarbarianStep4"));
            // The request must have left before the map is opened; otherwise the test would cover
            // a chest that was asked for on the map.
            game.Until(() => game.Network.Count("guest/GetReward") > 0, what: "the chest is on its way");
            game.Container.Resolve<CampaignEntrance>().Open();
            game.Until(() => game.Stage.Scene is CampaignSceneController, what: "the map comes");

            game.WaitFor<ChestWindow>();

            // The chest and the map arrive together, so the loading screen must have been released
            // by the time the chest is shown.
            Assert.False(game.Container.Resolve<LoaderScreenManager>().IsLocked);
        });

    [Fact]
    public void A_pet_that_a_bought_chest_has_brought_leads_to_the_shop_when_there_is_nothing_to_eat() => PlayedGame.Play(
        newcomer: PrepareForPet,
        play: game =>
        {
            game.Open(TypeProduct.Chest);
            // Keeps the shop that was opened first. It stays on the stage under the room, so
            // finding some NewShopWindow at the end would prove nothing; the last wait looks for a
            // different one.
            var below = game.See<NewShopWindow>()!;
            game.PressChest();
            var room = MeetPet(game);

            game.Click(room.FeedButton);

            game.Until(() => game.Stage.FindAll<NewShopWindow>().Any(shop => shop != below), what: "the shop lies above the room");
        });

    /// <summary>
    /// Play starts this player at village level 0. The freed pet is shown, but the button that
    /// opens its cage stays off and a label names the village instead. With level 4, as in
    /// PrepareForPet, the cage can be opened.
    /// </summary>
    [Fact]
    public void A_pet_that_is_set_free_early_says_at_once_where_the_pets_are_waiting() => Play(game =>
    {
        var controller = game.Container.Resolve<IGlobalCollectionsController>();
        game.Await(controller.GiveCards(0, 1, 2, 3, 4));
        _ = controller.UnlockChest("chest_1", ChestUnlockGamePlacement.Shop);
        game.Until(() => Find<CollectionCompletedWindow>(game) is not null, what: "the party begins");
        game.Run(2);

        var party = Find<CollectionCompletedWindow>(game)!;
        Assert.Contains(party.FindAll<Label>(), static label => label.IsOn && label.Text == "Pockets the raccoon");
        party.CollectButton.Click();
        game.Until(() => Find<PetWindow>(game) is { IsActive: true }, what: "the new pet is met");
        game.Run(2);

        var room = Find<PetWindow>(game)!;
        Assert.Contains(room.FindAll<Label>(), static label => label.IsOn && label.Text == "The pets are waiting in village 5.");
        Assert.Equal(("racoon", false), (room.CurrentPet!.ID, room.PetOpenButton.IsOn));
        game.Click(room.CloseButton);
        game.Until(() => !party.Exists, what: "the party is over");
    });

    /// <summary>
    /// The album is full but has not paid, so its pet is still caged. Level 4 is passed because a
    /// player at level 0 is told about the village where the pets wait.
    /// </summary>
    [Fact]
    public void A_caged_pet_names_the_album_whose_prize_it_is() => Play(village: 4, play: game =>
    {
        game.Await(game.Container.Resolve<IGlobalCollectionsController>().GiveCards(0, 1, 2, 3, 4));

        var room = game.Container.Resolve<IWindowManager>().Show(new PetWindow(game.Container.Resolve<ICameraMovementController>()));
        game.Until(() => room.IsActive, what: "the room of the pets is open");

        Assert.Contains(
            room.FindAll<Label>(),
            static label => label.IsOn && label.Text == "The prize of the album <color=#B0480A>“Lantern Trail”</color> opens the cage.");
    });

    [Fact]
    public void The_counters_go_on_although_a_visit_has_closed_the_party_before_it_paid() => Play(game =>
    {
        var controller = game.Container.Resolve<IGlobalCollectionsController>();
        game.Await(controller.GiveCards(0, 1, 2, 3, 4));
        _ = controller.UnlockChest("chest_1", ChestUnlockGamePlacement.Shop);
        game.Until(() => Find<CollectionCompletedWindow>(game) is not null, what: "the party begins");
        game.Run(2);
        // With five seconds of delay the payment is still on its way one second after the click,
        // which is when CloseAll takes the party away. Running eight more seconds lets the late
        // answer arrive with no party left to receive it.
        game.DelayAnswers(TimeSpan.FromSeconds(5));
        Find<CollectionCompletedWindow>(game)!.CollectButton.Click();
        game.Run(1);

        game.Container.Resolve<IWindowManager>().CloseAll();
        game.Run(8);
        // A later change of 1000 coins shows whether the counter still follows: its label must
        // match the player's coins, not the amount from before the visit.
        game.Change(static player => player.AddCoins(1000));
        game.Run(5);

        Assert.Equal(StringFormatHelper.ConvertValueToThousedFormat(game.Coins), game.See<CoinValue>()!.Find<Label>()!.Text);
    });

    [Fact]
    public void Cards_that_come_while_an_answer_is_late_are_all_counted() => Play(game =>
    {
        var controller = game.Container.Resolve<IGlobalCollectionsController>();
        game.DelayAnswers(TimeSpan.FromSeconds(5));
        // The first card is sent under the delay and left unfinished. MendNetwork then lifts the
        // delay for the second, so two calls for the same card are open at once.
        var first = controller.GiveCards(0);
        game.Run(1);
        game.MendNetwork();

        game.Await(Task.WhenAll(controller.GiveCards(0), first));

        // Both the client's model and the count kept for the player must say 2. A total set back
        // by the late answer, or a card added twice, would give another number.
        Assert.Equal((2, 2), (Album(game).Cards[0].Count.CurrentValue, game.CountCards()));
    });

    [Fact]
    public void An_open_album_leads_to_its_neighbours_and_pays_when_it_is_full() => Play(game =>
    {
        game.Await(game.Container.Resolve<IGlobalCollectionsController>().GiveCards(0, 1, 2, 3, 4));
        var albums = game.Container.Resolve<ICombinedCollectionsModel>().Collections.Values.ToArray();
        var window = game.Container.Resolve<IWindowManager>().Show(new CollectionWindow(albums, 0));
        game.Run(1);

        // The window stands at index 0, so there is no left neighbour, and the five cards make
        // this album ready to collect. One step to the right both change: there is a way back, but
        // that album is not full.
        Assert.Equal((false, true, true), (window.LeftButton.Enabled, window.RightButton.Enabled, window.CollectButton.Interactable));
        game.Click(window.RightButton);
        Assert.Equal((true, false), (window.LeftButton.Enabled, window.CollectButton.Interactable));
        game.Click(window.LeftButton);
        game.Run(1);
        game.Click(window.CollectButton);

        game.Until(() => Find<PetWindow>(game) is { IsActive: true }, what: "the album pays, and the new pet is met");
        var room = Find<PetWindow>(game)!;
        room.Close();
        game.Until(() => !room.Exists, what: "the player is back at the album");
        // The energy may fly only after the room is closed, and it has one second to start;
        // PlayerPanel reports it as receiving.
        game.Until(() => game.See<PlayerPanel>()!.IsReceiving, seconds: 1, what: "the energy flies to its counter");
        game.Run(1);
        Assert.False(window.CollectButton.Interactable);
    });

    [Fact]
    public void An_album_cant_be_left_until_it_has_paid() => Play(game =>
    {
        game.Await(game.Container.Resolve<IGlobalCollectionsController>().GiveCards(0, 1, 2, 3, 4));
        // A single album has no neighbours, which leaves closing the window as the way out while
        // the payment is pending.
        CombinedCollectionModel[] albums = [Album(game)];
        var window = game.Container.Resolve<IWindowManager>().Show(new CollectionWindow(albums, 0));
        game.Run(1);
        game.DelayAnswers(TimeSpan.FromSeconds(2));
        game.Click(window.CollectButton);

        // This click falls into the two seconds in which the payment is unanswered, so the window
        // has to stay. The late answer then brings the pet's room.
        game.Click(window.FindAll<Button>().First());

        Assert.True(window.IsActive);
        game.WaitFor<PetWindow>();
    });

    [Fact]
    public void A_chest_and_a_card_are_closed_by_their_button_alone() => Play(game =>
    {
        _ = game.Container.Resolve<IGlobalCollectionsController>().UnlockChest("chest_1", ChestUnlockGamePlacement.Shop);
        var chest = game.WaitFor<ChestWindow>();
        CloseByButton(chest, chest.Find<Button>()!);

        var card = game.Container.Resolve<IWindowManager>().Show(new CollectionCardWindow(Album(game).Cards[0]));
        CloseByButton(card, card.Find<Button>()!);

        // Shared by the chest and the card. It waits until the button has grown to full size and
        // the window is active, clicks a point away from the button to show that nothing closes,
        // and then uses the button.
        void CloseByButton(IWindow window, Button button)
        {
            game.Until(() => button.Scale == 1 && window.IsActive, what: "the window can be closed");
            game.Run(0.6);
            game.Click(new Microsoft.Xna.Framework.Vector2(60, 1100));
            game.Run(0.1);
            Assert.True(window.IsActive);
            game.Click(button);
            Assert.False(window.IsActive);
        }
    });

    [Fact]
    public void An_open_album_names_its_rewards_in_one_sentence() => Play(game =>
    {
        var albums = game.Container.Resolve<ICombinedCollectionsModel>().Collections.Values.ToArray();
        var window = game.Container.Resolve<IWindowManager>().Show(new CollectionWindow(albums, 6));

        Assert.Contains(
            window.FindAll<Label>(), static label => label.Text == "For a full album: 14M\u00A0coins, 150\u00A0energy, golden chest");
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_full_album_shines_on_the_shelf_also_after_it_has_paid(bool hasPaid) => Play(game =>
    {
        game.Await(game.Container.Resolve<IGlobalCollectionsController>().GiveCards(0, 1, 2, 3, 4));
        // Set straight on the client's model, so the paid state is tested without a payment and
        // its windows.
        Album(game).HasBeenCollected.Value = hasPaid;
        // The spinner turns inside the light, so its parent carries the alpha that fades in: about
        // 0.3 after half a second and 1 after one and a half.
        var light = game.Stage.Permanent.Add(new CollectionView(Album(game), static () => { })).Find<Spinner>()!.Parent!;

        game.Run(0.5);
        Assert.Equal(0.3f, light.Alpha, 0.05f);
        game.Run(1);
        Assert.Equal(1, light.Alpha, 0.05f);
    });

    /// <summary>
    /// Starts a game at the given village level and unlocks the album before the test body runs.
    /// The request unlocks it on the server, and UnlockCollection hands the answer to the client,
    /// so both sides know the same album.
    /// </summary>
    private static void Play(Action<PlayedGame> play, int village = 0) => PlayedGame.Play(
        newcomer: player => player.State.Village = VillageState.Empty(village),
        play: game =>
        {
            var rest = game.Container.Resolve<IRESTService>();
            var answer = game.Await(rest.Get(new CollectionUnlockRequest(LanternTrail)))!;
            game.Container.Resolve<IGlobalCollectionsController>().UnlockCollection(answer.collectionModel);
            play(game);
        });

    /// <summary>
    /// Collects whichever party is active and returns once that window is gone. It works for albums
    /// that free no pet, since a pet's room would keep the party open until someone closed it.
    /// </summary>
    private static void CollectAlbum(PlayedGame game)
    {
        game.Until(() => Find<CollectionCompletedWindow>(game) is { IsActive: true }, what: "an album is full");
        game.Run(1);
        var party = Find<CollectionCompletedWindow>(game)!;
        party.CollectButton.Click();
        game.Until(() => !party.Exists, what: "its goods have landed");
    }

    /// <summary>
    /// Collects the full album, opens the cage and greets the pet, and returns the room still open
    /// so that the caller can go on in it. The waits between the clicks let each button appear and
    /// become usable.
    /// </summary>
    private static PetWindow MeetPet(PlayedGame game)
    {
        game.Until(() => Find<CollectionCompletedWindow>(game) is { IsActive: true }, what: "the album is full");
        game.Run(1);
        Find<CollectionCompletedWindow>(game)!.CollectButton.Click();
        var room = game.WaitFor<PetWindow>();
        game.Until(() => room.PetOpenButton.IsOn, what: "the new pet waits in its cage");
        game.Run(0.5);
        game.Click(room.PetOpenButton);
        game.Until(() => room.SelectButton is { IsOn: true, Interactable: true }, what: "the pet can be greeted");
        game.Click(room.SelectButton);
        game.Run(1);
        return room;
    }

    // The next chest brings a pet, and there is nothing for it to eat.
    private static void PrepareForPet(Backend.Players.Player player)
    {
        FillAlbums(player, level: 4, 3);
        player.AddCoins(100_000_000);
        player.State.Pets.Food = 0;
    }

    // Neither of them frees a pet, which would be met in between.
    private static void FillTwoAlbums(Backend.Players.Player player) => FillAlbums(player, level: 3, 2, 4);

    /// <summary>
    /// Gives the player one of each card that belongs to the listed albums and enters those albums
    /// as not yet paid. With no albums listed, it sets the village level and leaves the player with
    /// none.
    /// </summary>
    private static void FillAlbums(Backend.Players.Player player, int level, params int[] albums)
    {
        player.State.Village = VillageState.Empty(level);
        foreach (var card in player.Settings<CollectionsSettings>().cards.Values.Where(card => albums.Contains(card.collectionId)))
        {
            // The card's id is its index in Counts.
            player.State.Cards.Counts[(int)card.id] = 1;
        }

        player.State.Cards.Collections = albums.ToDictionary(static album => album, static _ => false);
    }

    private static CombinedCollectionModel Album(PlayedGame game) =>
        game.Container.Resolve<ICombinedCollectionsModel>().Collections[LanternTrail];

    /// <summary>
    /// Looks a window up by the name of its type and gives null while there is none, which is what
    /// the waits and the Null assertions rely on.
    /// </summary>
    private static T? Find<T>(PlayedGame game)
        where T : class, IWindow => (T?)game.Container.Resolve<IWindowManager>().GetWindow(typeof(T).Name);
}
