/*
 * Plays raids in the whole game by clicking pits and letting game time pass, and checks the digs,
 * the coins, the cards and the closing panel. A test sets out first, because only then do the
 * enemy village and the raid controller exist that it casts to. Tests that need certain treasures
 * overwrite entries of Pits between setting out and the first click. Treasures come up in the
 * order of that list, whichever pit is clicked. Several tests also fail calls or restart the game,
 * to see that winnings are neither lost nor paid twice.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Village;

public sealed class RaidTests
{
    [Theory]
    [InlineData(0.6)]
    [InlineData(0.1)]
    public void Each_dig_finds_the_next_treasure_and_a_hasty_player_finds_them_all_at_once(double pause) => PlayedGame.Play(visit =>
    {
        // Taken before the journey, because the sum at the end includes AdditionalCoins, which
        // aren't part of what the closing panel tells.
        long before = visit.Coins;
        visit.SetOut(VillageType.Raid, bet: 2);
        var enemy = (RaidEnemyVillage)visit.Enemy;
        var raid = Raid(visit);
        int digs = enemy.AvailableDigs;
        Assert.Equal(3, digs);

        visit.Click(raid.UndiggedPits[^1]);
        visit.Run(pause);
        // This click hits no particular pit. Coming 0.1 seconds after the first it opens all that
        // is left, while after 0.6 seconds it digs nothing.
        visit.Click(new Microsoft.Xna.Framework.Vector2(540, 1500));
        visit.Run(3);
        // With three digs, a pause of 0.6 leaves 2 and a pause of 0.1 leaves 0.
        Assert.Equal(pause < 0.3 ? 0 : digs - 1, enemy.AvailableDigs);

        // A patient player still has two digs to make here. The list of pits is read anew on each
        // pass, since a pit leaves it once it is dug up.
        while (visit.End is null && raid.UndiggedPits is [var next, ..])
        {
            visit.Click(next);
            visit.Run(2.5);
        }

        visit.Until(() => visit.End is not null);
        Assert.Contains(StringFormatHelper.ConvertValueToThousedFormat(enemy.ClearCoins), visit.End!.Text.Text);
        visit.GoHome();
        Assert.Equal(before + enemy.ClearCoins + enemy.AdditionalCoins, visit.Coins);
        visit.AssertHome();
    });

    [Fact]
    public void A_press_on_a_pit_does_nothing_while_another_one_is_dug_up() => PlayedGame.Play(visit =>
    {
        visit.SetOut(VillageType.Raid);
        // With 100 coins in every pit no find is empty and no chest holds up the raid, so it must
        // end in praise.
        var treasures = (IList<PitParameters>)((RaidEnemyVillage)visit.Enemy).Pits;
        for (int i = 0; i < treasures.Count; i++)
        {
            treasures[i] = new() { coins = 100 };
        }

        var raid = Raid(visit);
        var (first, second) = (raid.UndiggedPits[1], raid.UndiggedPits[2]);
        visit.Click(first);
        // Half a second is short enough for the first pit to be still under the spade when the
        // second is pressed.
        visit.Run(0.5);
        visit.Click(second);
        visit.Run(2);
        // The first pit has left the list, and the second is still in it because its click was
        // ignored.
        Assert.Equal([false, true], new[] { first, second }.Select(raid.UndiggedPits.Contains));

        while (visit.End is null && ((RaidEnemyVillage)visit.Enemy).AvailableDigs > 0)
        {
            visit.Click(raid.UndiggedPits[1]);
            visit.Run(2);
        }

        visit.Until(() => visit.End is not null, what: "the raid is over");
        Assert.True(IsPraised(visit));
    });

    [Fact]
    public void A_raid_is_summed_up_once_its_last_pit_is_open_and_its_emptiness_is_told_above() => PlayedGame.Play(visit =>
    {
        visit.SetOut(VillageType.Raid);
        var (raid, enemy) = (Raid(visit), (RaidEnemyVillage)visit.Enemy);
        ((IList<PitParameters>)enemy.Pits)[enemy.AvailableDigs - 1] = new();
        // The treasure at index AvailableDigs - 1, with three digs index 2, is the last to be
        // found and has just been emptied. The loop stops with one dig left and spares the
        // tutorial pit, so that this pit turns out empty.
        while (enemy.AvailableDigs > 1)
        {
            visit.Click(raid.UndiggedPits.First(pit => pit != raid.TutorialPit));
            visit.Run(2.5);
        }

        visit.Click(raid.TutorialPit!);
        // The short limit is part of the test: an empty last pit must not hold up the panel.
        visit.Until(() => visit.End is not null, seconds: 0.9);
        Assert.False(IsPraised(visit));

        visit.Run(0.9);
        var (text, sack) = (
            visit.Stage.FindAll<Label>().First(static label => label.Key == Texts.RaidEmptyLabel),
            visit.End!.FindAll<Picture>().First(static picture => picture.Id == Pictures.ShopCoins3));
        Assert.Equal(2, text.Scale);
        // Y grows upwards in root coordinates, so the lower edge of the text must have the greater
        // value to clear the top of the sack.
        Assert.True(text.ToRoot(new(0, text.Rectangle.Bottom)).Y > sack.ToRoot(new(0, sack.Rectangle.Top)).Y);
    });

    [Fact]
    public void Coins_are_counted_at_the_press_that_digs_them_up() => PlayedGame.Play(visit =>
    {
        visit.SetOut(VillageType.Raid);
        ((IList<PitParameters>)((RaidEnemyVillage)visit.Enemy).Pits)[0] = new() { coins = 12_345 };
        long before = visit.Coins;

        // The last pit first: it holds the first treasure all the same.
        visit.Click(Raid(visit).UndiggedPits[^1]);

        // No game time passes between click and check, so the coins must be added by the press
        // itself and not at the end of an animation.
        Assert.Equal(before + 12_345, visit.Coins);
        Assert.Contains(visit.See<VillageRaidUIView>()!.FindAll<Label>(), static label => label.Text == "12,345");
    });

    [Fact]
    public void Impatient_clicks_in_a_window_dig_nothing_up_behind_it() => PlayedGame.Play(visit =>
    {
        visit.SetOut(VillageType.Raid);
        int digs = visit.Enemy is RaidEnemyVillage enemy ? enemy.AvailableDigs : 0;
        // The window comes up over the raid, and the clicks that follow go to a point where they
        // could otherwise reach the village.
        visit.Container.Resolve<IWindowManager>().ForceShowWindow(ServerErrorWindow.ID);
        visit.Run(1);

        for (int click = 0; click < 3; click++)
        {
            visit.Click(new Microsoft.Xna.Framework.Vector2(540, 1100));
        }

        visit.Run(3);
        Assert.Equal(digs, ((RaidEnemyVillage)visit.Enemy).AvailableDigs);
    });

    [Fact]
    public void Found_coins_stay_in_sight_whatever_the_server_says_before_it_has_booked_them() => PlayedGame.Play(visit =>
    {
        long before = visit.Coins;
        visit.Container.Create<VisitReport>().Earn(1000);

        // A change that alters nothing still brings news from the server, whose sum doesn't hold
        // the 1000 coins yet. The game must go on showing them on top of the booked amount.
        visit.Change(static _ => { });

        Assert.Equal((before, before + 1000), (visit.BookedCoins, visit.Coins));
    });

    [Fact]
    public void A_raid_that_the_server_has_not_booked_is_taken_back_once_and_paid_on_the_second_try() => PlayedGame.Play(visit =>
    {
        long before = visit.Coins;
        visit.SetOut(VillageType.Raid);
        // The calls that finish the raid fail from here on, so its coins are shown during the
        // digging but never booked.
        visit.GiveUpCalls("raid/finish");
        while (Raid(visit) is { UndiggedPits: [var pit, ..] } && visit.End is null)
        {
            visit.Click(pit);
            visit.Run(2.5);
        }

        // Checked over two failed tries, because winnings taken back a second time would push the
        // coins below the sum at the start.
        for (int attempt = 0; attempt < 2; attempt++)
        {
            visit.Run(1);
            Assert.Equal(before, visit.Coins);
            visit.TryAgain();
        }

        visit.Run(1);
        // The trouble ends before the button is pressed, so this try gets through and the coins
        // come back for good.
        visit.Network.Trouble = null;
        visit.TryAgain();
        visit.GoHome();
        Assert.True(visit.Coins > before);
        visit.AssertHome();
    });

    [Theory]
    [InlineData(VillageType.Raid)]
    [InlineData(VillageType.Attack)]
    public void Closing_the_game_during_a_visit_loses_no_coins(VillageType type) => PlayedGame.Play(visit =>
    {
        long before = visit.Coins;
        visit.SetOut(type, bet: 3);
        // What a restart must pay: for a raid the whole sum of its pits, for an attack the best
        // sum that any building would have brought, as no building is struck here.
        long won = visit.Enemy is RaidEnemyVillage raid
            ? raid.ClearCoins + raid.AdditionalCoins
            : Enum.GetValues<HouseBonus>().Max(visit.Enemy.CoinsFor);
        if (type == VillageType.Raid)
        {
            visit.Strike();
        }

        // The second start would show winnings that are paid again each time the game opens.
        for (int start = 0; start < 2; start++)
        {
            visit.StartAgain();
            visit.Enter();
            Assert.Equal(before + won, visit.Coins);
        }
    });

    [Fact]
    public void A_chest_that_was_dug_up_is_had_once_though_the_game_is_closed_before_it_opens() => PlayedGame.Play(
        static visit =>
        {
            int cards = visit.CountCards();
            visit.SetOut(VillageType.Raid, bet: 2);
            string chest = "";
            // TakeWhile looks at the chest name before each further pit, so the digging ends with
            // the first find that has one.
            foreach (var find in ((RaidEnemyVillage)visit.Enemy).Pits.TakeWhile(_ => chest.Length == 0))
            {
                visit.Click(Raid(visit).UndiggedPits[0]);
                chest = find.gameObject;
                // One second is enough to dig the chest up but not to open it, so the cards must
                // still be uncounted when the game closes.
                visit.Run(chest.Length == 0 ? 2.5 : 1);
            }

            int inChest = visit.CardsIn(chest);
            Assert.Equal(cards, visit.CountCards());
            // The first start must hand over the cards, and the second must not hand them over
            // again.
            for (int start = 0; start < 2; start++)
            {
                visit.StartAgain();
                visit.Enter();
                visit.Run(5);
                Assert.Equal(cards + inChest, visit.CountCards());
            }

        },
        static player =>
        {
            player.State.Village = VillageState.Empty(3);
            player.State.Cards.Collections[1] = false;
        });

    [Fact]
    public void A_hasty_player_too_has_seen_the_chest_before_the_raid_is_summed_up() => PlayedGame.Play(
        static visit =>
        {
            visit.SetOut(VillageType.Raid, bet: 2);
            ((IList<PitParameters>)((RaidEnemyVillage)visit.Enemy).Pits)[0] = new() { gameObject = "chest_1" };
            // The first treasure was made a chest, and the quick second click below opens the rest
            // at once. The closing panel must wait for the chest even then.
            visit.Click(Raid(visit).UndiggedPits[^1]);
            visit.Run(0.1);
            visit.Click(new Microsoft.Xna.Framework.Vector2(540, 1500));

            var chest = visit.WaitFor<ChestWindow>();
            Assert.Null(visit.End);

            visit.Until(() => visit.End is not null, what: "the raid is over");
            // The chest window has to be gone, not merely covered, by the time the panel is there.
            Assert.False(chest.Exists);
        },
        static player =>
        {
            player.State.Village = VillageState.Empty(3);
            player.State.Cards.Collections[1] = false;
        });

    /// <summary>
    /// Searches the whole stage and not just the closing panel, so it also works while End is null.
    /// </summary>
    private static bool IsPraised(PlayedGame visit) =>
        visit.Stage.FindAll<Label>().Any(static label => label.Key == Texts.RaidPerfectTitle);

    private static RaidVillageController Raid(PlayedGame visit) => (RaidVillageController)visit.Container.Resolve<IVillageController>();
}
