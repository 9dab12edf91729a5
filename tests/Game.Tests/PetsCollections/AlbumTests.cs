using HoardQuest.Backend.Players;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.PetsCollections;

public sealed class AlbumTests
{
    private const int LanternTrail = 1;

    [Fact]
    public void A_chest_from_a_raid_opens_by_itself_and_leaves_its_cards_in_the_albums() => Play(game =>
    {
        var opening = game.Container.Resolve<IGlobalCollectionsController>().UnlockChest("chest_1", ChestUnlockGamePlacement.Raid);

        game.Until(() => Find<TempChestWindow>(game) is not null, what: "the chest is shown");
        game.Until(() => Find<ChestWindow>(game) is not null, what: "the chest opens");
        game.Until(() => opening.IsCompleted, what: "the chest's window closes");

        Assert.True(opening.IsCompletedSuccessfully);
        Assert.Equal(3, Album(game).Cards.Sum(static card => card.Count.CurrentValue));
        Assert.Null(Find<ChestWindow>(game));
        Assert.Equal(3, game.Game.Systems.Log.Recent.Count(static line => line.Text.StartsWith("Opened card: [", StringComparison.Ordinal)));
    });

    [Fact]
    public void The_party_names_its_rewards_and_counts_them_one_after_another() => PlayedGame.Play(
        newcomer: FillTwoAlbums,
        play: game =>
        {
            var album = game.Container.Resolve<ICombinedCollectionsModel>().Collections[2];
            var party = game.Container.Resolve<IWindowManager>().Show(new CollectionCompletedWindow(album));
            var lines = party.FindAll<CollectionRewardController>().Select(static line => line.Find<Label>()!).ToArray();

            game.Until(() => lines[1].Text != "", what: "the second reward is counted");
            Assert.Equal(("2.9M coins", ""), (lines[0].Text, lines[2].Text));
            game.Run(2);

            Assert.Equal(["2.9M coins", "60 energy", "Treats x3"], lines.Select(static line => line.Text));
        });

    [Fact]
    public void The_last_card_brings_the_party_and_the_party_pays_once() => Play(village: 4, play: game =>
    {
        var controller = game.Container.Resolve<IGlobalCollectionsController>();
        game.Await(controller.GiveCards(0, 1, 2, 3, 4));
        var player = game.Container.Resolve<IPlayerModel>();
        long energy = player.EnergyAmount.CurrentValue;

        _ = controller.UnlockChest("chest_1", ChestUnlockGamePlacement.Shop);
        game.Until(() => Find<ChestWindow>(game) is not null || Find<TempChestWindow>(game) is not null, what: "the chest is here");
        Assert.Null(Find<TempChestWindow>(game));
        game.Until(() => Find<CollectionCompletedWindow>(game) is not null, what: "the party begins");
        game.Run(2);
        var party = Find<CollectionCompletedWindow>(game)!;
        party.CollectButton.Click();
        party.CollectButton.Click();
        game.Until(() => Find<PetWindow>(game) is { IsActive: true }, what: "the new pet is met");

        // Meanwhile another answer brings the balances, with what the album has paid.
        game.Await(game.Container.Resolve<IRESTService>().Get(new VillageInteractionsRequest()));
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
            var place = first.CollectButton.ToWindow(first.CollectButton.Rectangle.Center);
            game.Click(place);
            game.Until(() => first.Alpha == 0, what: "the first album is out of sight");

            game.Click(place);

            game.Until(
                () => Find<CollectionCompletedWindow>(game) is { Exists: true } next && next != first,
                what: "the second album is full");
            Assert.Equal(0, game.Network.Count("guest/random"));
        });

