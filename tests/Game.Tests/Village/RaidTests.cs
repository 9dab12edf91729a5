using System.Globalization;
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Windows;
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
        long before = visit.Coins;
        visit.SetOut(VillageType.Raid, bet: 2);
        var enemy = (RaidEnemyVillage)visit.Enemy;
        var raid = Raid(visit);
        int digs = enemy.AvailableDigs;
        Assert.Equal(3, digs);

        // The last pit first: it holds the first treasure all the same.
        visit.Click(raid.UndiggedPits[^1]);
        Assert.Equal(before + (enemy.Pits[0].coins * 2), visit.Coins);
        visit.Run(pause);
        visit.Click(new Microsoft.Xna.Framework.Vector2(540, 1500));
        visit.Run(3);
        Assert.Equal(pause < 0.3 ? 0 : digs - 1, enemy.AvailableDigs);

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

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.5)]
    [InlineData(0.8)]
    [InlineData(1, 0.8)]
    public void Pits_are_dug_up_in_the_order_in_which_they_are_pressed(double pause, double held = 0) => PlayedGame.Play(visit =>
    {
        visit.SetOut(VillageType.Raid);
        var treasures = (IList<PitParameters>)((RaidEnemyVillage)visit.Enemy).Pits;
        for (int i = 0; i < treasures.Count; i++)
        {
            treasures[i] = new() { coins = 100 };
        }

        var raid = Raid(visit);
        RaidPitView[] pits = [.. raid.UndiggedPits];
        foreach (var pit in pits[1..])
        {
            visit.Click(pit, held);
            visit.Run(pause);
            Assert.Equal(raid.UndiggedPits.Count > 1, raid.UndiggedPits.Contains(pits[^1]));
        }

        visit.Until(() => visit.End is not null, what: "the raid is over");
        Assert.Equal([pits[0]], raid.UndiggedPits);
        Assert.True(IsPraised(visit));
    });

    [Fact]
    public void A_hasty_player_is_told_of_an_empty_pit_before_the_raid_is_summed_up() => PlayedGame.Play(visit =>
    {
        visit.SetOut(VillageType.Raid);
        ((IList<PitParameters>)((RaidEnemyVillage)visit.Enemy).Pits)[0] = new();
        visit.Click(Raid(visit).UndiggedPits[0]);
        visit.Run(0.1);
        visit.Click(new Microsoft.Xna.Framework.Vector2(540, 700));

        visit.Until(() => visit.End is not null, what: "the raid is over");

        Assert.Contains(visit.Stage.FindAll<Label>(), static label => label is { Scale: > 1, Alpha: 1 } && label.Key == Texts.RaidEmptyLabel);
        Assert.False(IsPraised(visit));
    });

    [Fact]
    public void The_haul_of_overlapping_digs_never_shrinks() => PlayedGame.Play(visit =>
    {
        visit.SetOut(VillageType.Raid);
        visit.Click(Raid(visit).UndiggedPits[0]);
        visit.Run(0.1);
        visit.Click(new Microsoft.Xna.Framework.Vector2(540, 700));
        long shown = 0;
        for (int frame = 0; visit.End is null; frame++)
        {
            visit.Run(0.05);
            string text = visit.See<RaidHaul>()?.Find<Label>()?.Text ?? "";
            long sum = text.Length > 0
                ? long.Parse(text, NumberStyles.AllowThousands | NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture)
                : 0;
            Assert.InRange(sum, shown, long.MaxValue);
            shown = sum;
        }

        Assert.True(shown > 0);
    });

    [Fact]
    public void Impatient_clicks_in_a_window_dig_nothing_up_behind_it() => PlayedGame.Play(visit =>
    {
        visit.SetOut(VillageType.Raid);
        int digs = visit.Enemy is RaidEnemyVillage enemy ? enemy.AvailableDigs : 0;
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

        visit.Change(static _ => { });

        Assert.Equal((before, before + 1000), (visit.BookedCoins, visit.Coins));
    });

    [Fact]
    public void A_raid_that_the_server_has_not_booked_is_taken_back_once_and_paid_on_the_second_try() => PlayedGame.Play(visit =>
    {
        long before = visit.Coins;
        visit.SetOut(VillageType.Raid);
        visit.Network.Trouble = static (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.Contains("raid/finish", StringComparison.Ordinal)
                ? Network.RefuseToken()
                : pass(request, cancellation);
        while (Raid(visit) is { UndiggedPits: [var pit, ..] } && visit.End is null)
        {
            visit.Click(pit);
            visit.Run(2.5);
        }

        for (int attempt = 0; attempt < 2; attempt++)
        {
            visit.Run(1);
            Assert.Equal(before, visit.Coins);
            visit.TryAgain();
        }

        visit.Run(1);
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
        long won = visit.Enemy is RaidEnemyVillage raid
            ? raid.ClearCoins + raid.AdditionalCoins
            : Enum.GetValues<HouseBonus>().Max(visit.Enemy.CoinsFor);
        if (type == VillageType.Raid)
        {
            visit.Strike();
        }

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
            foreach (var find in ((RaidEnemyVillage)visit.Enemy).Pits.TakeWhile(_ => chest.Length == 0))
            {
                visit.Click(Raid(visit).UndiggedPits[0]);
                chest = find.gameObject;
                visit.Run(chest.Length == 0 ? 2.5 : 1);
            }

            int inChest = visit.CardsIn(chest);
            Assert.Equal(cards, visit.CountCards());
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

    private static bool IsPraised(PlayedGame visit) =>
        visit.Stage.FindAll<Label>().Any(static label => label.Key == Texts.RaidPerfectTitle);

    private static RaidVillageController Raid(PlayedGame visit) => (RaidVillageController)visit.Container.Resolve<IVillageController>();
}
