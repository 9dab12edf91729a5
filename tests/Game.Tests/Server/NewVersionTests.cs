/*
 * Checks what players see when the server expects another version, announces an update or is being
 * replaced. Each test runs inside Play, which starts a game with its server and remembers the
 * server's data folder. Tell then writes the operator's wishes into that folder and moves the
 * server's clock on, and Expect does so for the version alone. The game learns of the change
 * through its next calls, so tests spin, ask or start again after telling.
 */
using System.Net;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server.UpdateNotice;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.Tests.Campaign;
using HoardQuest.Protocol.Slot;
using static HoardQuest.Game.Tests.Menu.SignInSteps;

namespace HoardQuest.Game.Tests.Server;

/// <summary>A new version comes out while people play. The game of these tests is version 1.</summary>
public sealed class NewVersionTests
{
    /// <summary>
    /// Filled by Play while the server is being set up; Tell may only be called after that.
    /// </summary>
    private string _serverFolder = "";

    [Theory]
    [InlineData(SlotType.Attack)]
    [InlineData(SlotType.Raid)]
    [InlineData(SlotType.Campaign)]
    public void Nobody_plays_on_with_an_old_game_because_its_last_spin_leads_him_away(SlotType outcome) => Play(game =>
    {
        // The first spin is played while the versions still agree; only the one after Expect meets
        // the new version.
        game.Spin(outcome);
        Expect(game, 2);
        // Three dollar signs make triple braces the placeholders, so the braces of the JSON stay
        // as they are. All three reels get the same target, which makes the outcome certain.
        game.Alter("guest/random", $$$"""{"slotMachineTurn":{"leftTarget":{{{(int)outcome}}},"middleTarget":{{{(int)outcome}}},"rightTarget":{{{(int)outcome}}}}}""");
        game.Click(game.See<SlotGameView>()!.SpinButtonViewController);
        game.Run(20);

        Assert.True(game.See<NotActualVersionWindow>() is { IsActive: true });
    });

    [Theory]
    [InlineData(2, "error.version.text")]
    [InlineData(0, "error.early.text")]
    public void A_game_that_starts_says_whether_the_server_is_ahead_of_it_or_behind(int version, string text) => Play(game =>
    {
        Expect(game, version);
        game.StartAgain();
        game.PressStart();
        game.Run(60);

        Assert.Contains(text, game.See<NotActualVersionWindow>()!.FindAll<Label>().Select(static label => label.Key?.Key));
    });

    [Fact]
    public void Who_signs_out_while_the_new_version_comes_isnt_let_in_with_the_old_game() => Play(
        game =>
        {
            SignInFromMenu(game);
            // One refused sign-in stops the player at the error window, which gives the test time
            // to change the version before he tries again.
            game.RefuseCalls("accounts/signIn", most: 1);
            PressSignOut(game);
            game.WaitFor<ServerErrorWindow>();
            Expect(game, 2);
            // This answer comes from the server after the change, so the game has heard from it
            // before the sign-in is repeated.
            game.Await(game.Ask());
            game.Press<ServerErrorWindow>();
            game.Run(20);

            Assert.True(game.See<NotActualVersionWindow>() is { IsActive: true });
        },
        new Browser());

    [Fact]
    public void The_log_names_the_day_of_an_update_once() => Play(game =>
    {
        Tell(game, """{ "updateAt": "2031-01-15T09:00:00Z", "updateMessage": "A new version comes on {0}." }""");
        game.Spin(SlotType.SingleCoin);
        // Both spins come after the notice, so the game has two occasions to log it, and Single
        // fails if it uses both.
        game.Run(10);
        game.Spin(SlotType.SingleCoin);
        game.Run(10);

        Assert.Single(game.Game.Systems.Log.Recent, static line => line.Text == "A new version comes on 01/15/2031 09:00:00.");
    });

    [Fact]
    public void The_time_until_an_update_hides_nothing_of_the_next_rival() => Play(game =>
    {
        PutNoticeAway(game);

        var time = game.See<UpdateInfoMessageTimerView>()!;
        var rival = game.See<SlotEnemyPlayerViewController>()!;
        // Each rectangle belongs to its own node, so both edges are turned into root coordinates
        // first. The timer may touch the rival's lower edge but not reach above it.
        Assert.True(time.ToRoot(new(0, time.Rectangle.Top)).Y <= rival.ToRoot(new(0, rival.Rectangle.Bottom)).Y);
    });

    [Fact]
    public void Who_has_read_of_an_update_is_told_again_when_he_is_back_from_the_map() => Play(game =>
    {
        PutNoticeAway(game);

        game.OpenMap(EnterPoint.UserEnter);
        game.LeaveMap();
        game.Run(5);

        // The full notice is back, and the small timer that had replaced it is gone.
        Assert.Equal((true, null), (game.See<UpdateInfoMessagePanelView>() is not null, game.See<UpdateInfoMessageTimerView>()));
    });

    [Fact]
    public void Whoever_only_looks_on_hears_nothing_of_a_server_that_is_being_replaced() => Play(static game =>
    {
        game.Spin(SlotType.SingleCoin);
        game.Run(10);
        int before = game.Network.Count("analytics/gameplay");
        game.Network.Trouble = static (request, pass, cancellation) =>
            request.RequestUri!.AbsolutePath.EndsWith("analytics/gameplay", StringComparison.Ordinal)
                ? Network.Answer(HttpStatusCode.BadGateway)
                : pass(request, cancellation);
        game.Run(130);

        // At least two more reports within 130 seconds show that the game went on sending after a
        // failure, so the missing window isn't due to silence.
        Assert.True(game.Network.Count("analytics/gameplay") > before + 1);
        Assert.Null(game.See<ServerErrorWindow>());
    });

    private void Play(Action<PlayedGame> play, Browser? browser = null) => PlayedGame.Play(
        play,
        server: options =>
        {
            _serverFolder = options.DataFolder;
            return options;
        },
        browser: browser);

    /// <summary>Lets the player read the notice of an update, and close it.</summary>
    private void PutNoticeAway(PlayedGame game)
    {
        Tell(game, """{ "updateAt": "2031-01-15T09:00:00Z" }""");
        game.Spin(SlotType.SingleCoin);
        game.Run(10);
        game.Click(game.See<UpdateInfoMessagePanelView>()!.CloseButton);
        game.Run(1);
    }

    private void Expect(PlayedGame game, int version) => Tell(game, $$"""{ "clientVersion": {{version}} }""");

    private void Tell(PlayedGame game, string wishes)
    {
        // The file is written whole, so a second call drops whatever it doesn't repeat. The two
        // seconds give the server, which goes by this clock, time to pass before the next call.
        File.WriteAllText(Path.Combine(_serverFolder, "operator.json"), wishes);
        game.ServerTime.Advance(TimeSpan.FromSeconds(2));
    }
}