    [Fact]
    public void News_wait_until_all_full_albums_have_paid() => PlayedGame.Play(
        newcomer: FillTwoAlbums,
        play: game =>
        {
            _ = game.Container.Resolve<IGlobalCollectionsController>().UnlockChest("chest_1", ChestUnlockGamePlacement.Shop);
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
    public void The_second_chest_of_a_pack_waits_until_all_full_albums_have_paid() => PlayedGame.Play(
        newcomer: FillTwoAlbums,
        play: game =>
        {
            game.Change(static player => RewardBook.Grant(player, "treasure_hunt_pack.goods"));
            CollectAlbum(game);
            Assert.Null(Find<ChestWindow>(game));

            CollectAlbum(game);
            game.Until(() => Find<ChestWindow>(game) is not null, what: "the second chest opens");
        });

    [Fact]
    public void A_pet_that_cant_be_visited_yet_is_promised_for_its_village() => Play(game =>
    {
        var controller = game.Container.Resolve<IGlobalCollectionsController>();
        game.Await(controller.GiveCards(0, 1, 2, 3, 4));
        _ = controller.UnlockChest("chest_1", ChestUnlockGamePlacement.Shop);
        game.Until(() => Find<CollectionCompletedWindow>(game) is not null, what: "the party begins");
        game.Run(2);

        var party = Find<CollectionCompletedWindow>(game)!;
        Assert.Contains(party.FindAll<Label>(), static label => label.IsOn && label.Text == "In village 5");
        party.CollectButton.Click();
        game.Until(() => !party.Exists, what: "the party is over");
        game.Run(1);

        Assert.Null(Find<PetWindow>(game));
        Assert.Contains(game.Container.Resolve<IPetsModel>().Pets, static pet => pet.PetStatus.CurrentValue != PetStatus.None);
    });

    [Fact]
    public void The_counters_go_on_although_a_visit_has_closed_the_party_before_it_paid() => Play(game =>
    {
        var controller = game.Container.Resolve<IGlobalCollectionsController>();
        game.Await(controller.GiveCards(0, 1, 2, 3, 4));
        _ = controller.UnlockChest("chest_1", ChestUnlockGamePlacement.Shop);
        game.Until(() => Find<CollectionCompletedWindow>(game) is not null, what: "the party begins");
        game.Run(2);
        game.DelayAnswers(TimeSpan.FromSeconds(5));
        Find<CollectionCompletedWindow>(game)!.CollectButton.Click();
        game.Run(1);

        game.Container.Resolve<IWindowManager>().CloseAll();
        game.Run(8);
        game.Change(static player => player.AddCoins(1000));
        game.Run(5);

        Assert.Equal(StringFormatHelper.ConvertValueToThousedFormat(game.Coins), game.See<CoinValue>()!.Find<Label>()!.Text);
    });

    [Fact]
    public void Cards_that_come_while_an_answer_is_late_are_all_counted() => Play(game =>
    {
        var controller = game.Container.Resolve<IGlobalCollectionsController>();
        game.DelayAnswers(TimeSpan.FromSeconds(5));
        var first = controller.GiveCards(0);
        game.Run(1);
        game.MendNetwork();

        game.Await(Task.WhenAll(controller.GiveCards(0), first));

        Assert.Equal((2, 2), (Album(game).Cards[0].Count.CurrentValue, game.CountCards()));
    });

    [Fact]
    public void An_open_album_leads_to_its_neighbours_and_pays_when_it_is_full() => Play(game =>
    {
        game.Await(game.Container.Resolve<IGlobalCollectionsController>().GiveCards(0, 1, 2, 3, 4));
        var albums = game.Container.Resolve<ICombinedCollectionsModel>().Collections.Values.ToArray();
        var window = game.Container.Resolve<IWindowManager>().Show(new CollectionWindow(albums, 0));
        game.Run(1);

        Assert.Equal((false, true, true), (window.LeftButton.Enabled, window.RightButton.Enabled, window.CollectButton.Interactable));
        game.Click(window.RightButton);
        Assert.Equal((true, false), (window.LeftButton.Enabled, window.CollectButton.Interactable));
        game.Click(window.LeftButton);
        game.Run(1);
        game.Click(window.CollectButton);

        game.Until(() => Album(game).HasBeenCollected.Value, what: "the album pays");
        game.Until(() => game.See<PlayerPanel>()!.IsReceiving, seconds: 1, what: "the energy flies to its counter");
        game.Run(1);
        Assert.False(window.CollectButton.Interactable);
        Assert.Contains(window.FindAll<Label>(), static label => label.Text == "Pockets the raccoon is waiting in village 5.");
    });

    [Fact]
    public void An_open_album_names_its_rewards_in_one_sentence() => Play(game =>
    {
        var albums = game.Container.Resolve<ICombinedCollectionsModel>().Collections.Values.ToArray();
        var window = game.Container.Resolve<IWindowManager>().Show(new CollectionWindow(albums, 6));

        Assert.Contains(
            window.FindAll<Label>(), static label => label.Text == "For a full album: 14M\u00A0coins, 150\u00A0energy, golden chest");
    });

    private static void Play(Action<PlayedGame> play, int village = 0) => PlayedGame.Play(
        newcomer: player => player.State.Village = VillageState.Empty(village),
        play: game =>
        {
            var rest = game.Container.Resolve<IRESTService>();
            var answer = game.Await(rest.Get(new CollectionUnlockRequest(LanternTrail)))!;
            game.Container.Resolve<IGlobalCollectionsController>().UnlockCollection(answer.collectionModel);
            play(game);
        });

    private static void CollectAlbum(PlayedGame game)
    {
        game.Until(() => Find<CollectionCompletedWindow>(game) is { IsActive: true }, what: "an album is full");
        game.Run(1);
        var party = Find<CollectionCompletedWindow>(game)!;
        party.CollectButton.Click();
        game.Until(() => !party.Exists, what: "its goods have landed");
    }

    private static void FillTwoAlbums(Backend.Players.Player player)
    {
        player.State.Village = VillageState.Empty(level: 3);
        foreach (var card in player.Settings<CollectionsSettings>().cards.Values.Where(static card => card.collectionId is 1 or 2))
        {
            player.State.Cards.Counts[(int)card.id] = 1;
        }

        player.State.Cards.Collections = new() { [1] = false, [2] = false };
    }

    private static CombinedCollectionModel Album(PlayedGame game) =>
        game.Container.Resolve<ICombinedCollectionsModel>().Collections[LanternTrail];

    private static T? Find<T>(PlayedGame game)
        where T : class, IWindow => (T?)game.Container.Resolve<IWindowManager>().GetWindow(typeof(T).Name);
}
